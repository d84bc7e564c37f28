using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Brings the camera nearer as its view widens: the train stays about as large in the picture, while everything around it
/// rushes past.
/// </summary>
public class DollyZoom : Component
{
    /// <summary>How much of the change in size is made up for; all of it would bring the camera too near.</summary>
    private const float Share = 0.75f;

    internal VehicleCameraTarget _target = null!;
    internal FollowZoom _zoom = null!;

    private float _distance;
    private float _view;

    protected override void OnCreate() =>
        (_distance, _view) = (_target.DistanceDeltaFromVehicle, HalfHeight(_zoom.MaxFieldOfView));

    protected override void Update() =>
        _target.DistanceDeltaFromVehicle = _distance * MathF.Pow(_view / HalfHeight(_zoom.MaxFieldOfView), Share);

    private static float HalfHeight(float fieldOfView) => MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);
}
