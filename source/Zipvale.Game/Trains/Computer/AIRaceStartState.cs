namespace Zipvale.Game;

/// <summary>The computer does not rev: it starts with its share of the best boost that its train allows.</summary>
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
