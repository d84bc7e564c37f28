using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows only the side of a card that faces a camera looking along the z axis.</summary>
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
