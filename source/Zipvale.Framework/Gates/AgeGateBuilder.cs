using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A request for a parental gate: fill it, listen to its events, and call <see cref="ShowAgeGate()"/>.
/// </summary>
public class AgeGateBuilder
{
    public const string DefaultFlowAction = "GO_TO_AGE_GATE";
    public const string DefaultNoteMessage = "AGEGATE_LEAVING_APP";

    public event Action? Cancelled;

    /// <summary>
    /// Raised after the event for the result. Only handlers added before the gate was requested are called. No event is
    /// raised when a flow action replaces the whole stack of views, and the gate with it.
    /// </summary>
    public event Action<AgeGateChallengeResult>? Closed;
    public event Action? Failed;
    public event Action? Opened;
    public event Action? Succeeded;

    public IAgeGateChallengeObserver? ChallengeObserver { get; set; }

    /// <summary>
    /// Further parameters for the view. They override the builder's own parameters with the same keys.
    /// </summary>
    public Dictionary<string, object?> FlowParameters { get; } = [];

    /// <summary>The options for a challenge of the chosen type.</summary>
    public Dictionary<string, object?> ChallengeParameters { get; set; } = [];

    public AgeGateChallengeType ChallengeType { get; set; }

    public TUIStyleResource? Style { get; set; }

    public bool SaveBirthYear { get; set; }

    public bool ShowChallengeMessage { get; set; } = true;

    public bool ShowTitle { get; set; } = true;

    public bool ShowCloseButton { get; set; } = true;

    public bool ShowResultMessage { get; set; } = true;

    public bool ShowLeavingAgeGate { get; set; } = true;

    public bool FullScreenCloseButtonEnabled { get; set; } = true;

    public int MaxAttempts { get; set; } = 2;

    public string? FlowAction { get; set; } = DefaultFlowAction;

    /// <summary>The text key of the note at the bottom of the gate.</summary>
    public string NoteMessage { get; set; } = DefaultNoteMessage;

    /// <summary>Whether <see cref="ChallengeType"/> takes precedence over the configuration.</summary>
    public bool ForceBuilderChallengeType { get; set; }

    /// <summary>The key of a text that replaces the challenge's title.</summary>
    public string TitleMessage { get; set; } = "";

    /// <summary>Runs an action at once, or after a gate with the default settings has been passed.</summary>
    public static void Guard(bool useAgeGate, Action action)
    {
        if (!useAgeGate)
        {
            action();
            return;
        }

        var gate = new AgeGateBuilder();
        gate.Succeeded += action;
        gate.ShowAgeGate();
    }

    /// <summary>
    /// Shows the gate. While the screen changes, or the same gate is open, this does nothing and raises no event.
    /// </summary>
    public void ShowAgeGate() => ShowAgeGate(CreateFlowParameters());

    public void ShowAgeGate(Dictionary<string, object?> parameters) =>
        DialogBuilder.TriggerFlowAction(FlowAction, parameters);

    public Dictionary<string, object?> CreateFlowParameters()
    {
        var parameters = new Dictionary<string, object?>
        {
            [TUIView.FlowParameterKeys.Style] = Style,
            [AgeGateKeys.ClosedAction] = OnClosed + Closed,
            [AgeGateKeys.OpenedAction] = new Action(OnOpened),
            [AgeGateKeys.MaxAttempts] = MaxAttempts,
            [AgeGateKeys.SaveBirthYear] = SaveBirthYear,
            [AgeGateKeys.ShowChallengeMessage] = ShowChallengeMessage,
            [AgeGateKeys.ShowTitle] = ShowTitle,
            [AgeGateKeys.ShowCloseButton] = ShowCloseButton,
            [AgeGateKeys.ShowResultMessage] = ShowResultMessage,
            [AgeGateKeys.ShowNoteMessage] = ShowLeavingAgeGate,
            [AgeGateKeys.FullScreenCloseButton] = FullScreenCloseButtonEnabled,
            [AgeGateKeys.ChallengeParameters] = ChallengeParameters,
            [AgeGateKeys.NoteMessage] = NoteMessage,
            [AgeGateKeys.ForceBuilderChallengeType] = ForceBuilderChallengeType,
            [AgeGateKeys.TitleMessage] = TitleMessage,
            [AgeGateKeys.ChallengeObserver] = ChallengeObserver,
        };
        if (ChallengeType != AgeGateChallengeType.Default)
        {
            parameters[AgeGateKeys.ChallengeType] = ChallengeType;
        }

        parameters.AddRange(FlowParameters, overwrite: true);
        return parameters;
    }

    private void OnClosed(AgeGateChallengeResult result) =>
        Listeners.Notify(
            result switch
            {
                AgeGateChallengeResult.Success => Succeeded,
                AgeGateChallengeResult.Failed => Failed,
                AgeGateChallengeResult.Cancelled => Cancelled,
                _ => null,
            }
        );

    private void OnOpened() => Listeners.Notify(Opened);
}
