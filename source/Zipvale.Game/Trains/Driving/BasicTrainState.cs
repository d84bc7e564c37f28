using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The base of all movement states of a train. By itself it only lets track events act on the train.</summary>
public abstract class BasicTrainState : State
{
    // Types of track events that are ignored: with two players, by the computer's train, and by a child's train. Slow
    // motion slows both trains, so it is only for a child who plays alone.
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

    /// <summary>The train's part of the HUD; the computer's train may have none.</summary>
    protected internal PlayerRaceUI? Hud => Train.PlayerRaceUI;

    protected static GameStatusService GameStatus => ApplicationServices.Instance.GameStatusService;

    /// <summary>Widens the field of view of the player who watches this train; null when no player does.</summary>
    protected CameraFovController? View =>
        GameSceneServices
            .Instance.OrNull()
            ?.GameCamerasController.GetPlayerCamerasController(Train.Vehicle)
            .OrNull()
            ?.CameraStateMachine?.CameraFovController.OrNull();

    /// <summary>The service that rates the child's driving; null for a train that is not rated.</summary>
    protected PlayerEvaluationService? Evaluation =>
        RacingStats.UpdatePlayerEvaluation
            ? GameSceneServices.Instance.OrNull()?.PlayerEvaluationService.OrNull()
            : null;

    /// <summary>
    /// The id is set here, because the state machine determines its initial state right after this call.
    /// </summary>
    public override void AssignContext(Context context)
    {
        base.AssignContext(context);
        StateId = _trainStateID;
    }

    /// <summary>Called once, when the train and its HUD are set.</summary>
    public virtual void InitializeState() { }

    public virtual void Pause() { }

    public virtual void Resume() { }

    public virtual void OnTap() { }

    public virtual void OnBoost() { }

    public virtual void OnEventButton() { }

    /// <summary>Lets a component of a track event act on the train, if this state accepts it.</summary>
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
    /// Stops the cool-down that begins when the finish interrupts a boost: its end would show the boost button again.
    /// </summary>
    protected void StopBoostCooldown() => Hud?.PlayerControls.CancelTimers();

    /// <summary>Creates a timer that pauses with the game.</summary>
    protected static Timer PausingTimer(float seconds = 0) => new(seconds) { IsHandlingPauseManager = true };
}
