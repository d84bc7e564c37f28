/*
 * Passes each frame and each button press to the current state of the train. OnCreate enters IDLE;
 * Init, which needs the TrainController, then connects the HUD and prepares all states. The states
 * reach the train and its sounds through this context.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The state machine of one train: its state decides how the velocity changes, what the buttons do, and which track
/// events count.
/// </summary>
public class TrainMovementContext : Context
{
    /// <summary>
    /// The state is an argument, so one table serves all trains. An input without an entry is
    /// ignored.
    /// </summary>
    private static readonly Dictionary<PlayerControls.ePlayerInput, Action<BasicTrainState>> PLAYER_INPUT_DICTIONARY =
        new()
        {
            [PlayerControls.ePlayerInput.TAP] = static state => state.OnTap(),
            [PlayerControls.ePlayerInput.BOOST] = static state => state.OnBoost(),
            [PlayerControls.ePlayerInput.EVENT] = static state => state.OnEventButton(),
        };

    internal TrainMovementSFXController _trainMovementSFXController = null!;

    private bool _isPaused;

    /// <summary>Set before <see cref="Init"/>.</summary>
    [field: NotStored]
    public TrainController TrainController { get; set; } = null!;

    public TrainMovementSFXController TrainMovementSFXController => _trainMovementSFXController;

    public BasicTrainState? CurrentTrainState => (CurrentState as BasicTrainState).OrNull();

    public float CurrentVelocity
    {
        get => TrainController.CurrentVelocity;
        set => TrainController.CurrentVelocity = value;
    }

    public void Init()
    {
        // Must come before the states are initialized, because the boost states fetch their
        // looping sounds from this controller.
        _trainMovementSFXController.Initialize(TrainController);
        if (TrainController.PlayerRaceUI is { } hud)
        {
            hud.PlayerControls.OnPlayerInput = OnPlayerInput;
        }

        foreach (var state in States)
        {
            (state as BasicTrainState).OrNull()?.InitializeState();
        }
    }

    public void OnPlayerInput(PlayerControls.ePlayerInput input)
    {
        if (CurrentTrainState is { } state && PLAYER_INPUT_DICTIONARY.TryGetValue(input, out var act))
        {
            act(state);
        }
    }

    public void PauseState()
    {
        // Set as long as Update is to be skipped; the timers that a state advances in its own
        // update then stand still too.
        _isPaused = true;
        CurrentTrainState?.Pause();
    }

    public void ResumeState()
    {
        _isPaused = false;
        CurrentTrainState?.Resume();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetCurrentState(eTrainStateID.IDLE);
    }

    protected override void Update()
    {
        if (!_isPaused)
        {
            base.Update();
        }
    }
}
