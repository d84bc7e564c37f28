namespace Zipvale.Game;

/// <summary>
/// Decides whether the computer performs the trick on a jump. The chance is drawn from a shuffle bag, so that successes
/// and failures are spread evenly.
/// </summary>
public class AIAutopilotState : TrainAutopilotState
{
    private static readonly int[] DICE_ROLLS = [.. Enumerable.Range(1, 20).Select(static roll => roll * 5)];

    private ProbabilityShuffleBag<int> _probabilities = null!;

    public override void InitializeState()
    {
        base.InitializeState();
        _probabilities = new ProbabilityShuffleBag<int>(DICE_ROLLS);
    }

    public override bool TryTriggerEventComponent(TrackAttachedEventComponent component)
    {
        if (component is JumpButtonTrackAttachedEventComponent && component.TrackAttachedEvent!.IsEventActive)
        {
            TryTriggerJump();
        }

        return base.TryTriggerEventComponent(component);
    }

    public void TryTriggerJump()
    {
        if (!ComputerDriver.IsPassive && RacingStats.AIJumpSuccessPercentage >= GetRandomPercentage())
        {
            OnEventButton();
        }
    }

    public float GetRandomPercentage() => _probabilities.GetNext() / 100f;
}
