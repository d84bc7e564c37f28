using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// What all movement states of a train share; by itself it does nothing and lets every track event act.
/// </summary>
public abstract class BasicTrainState : State
{
    // Types of track events that are ignored, by driver. Slow motion slows both trains, so only a child alone gets it.
    private static readonly Type[] MULTIPLAYER_REJECTED_TRACK_EVENT_COMPONENT_TYPES =
    [
        typeof(TimeScaleTrackAttachedEventComponent),
    ];
    private static readonly Type[] AI_REJECTED_TRACK_EVENT_COMPONENT_TYPES =
    [
        typeof(TimeScaleTrackAttachedEventComponent),
    ];
    private static readonly Type[] HUMAN_REJECTED_TRACK_EVENT_COMPONENT_TYPES = [];

    [TypeSafeEnum(typeof(eTrainStateID))]
    internal string _trainStateID = "";

    public TrainMovementContext TrainMovementContext => (TrainMovementContext)CurrentContext!;

    public EngineRacingStats RacingStats => Train.EngineRacingStats;

    protected TrainController Train => TrainMovementContext.TrainController;

    protected TrainMovementSFXController Sounds => TrainMovementContext.TrainMovementSFXController;

    protected TrainVFXController? Effects => Train.TrainVisual?.TrainVFXController.OrNull();

    /// <summary>The train's side of the display; the computer's train may have none.</summary>
    protected internal PlayerRaceUI? Hud => Train.PlayerRaceUI;

    protected static GameStatusService GameStatus => ApplicationServices.Instance.GameStatusService;

    /// <summary>Widens the field of view of the player who watches this train; null when no player does.</summary>
    protected CameraFovController? View =>
        GameSceneServices
            .Instance.OrNull()
            ?.GameCamerasController.GetPlayerCamerasController(Train.Vehicle)
            .OrNull()
            ?.CameraStateMachine?.CameraFovController.OrNull();

    /// <summary>The service that rates the child's driving, or null.</summary>
    protected PlayerEvaluationService? Evaluation =>
        RacingStats.UpdatePlayerEvaluation
            ? GameSceneServices.Instance.OrNull()?.PlayerEvaluationService.OrNull()
            : null;

    /// <summary>
    /// The state machine determines its initial state right after this, independent of the creation order.
    /// </summary>
    public override void AssignContext(Context context)
    {
        base.AssignContext(context);
        StateId = _trainStateID;
    }

    /// <summary>Called once, when train and display are set.</summary>
    public virtual void InitializeState() { }

    public virtual void Pause() { }

    public virtual void Resume() { }

    public virtual void OnTap() { }

    public virtual void OnBoost() { }

    public virtual void OnEventButton() { }

    /// <summary>Lets a part of a track event act on the train, if this state accepts it.</summary>
    public virtual bool TryTriggerEventComponent(TrackAttachedEventComponent component)
    {
        if (component.TrackAttachedEvent.OrNull() is not { IsEventActive: true } || !IsEventCompatible(component))
        {
            return false;
        }

        component.Trigger(Train.Vehicle!);
        return true;
    }

    public virtual void CancelState(eTrainStateID next) => TrainMovementContext.SetCurrentState(next);

    public virtual bool IsEventCompatible(TrackAttachedEventComponent component)
    {
        var type = component.ComponentType;
        var isForTwo = GameStatus.IsTwoPlayers;
        return !(isForTwo && MULTIPLAYER_REJECTED_TRACK_EVENT_COMPONENT_TYPES.Contains(type))
            && !(
                Train.IsHuman ? HUMAN_REJECTED_TRACK_EVENT_COMPONENT_TYPES : AI_REJECTED_TRACK_EVENT_COMPONENT_TYPES
            ).Contains(type);
    }

    /// <summary>Replaces the callback for a ready boost; null removes it.</summary>
    protected void ListenForBoost(Action? onReady)
    {
        if (Hud is { } hud)
        {
            hud.PlayerControls.OnBoostReady = onReady;
            if (hud.PlayerControls.IsBoostReady)
            {
                onReady?.Invoke();
            }
        }
    }

    /// <summary>
    /// A boost that the finish interrupts has just started a cool-down, whose end would show its button again.
    /// </summary>
    protected void StopBoostCooldown() => Hud?.PlayerControls.CancelTimers();

    /// <summary>Creates a timer that pauses with the game.</summary>
    protected static Timer PausingTimer(float seconds = 0) => new(seconds) { IsHandlingPauseManager = true };
}
