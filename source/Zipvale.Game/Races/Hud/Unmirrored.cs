using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Keeps pictures the right way round below a parent that is mirrored to reach the other side of the screen.</summary>
public class Unmirrored : Component
{
    protected override void OnActivated() => TurnBack();

    protected override void AfterFrameUpdate() => TurnBack();

    private void TurnBack()
    {
        if (Transform.LocalToWorld.M11 < 0)
        {
            Transform.LocalScale = Transform.LocalScale with { X = -Transform.LocalScale.X };
        }
    }
}
