using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows only that side of a card which faces the viewer of a flat screen.</summary>
public sealed class CardSides : Component
{
    internal SceneObject _front = null!;
    internal SceneObject _back = null!;

    protected override void AfterFrameUpdate()
    {
        var isFaceUp = Transform.Forward.Z >= 0;
        _front.SetActive(isFaceUp);
        _back.SetActive(!isFaceUp);
    }
}
