/*
 * Fades a colour in on Trigger and out at the event's end, both through Tint, which passes the
 * vehicle on so that the cameras controller can tell whose view to change.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Darkens or tints the view of the passing train's player.</summary>
public class VignetteTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal Color _color = new(0.1f, 0.1f, 0.1f, 0.5f);
    internal float _easeDuration = 0.33f;
    internal float _endEaseDuration = 0.33f;

    /// <summary>Whether the whole view is tinted evenly, instead of from its edges.</summary>
    internal bool _useFullScreenVignette;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        Tint(vehicleBase, _color, _easeDuration);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        // Alpha 0 makes the tint invisible, so fading to this colour removes it.
        Tint(vehicleBase, new Color(0, 0, 0, 0), _endEaseDuration);
    }

    private void Tint(VehicleBase vehicle, Color color, float seconds)
    {
        // The flag chooses which of two separate tints is changed. It must be the same at the
        // start and the end, or the end would fade the other tint and leave the first one visible.
        if (_useFullScreenVignette)
        {
            Race?.GameCamerasController.ChangeFullScreenVignetteColor(vehicle, color, seconds);
        }
        else
        {
            Race?.GameCamerasController.ChangeVignetteColor(vehicle, color, seconds);
        }
    }
}
