using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A camera target that stays on the rails a little ahead of a vehicle, however the body moves.</summary>
public class VehicleCameraTarget : Component
{
    internal float _distanceDeltaFromVehicle = 0.1f;

    [field: NotStored]
    public VehicleBase? VehicleBase { get; set; }

    protected override void AfterFrameUpdate()
    {
        if (VehicleBase == null || VehicleBase.CurrentTrackPath == null)
        {
            return;
        }

        var ahead = VehicleBase.GetAheadPosition(_distanceDeltaFromVehicle);
        if (!Game.VehicleBase.IsInvalid(ahead))
        {
            Transform.Position = ahead;
        }
    }
}
