namespace Zipvale.Game;

/// <summary>The computer's boost, for which no meter is shown.</summary>
public class AIBoostState : TrainBoostState
{
    protected override void InitializeBoostMeter() { }

    protected override void StartBoostMeter() { }

    protected override void HideBoostMeter() { }
}
