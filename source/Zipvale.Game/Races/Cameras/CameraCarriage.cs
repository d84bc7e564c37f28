using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Rides the rails ahead of the filmed train, or behind it, and carries cameras; on the rails they never end up inside a
/// wall. It comes closer while a boost widens the view, so that the train stays large. A carriage ahead of the train
/// keeps a longer distance while a rival leads by little, so that the rival stays in view.
/// </summary>
public class CameraCarriage : Component
{
    /// <summary>Look-ahead distance for the direction of the track.</summary>
    private const float Glance = 6;

    /// <summary>
    /// Share of a wider field of view that is compensated; all of it would bring the camera too close.
    /// </summary>
    private const float ZoomShare = 0.6f;

    /// <summary>Time constant of the move that makes room for the rival, in seconds.</summary>
    private const float Ease = 0.55f;

    internal Camera _playerCamera = null!;
    internal FollowZoom _zoom = null!;
    internal List<VirtualCamera> _cameras = [];

    /// <summary>The side away from the rival when the race starts: -1 left, 1 right.</summary>
    internal float _away;

    /// <summary>Distance ahead of the train's nose, in track units; below 0, the distance behind its centre.</summary>
    internal float _lead;

    /// <summary>The largest lead at which a rival is kept in view; with 0, none is.</summary>
    internal float _longestGap;

    private float _usualHalfHeight;
    private float _room;

    protected override void OnCreate() => _usualHalfHeight = HalfHeight();

    protected override void AfterFrameUpdate()
    {
        if (FilmedTrain().OrNull() is not { Vehicle: ZVLVehicleBase vehicle } train || vehicle.CurrentTrackPath == null)
        {
            return;
        }

        _room = Interpolation.Lerp(RoomForRival(train), _room, MathF.Exp(-Time.DeltaTime / Ease));
        var lead = _lead * MathF.Pow(_usualHalfHeight / HalfHeight(), ZoomShare);
        var distance = lead > 0 ? train.FrontToCenterOffset + _room + lead : lead;
        var here = PointOnTrack(vehicle, distance);
        var ahead = PointOnTrack(vehicle, distance + Glance);
        if (!VehicleBase.IsInvalid(here) && !VehicleBase.IsInvalid(ahead))
        {
            Transform.SetPositionAndRotation(here, Rotations.Look(ahead - here));
        }

        var side = _away * SideAwayFromRival(train, vehicle);
        foreach (var camera in _cameras)
        {
            camera.Side = side;
        }
    }

    private TrainController? FilmedTrain()
    {
        var race = GameSceneServices.IsInstanceNull ? null : GameSceneServices.Instance;
        return race == null
            ? null
            : race.RaceController.GetTrainController(race.GameCamerasController.GetVehicleForCamera(_playerCamera));
    }

    /// <summary>
    /// Returns the point at a distance ahead of the vehicle, or behind it if the distance is below 0:
    /// <see cref="VehicleBase.GetAheadPosition"/> alone would not look behind the start of the current path.
    /// </summary>
    private static Vector3 PointOnTrack(ZVLVehicleBase vehicle, float distance) =>
        distance < 0 ? vehicle.GetBehindPosition(-distance) : vehicle.GetAheadPosition(distance);

    /// <summary>The side away from the rival: -1 left, 1 right. It changes smoothly where the lanes cross.</summary>
    private float SideAwayFromRival(TrainController train, ZVLVehicleBase vehicle)
    {
        const float SideBySide = 20;
        var (path, rivalLane) = (vehicle.CurrentTrackPath!, train.GetOpponentTrainController().OrNull()?.RaceLane);
        var row = train.RaceLane.OrNull()?.AllTrackPaths.IndexOf(path) ?? -1;
        if (row < 0 || rivalLane == null)
        {
            return _away;
        }

        var ratio = vehicle.CurrentDistance / path.Length;
        var abreast = rivalLane.AllTrackPaths[row].GetPointOnPath(vehicle.IsTowardEnd ? ratio : 1 - ratio);
        var distance = Vector3.Dot(abreast - vehicle.Transform.Position, vehicle.Transform.Right);
        return Math.Clamp(-distance / SideBySide, -1, 1);
    }

    private float RoomForRival(TrainController train)
    {
        var gap = (train.GetOpponentTrainController().OrNull()?.TotalDistance ?? 0) - train.TotalDistance;
        return gap > 0 && gap < _longestGap ? gap : 0;
    }

    private float HalfHeight() => MathF.Tan(float.DegreesToRadians(_zoom.MaxFieldOfView) / 2);
}
