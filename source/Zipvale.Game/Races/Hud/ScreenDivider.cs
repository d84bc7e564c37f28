using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The line between two children's views. It follows their border, and is hidden while one view fills the screen.
/// </summary>
public class ScreenDivider : Component
{
    private Renderer _line = null!;

    protected override void OnCreate() => _line = GetComponent<MeshRenderer>()!;

    protected override void AfterFrameUpdate()
    {
        var split =
            GameSceneServices.Instance.OrNull()?.GameCamerasController.ScreenDivisionController.OrNull()?.Split ?? 1;
        _line.IsEnabled = split is > 0 and < 1;
        Transform.LocalPosition = Transform.LocalPosition with { X = (split - 0.5f) * ScreenUtility.ScreenWidth };
    }
}
