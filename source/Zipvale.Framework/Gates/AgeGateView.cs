/*
 * Runs one gate from request to result. OnViewLoaded applies the request, picks the challenge type
 * and starts the challenge; the answer comes back through the ResultReceived event. The result is
 * then held as pending until this view is on top and the flow is idle, when it is sent as a
 * SUCCESS or CLOSE action. CloseView detaches the handlers and hands the result to the requester's
 * callback. The dice are reseeded while the gate is open, and their earlier state returns when it
 * has closed.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The screen of a gate. It sets up its <see cref="AgeGate"/> as requested, and returns the result when it closes.
/// </summary>
public class AgeGateView : TUIView
{
    private const string SuccessAction = "SUCCESS";
    private const string CloseAction = "CLOSE";

    internal AgeGate AgeGate = null!;

    private readonly Dictionary<string, int> _ageGateSuccessesTracker = [];
    private Action? _opened;
    private Action<AgeGateChallengeResult>? _closed;
    /// <summary>
    /// Starts as Cancelled, the zero value, so a gate closed before a result arrives reports a
    /// cancellation.
    /// </summary>
    private AgeGateChallengeResult _result;

    private object? _viewLoadedParameters;
    private ulong _randomState;
    private string _firingLocation = "";
    private string _location = "";

    /// <summary>Whether the challenge is over and the flow has yet to take the result.</summary>
    private bool _isResultPending;

    protected IAgeGateViewUi? UI { get; set; }

    /// <summary>
    /// Tests for the manager first, so the answer is false, not an error, when no flow manager
    /// exists.
    /// </summary>
    private bool IsOnTop => !FlowManager.IsInstanceNull && FlowManager.Instance.CurrentView == this;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Registered under this view until CloseView or OnDestroyed ends it. Both can run for the
        // same view, so keep the two End calls in step with this one.
        SingleTouch.Begin(this);
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.CancelAllTouches();
        }
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // Keeps a UI that a subclass has already set. The search can also find nothing, which is
        // why later uses of UI check for null.
        UI ??= GetComponentInChildren<IAgeGateViewUi>(includeInactive: true);
        // The dice are shared state: save them before reseeding, or OnViewClosed would restore the
        // gate's own sequence instead of the earlier one.
        BackupRandomState();
        ReseedRandom();
        _opened = GetParameterValue<Action>(AgeGateKeys.OpenedAction);
        _closed = GetParameterValue<Action<AgeGateChallengeResult>>(AgeGateKeys.ClosedAction);
        _location = FromViewKey;
        _viewLoadedParameters = GetParameterValue<object>(AgeGateKeys.Parameter);
        if (parameters is not null)
        {
            // Has to come before DetermineAgeGateType, which looks up overrides by the firing
            // location that is set here.
            Apply(parameters);
        }

        // Subscribe first, so that the gate can still be closed if the code below throws.
        AgeGate.ResultReceived += OnAgeGateResultReceived;
        UI?.CloseButtonAction += OnCloseButtonReleased;
        AgeGate.ChallengeType = DetermineAgeGateType();
        AgeGate.ActivateChallenge(ConfigureChallenge);
        // Zero or a negative number leaves the limit alone. This follows ActivateChallenge because
        // a challenge can set its own limit in Reset, as the access code does with 0.
        if (GetParameterValue<int>(AgeGateKeys.MaxAttempts) is > 0 and var attempts)
        {
            AgeGate.MaxRetryCount = attempts;
        }

        AgeGate.EventSystemInitializer.OrNull()?.Initialize(AgeGate.ChallengeType);
        SendTelemetryAgeGateOpen();
    }

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        base.OpenView(parameters);
        _opened?.Invoke();
    }

    protected override void Update()
    {
        base.Update();
        // Tries again on each frame, because a result that arrived under a dialog or during a
        // transition is still waiting.
        TriggerPendingResult();
    }

    /// <summary>If the back button offers to quit the game here, only the gate's result can close the view.</summary>
    public override bool OnTriggerAction(string action, Dictionary<string, object?>? parameters) =>
        base.OnTriggerAction(action, parameters)
        && (
            _isResultPending
            || action is not (CloseAction or SuccessAction)
            || FlowManager.Instance.CurrentViewNode is not { ExitsOnBack: true }
        );

    /// <summary>
    /// Detaches the handlers and clears the pending flag first, so that Update cannot send the
    /// result again while the view closes. The requester is told last, after the base class has
    /// closed the view.
    /// </summary>
    public override void CloseView(Dictionary<string, object?>? parameters)
    {
        AgeGate.ResultReceived -= OnAgeGateResultReceived;
        UI?.CloseButtonAction -= OnCloseButtonReleased;
        _isResultPending = false;
        SingleTouch.End(this);
        base.CloseView(parameters);
        SendTelemetryAgeGateClose();
        Listeners.Notify(_closed, _result);
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        RestoreRandomState();
    }

    /// <summary>
    /// Restores multi-touch here too: a flow action that replaces the whole view stack unloads the view without closing
    /// it.
    /// </summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SingleTouch.End(this);
    }

    /// <summary>
    /// Accepts the enum value that the builder stores, or a name; null and values of other types
    /// give Default.
    /// </summary>
    public static AgeGateChallengeType ParseChallengeType(object? value) =>
        value switch
        {
            AgeGateChallengeType type => type,
            string name => AgeGate.GetChallengeType(name),
            _ => AgeGateChallengeType.Default,
        };

    /// <summary>
    /// A forced request uses its own type. Otherwise the location's override comes first, then the
    /// configuration's general type, then the request. For example, a request for Age without an
    /// override becomes Shape if the configuration says Shape, and stays Age if the configuration
    /// says Default.
    /// </summary>
    protected virtual AgeGateChallengeType DetermineAgeGateType()
    {
        if (!GetParameterValue<bool>(AgeGateKeys.ForceBuilderChallengeType) && AgeGate.Configuration != null)
        {
            var type = AgeGate.Configuration.GetLocationOverride(_firingLocation);
            // An override of Default does not end the search; it falls back to the general type.
            if (_firingLocation.Length == 0 || type == AgeGateChallengeType.Default)
            {
                type = AgeGate.Configuration.AgeGateChallengeType;
            }

            if (type != AgeGateChallengeType.Default)
            {
                return type;
            }
        }

        return ParseChallengeType(GetParameterValue<object>(AgeGateKeys.ChallengeType));
    }

    /// <summary>Called after the challenge was created, and before it asks its first question.</summary>
    protected virtual void ConfigureChallenge() { }

    /// <summary>Applies the request. The switches that it does not contain keep their values from the scene.</summary>
    private void Apply(Dictionary<string, object?> parameters)
    {
        // Unlike the switches below, the observer is not kept from before: it becomes null if the
        // request has none. The same goes for the challenge parameters.
        AgeGate.ChallengeObserver =
            parameters.GetValueOrDefault(AgeGateKeys.ChallengeObserver) as IAgeGateChallengeObserver;
        AgeGate._saveBirthYear = parameters.GetValue(AgeGateKeys.SaveBirthYear, AgeGate._saveBirthYear);
        AgeGate._showResultMessage = parameters.GetValue(AgeGateKeys.ShowResultMessage, AgeGate._showResultMessage);
        if (UI is not null)
        {
            UI.ShowChallengeMessage = parameters.GetValue(AgeGateKeys.ShowChallengeMessage, UI.ShowChallengeMessage);
            UI.ShowCloseButton = parameters.GetValue(AgeGateKeys.ShowCloseButton, UI.ShowCloseButton);
            UI.FullScreenCloseButtonEnabled = parameters.GetValue(
                AgeGateKeys.FullScreenCloseButton,
                UI.FullScreenCloseButtonEnabled
            );
            UI.ShowLeavingAppDisclaimer = parameters.GetValue(AgeGateKeys.ShowNoteMessage, UI.ShowLeavingAppDisclaimer);
            UI.ShowTitle = parameters.GetValue(AgeGateKeys.ShowTitle, UI.ShowTitle);
        }

        _firingLocation = GetParameterValue<string>(AgeGateKeys.FiringLocation) ?? "";
        AgeGate.ChallengeParameters =
            parameters.GetValueOrDefault(AgeGateKeys.ChallengeParameters) as Dictionary<string, object?>;
        // If the requested note has no text, the default key itself is the fallback. Without a
        // note in the request, the default key is looked up with null as the fallback.
        AgeGate
            .Labels
            ?.BottomTitle = parameters.TryGetValue(AgeGateKeys.NoteMessage, out var note)
                ? AgeGateUtilities.GetLocalizedText($"{note}", AgeGateBuilder.DefaultNoteMessage)
                : AgeGateUtilities.GetLocalizedText(AgeGateBuilder.DefaultNoteMessage, null);
        // The builder sends an empty string by default, which leaves the title alone. This key is
        // looked up as written, whereas the note's key is converted to upper case first.
        if (GetParameterValue<string>(AgeGateKeys.TitleMessage) is { Length: > 0 } title)
        {
            AgeGate.LocalizedTitle = TUIText.GetLocalizedText(title, null);
        }
    }

    /// <summary>
    /// Stores the result before trying to send it, so that Update can finish the job if the flow
    /// cannot take it now. Successes are counted just for requests that name a firing location.
    /// </summary>
    private void OnAgeGateResultReceived(AgeGateChallengeResult result)
    {
        (_result, _isResultPending) = (result, true);
        if (result == AgeGateChallengeResult.Success && _firingLocation.Length > 0)
        {
            SendTelemetryAgeGateSuccess();
        }

        TriggerPendingResult();
    }

    /// <summary>
    /// Reports the result to the flow. Waits while the flow is busy or a dialog covers the gate: the action would be
    /// lost, or close that dialog.
    /// </summary>
    private void TriggerPendingResult()
    {
        if (_isResultPending && IsOnTop && !FlowManager.Instance.IsBusy)
        {
            // The pending flag stays set here. OnTriggerAction needs it to let the action through,
            // and if the view does not close, the next Update tries again.
            TriggerFlowAction(
                _result == AgeGateChallengeResult.Success ? SuccessAction : CloseAction,
                new() { [AgeGateKeys.Parameter] = _viewLoadedParameters, [AgeGateKeys.Result] = _result }
            );
        }
    }

    /// <summary>
    /// Leaves _result untouched and returns no request parameter. With no result pending,
    /// OnTriggerAction refuses this action where the back button would quit the game.
    /// </summary>
    private void OnCloseButtonReleased() => TriggerFlowAction(CloseAction, null);

    private void TriggerFlowAction(string action, Dictionary<string, object?>? parameters)
    {
        if (IsOnTop)
        {
            FlowManager.Instance.TriggerAction(action, parameters);
        }
    }

    private void BackupRandomState() => _randomState = Dice.State;

    /// <summary>
    /// The cast keeps the low 32 bits of the tick count; unchecked lets the value wrap instead of
    /// throwing.
    /// </summary>
    private static void ReseedRandom() => Dice.Seed(unchecked((int)Time.LocalNow.Ticks));

    private void RestoreRandomState() => Dice.State = _randomState;

    private void SendTelemetryAgeGateOpen() =>
        TavroTelemetry.LogEvent(
            $"{TelemetryEvents.Prefix(_firingLocation)}AgeGate.{AgeGate.ChallengeType}.Open",
            ignoreWhitelist: true
        );

    /// <summary>
    /// Reports the firing location, or the key of the view that the player came from if there is
    /// none. Without a challenge, the attempts are given as 0.
    /// </summary>
    private void SendTelemetryAgeGateClose() =>
        TavroTelemetry.LogEvent(
            "AgeGate",
            new Dictionary<string, string>
            {
                ["result"] = AgeGate.Result.ToString(),
                ["type"] = AgeGate.ChallengeType.ToString(),
                ["location"] = _firingLocation.Length > 0 ? _firingLocation : _location,
                ["failedAttempts"] = $"{AgeGate.Challenge?.AttemptsCount ?? 0}",
            }
        );

    /// <summary>
    /// Continues from the saved count, or from 0. With 4 saved for the location Shop, it stores 5
    /// under AGE_GATE_SUCCESSES_Shop and reports 5 as Shop_AgeGateSuccess.
    /// </summary>
    private void SendTelemetryAgeGateSuccess()
    {
        var key = "AGE_GATE_SUCCESSES_" + _firingLocation;
        var count = _ageGateSuccessesTracker[_firingLocation] = SaveManager.Instance.Load(key, 0) + 1;
        SaveManager.Instance.Save(key, count);
        Log.Info($"Times age gate at {_firingLocation} has been passed successfully: {count}");
        TavroTelemetry.SetUserProperty($"{_firingLocation}_AgeGateSuccess", $"{count}");
    }
}
