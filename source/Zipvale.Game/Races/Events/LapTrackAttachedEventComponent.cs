using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The finish line: counts a lap for the train that crosses it.</summary>
public class LapTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        Race?.RaceController.OnLapCompleted(vehicleBase);
    }
}
