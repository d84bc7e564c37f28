using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Runs along the track ahead of a vehicle, or behind it, so that a camera can ride there.</summary>
public class VehicleCameraTarget : Component
{
    /// <summary>How much farther ahead it looks to find the way of the track.</summary>
    private const float Glance = 6;

    internal float _distanceDeltaFromVehicle;

    [field: NotStored]
    public VehicleBase? Vehicle { get; set; }

    public float DistanceDeltaFromVehicle
    {
        get => _distanceDeltaFromVehicle;
        set => _distanceDeltaFromVehicle = value;
    }

    protected override void AfterFrameUpdate()
    {
        if (Vehicle == null)
        {
            return;
        }

        var here = Vehicle.GetAheadPosition(_distanceDeltaFromVehicle);
        var ahead = Vehicle.GetAheadPosition(_distanceDeltaFromVehicle + Glance);
        if (!VehicleBase.IsInvalid(here) && !VehicleBase.IsInvalid(ahead))
        {
            Transform.SetPositionAndRotation(here, Rotations.Look(ahead - here));
        }
    }
}
