/*
 * Runs the current phase of a race, forwards pause and resume to it, and updates the telemetry
 * tracker alongside.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The state machine of a race.</summary>
public class RaceContext : Context
{
    public RaceBaseState? CurrentRaceState => (CurrentState as RaceBaseState).OrNull();

    /// <summary>Null until the first countdown.</summary>
    public RaceTelemetryTracker? RaceTelemetryTracker { get; set; }

    public virtual void Init() => SetCurrentState(eRaceStateId.NONE);

    protected override void Update()
    {
        base.Update();
        RaceTelemetryTracker?.Update();
    }

    public void Pause()
    {
        CurrentRaceState?.Pause();
        // Pauses before the first countdown are not counted, because there is no tracker yet.
        RaceTelemetryTracker?.TriggeredPause += 1;
    }

    public void Resume() => CurrentRaceState?.Resume();
}
