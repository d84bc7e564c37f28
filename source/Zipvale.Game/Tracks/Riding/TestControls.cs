using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Places a plain player on a path and draws a debug button that starts it at full speed. Kept for other games.
/// </summary>
public sealed class TestControls : Component
{
    internal Player _player = null!;
    internal TrackPath _initialTrackPath = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _player.Vehicle!.InitPosition(_initialTrackPath, Vector3.Zero);
    }

    protected override void OnImmediateDraw()
    {
        base.OnImmediateDraw();
        if (Gui.Button(new Rect(10, 70, 50, 30), "Accel"))
        {
            _player.Acceleration = 90;
            _player.TargetVelocityRatio = 1;
        }
    }
}
