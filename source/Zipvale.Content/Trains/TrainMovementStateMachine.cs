using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>How a child drives a train.</summary>
[Resource("Prefabs/Trains/TrainMovementStateMachine")]
internal class TrainMovementStateMachine : Template
{
    public override void Build(SceneObject root)
    {
        var sounds = root.AddComponent<TrainMovementSFXController>();
        root.AddComponent<TrainMovementContext>(machine =>
        {
            machine._trainMovementSFXController = sounds;
            machine.States =
            [
                State<TrainInitState>(eTrainStateID.INIT),
                State<TrainIdleState>(eTrainStateID.IDLE),
                State<TrainRaceStartState>(eTrainStateID.RACE_START),
                State<TrainInitialBoostState>(eTrainStateID.INITIAL_BOOST),
                State<TrainTapState>(eTrainStateID.TAP),
                State<TrainBoostState>(eTrainStateID.BOOST),
                State<TrainAutopilotState>(eTrainStateID.AUTOPILOT),
                State<TrainEndState>(eTrainStateID.END),
                State<TrainEndAutopilotState>(eTrainStateID.END_AUTOPILOT),
            ];
        });

        T State<T>(eTrainStateID id)
            where T : BasicTrainState, new() => root.AddComponent<T>(state => state._trainStateID = id);
    }
}

/// <summary>How the computer drives: as a child would whose buttons it presses.</summary>
[Resource("Prefabs/Trains/AIMovementStateMachine")]
internal sealed class AIMovementStateMachine : TrainMovementStateMachine;
