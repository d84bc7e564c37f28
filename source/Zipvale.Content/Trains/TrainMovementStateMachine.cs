/*
 * Builds the objects that move a train through a race, one for a child and one for the computer.
 * Build adds the context, its sound controller and all states as components of the same root. The
 * computer's version inherits Build and replaces only the driving states, so the first and last
 * states are common to both.
 */
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>How a child drives a train.</summary>
[Resource("Prefabs/Trains/TrainMovementStateMachine")]
internal class TrainMovementStateMachine : Template
{
    public override void Build(SceneObject root) =>
        root.AddComponent<TrainMovementContext>(machine =>
        {
            machine._trainMovementSFXController = root.AddComponent<TrainMovementSFXController>();
            machine.States =
            [
                State<TrainInitState>(root, eTrainStateID.INIT),
                .. DrivingStates(root),
                State<TrainEndAutopilotState>(root, eTrainStateID.END_AUTOPILOT),
            ];
        });

    /// <summary>
    /// Override this to change how a train is driven. Build places the result between INIT and
    /// END_AUTOPILOT, so those two don't belong in it.
    /// </summary>
    protected virtual BasicTrainState[] DrivingStates(SceneObject root) =>
        [
            State<TrainIdleState>(root, eTrainStateID.IDLE),
            State<TrainRaceStartState>(root, eTrainStateID.RACE_START),
            State<TrainInitialBoostState>(root, eTrainStateID.INITIAL_BOOST),
            State<TrainTapState>(root, eTrainStateID.TAP),
            State<TrainBoostState>(root, eTrainStateID.BOOST),
            State<TrainAutopilotState>(root, eTrainStateID.AUTOPILOT),
            State<TrainEndState>(root, eTrainStateID.END),
        ];

    /// <summary>
    /// Adds a state to the root and sets its ID in the same step, so a state is never listed
    /// without one.
    /// </summary>
    protected static T State<T>(SceneObject root, eTrainStateID id)
        where T : BasicTrainState, new() => root.AddComponent<T>(state => state._trainStateID = id);
}

/// <summary>How the computer drives a train: it presses the buttons as a child would.</summary>
[Resource("Prefabs/Trains/AIMovementStateMachine")]
internal sealed class AIMovementStateMachine : TrainMovementStateMachine
{
    /// <summary>
    /// Covers the same seven IDs as the base method, in the same order. An ID left out here would
    /// have no state when the computer drives.
    /// </summary>
    protected override BasicTrainState[] DrivingStates(SceneObject root) =>
        [
            State<AIIdleState>(root, eTrainStateID.IDLE),
            State<AIRaceStartState>(root, eTrainStateID.RACE_START),
            State<AIInitialBoostState>(root, eTrainStateID.INITIAL_BOOST),
            State<AITapState>(root, eTrainStateID.TAP),
            State<AIBoostState>(root, eTrainStateID.BOOST),
            State<AIAutopilotState>(root, eTrainStateID.AUTOPILOT),
            State<AIEndState>(root, eTrainStateID.END),
        ];
}
