/*
 * Keeps the camera 108 units ahead of a train and turned back towards it, with place and aim
 * smoothed separately. The work is done after the frame's updates, when the riders have moved, and
 * waits until _rider is set. The velocity fields carry the smoothing from one frame to the next
 * and must not be reset between them.
 */
using System.Numerics;
using Zipvale.Content.Tracks;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Rolls ahead of the trains and looks back at their faces, swaying from one side to the other.</summary>
internal sealed class MeadowCamera : PlayfulCamera
{
    internal MeadowRider? _rider;

    private Vector3 _aim;
    private Vector3 _aimVelocity;
    private Vector3 _velocity;

    protected override void AfterFrameUpdate()
    {
        if (_rider == null)
        {
            return;
        }

        var plan = _rider._plan;
        var ahead = plan.At(_rider.Place + 108);
        // One sway takes about 52 seconds. With the -8 below, the camera wanders between 22 units
        // to one side and 6 to the other.
        var sway = MathF.Sin(Time.Now * 0.12f) * 14;
        var wanted = ahead.Position + ahead.Right * (-8 + sway) + Vector3.UnitY * 37;
        var train = plan.At(_rider.Place);
        var aim = train.Position + Vector3.UnitY * 14;
        // A zero aim marks the first frame: the camera then starts in place instead of gliding in
        // from wherever it was created.
        if (_aim == Vector3.Zero)
        {
            (Transform.Position, _aim) = (wanted, aim);
        }

        Transform.Position = Interpolation.SmoothDamp(Transform.Position, wanted, ref _velocity, 0.25f, Time.DeltaTime);
        _aim = Interpolation.SmoothDamp(_aim, aim, ref _aimVelocity, 0.2f, Time.DeltaTime);
        Transform.LookAt(_aim);
    }

    /// <summary>
    /// The touched part belongs to a vehicle below the rider, hence the search through the parents.
    /// A touch that finds no train does nothing.
    /// </summary>
    protected override void Answer(Vector2 pixel) =>
        Find(pixel).OrNull()?.GetComponentInParent<MeadowRider>().OrNull()?.Whistle();
}
