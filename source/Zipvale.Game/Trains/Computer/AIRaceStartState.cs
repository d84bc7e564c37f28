namespace Zipvale.Game;

/// <summary>
/// The computer does not rev. Its skill decides how close its first boost comes to the best one that its train allows.
/// </summary>
public class AIRaceStartState : TrainRaceStartState
{
    public override void OnEnd()
    {
        base.OnEnd();
        if (!ComputerDriver.IsPassive)
        {
            var best = Tachometer.HighestZoneFor(RacingStats.InitialBoostStat);
            RacingStats.InitialBoostResultVelocity = EngineRacingStats.VelocityOfZone(
                (int)(RacingStats.AIInitialBoostSuccessPercentage * best)
            );
        }
    }

    protected override void ShowHint() { }
}
