using Zipvale.Engine;
using Keys = Zipvale.Framework.DialogPromptView.FlowParameterKeys;

namespace Zipvale.Framework;

/// <summary>
/// Describes a message box and shows it. The confirm, cancel and extra buttons only call their handlers: to close the
/// dialog, a handler must call <see cref="CloseDialog"/>.
/// </summary>
public class DialogBuilder
{
    private readonly Dictionary<string, Action> _dynamicButtons = [];
    private readonly List<RectTransform> _dynamicContent = [];

    public event Action? Cancelled;

    /// <summary>
    /// Raised when the dialog is gone. If another screen has replaced it, the flow is still changing, and accepts only
    /// actions with `queue="true"`.
    /// </summary>
    public event Action? Closed;

    public event Action? Confirmed;

    public event Action? Opened;

    public event Action? CloseButtonReleased;

    public TUIStyleResource? Style { get; set; }

    public bool IsBackgroundButtonEnabled { get; set; } = true;

    public bool IsOverlayEnabled { get; set; } = true;

    /// <summary>Whether all texts are keys of the string tables.</summary>
    public bool IsLocalized { get; set; }

    /// <summary>A button is shown when it has a text or a handler.</summary>
    public string? CancelButtonText { get; set; }

    public string? ConfirmButtonText { get; set; }

    /// <summary>
    /// The flow action that shows the dialog. It must reload its view, or nothing happens while another dialog is open.
    /// </summary>
    public string? FlowAction { get; set; } = "GO_TO_DIALOG_PROMPT";

    public string? MessageText { get; set; }

    /// <summary>A long text; a line with an image tag becomes a picture.</summary>
    public string? ScrollMessageText { get; set; }

    public string? TitleText { get; set; }

    /// <summary>The largest size of the texts on phones; negative for the usual one.</summary>
    public int TextSizeOverride { get; set; } = -1;

    /// <summary>
    /// Further parameters for the view. Each replaces the dialog's own parameter with the same key, if the case matches
    /// too.
    /// </summary>
    public Dictionary<string, object?> FlowParameters { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The name of a <see cref="FontStyle"/> for the message and the confirm button.</summary>
    public string ContentFontStyle { get; set; } = "";

    /// <summary>If above 0, the largest size of the message and the confirm button's label.</summary>
    public int MaxTextSize { get; set; }

    public bool IsCloseButtonActive { get; set; } = true;

    /// <summary>
    /// Whether the dialog reports a connection that is lost while it is open, and cannot be confirmed until it is back.
    /// A connection that is missing from the start is not noticed.
    /// </summary>
    public bool IsInternetEnabled { get; set; }

    /// <summary>Adds a button that looks like the confirm button, unless there is one with the same text.</summary>
    public void AddButton(string? text, Action? action)
    {
        if (!string.IsNullOrEmpty(text) && action is not null)
        {
            _dynamicButtons.TryAdd(text, action);
        }
    }

    /// <summary>Adds something to show below the message.</summary>
    public void AddContent(RectTransform? content)
    {
        if (content != null)
        {
            _dynamicContent.Add(content);
        }
    }

    public void ShowDialog() => TriggerFlowAction(FlowAction, CreateFlowParameters());

    public Dictionary<string, object?> CreateFlowParameters()
    {
        var parameters = new Dictionary<string, object?>
        {
            [Keys.Style] = Style,
            [Keys.DynamicButtons] = _dynamicButtons,
            [Keys.DynamicContent] = _dynamicContent,
            [Keys.IsBackgroundButtonEnabled] = IsBackgroundButtonEnabled,
            [Keys.IsOverlayEnabled] = IsOverlayEnabled,
            [Keys.IsLocalized] = IsLocalized,
            [Keys.IsCloseButtonActive] = IsCloseButtonActive,
            [Keys.IsInternetEnabled] = IsInternetEnabled,
            [Keys.IsConfirmButtonEnabled] = Confirmed is not null || !string.IsNullOrEmpty(ConfirmButtonText),
            [Keys.IsCancelButtonEnabled] = Cancelled is not null || !string.IsNullOrEmpty(CancelButtonText),
            // The events are read at the call, so that handlers that are added later are called, too.
            [Keys.Actions.Cancelled] = new Action(() => Listeners.Notify(Cancelled)),
            [Keys.Actions.Closed] = new Action(() => Listeners.Notify(Closed)),
            [Keys.Actions.Confirmed] = new Action(() => Listeners.Notify(Confirmed)),
            [Keys.Actions.Opened] = new Action(() => Listeners.Notify(Opened)),
            [Keys.Actions.CloseButtonReleased] = new Action(() => Listeners.Notify(CloseButtonReleased)),
            [Keys.Text.CancelButton] = CancelButtonText,
            [Keys.Text.ConfirmButton] = ConfirmButtonText,
            [Keys.Text.Message] = MessageText,
            [Keys.Text.ScrollableMessage] = ScrollMessageText,
            [Keys.Text.Title] = TitleText,
            [Keys.Text.SizeOverride] = TextSizeOverride,
            [Keys.Text.MaxFontSize] = MaxTextSize,
            [Keys.Text.FontStyle] = ContentFontStyle,
        };
        parameters.AddRange(FlowParameters, overwrite: true);
        return parameters;
    }

    /// <summary>Closes the dialog that is on top.</summary>
    public static void CloseDialog() => TriggerFlowAction(DialogPromptView.FlowActions.Close, null);

    /// <summary>Triggers a flow action. Does nothing if there is no flow manager, or the action is empty.</summary>
    public static void TriggerFlowAction(string? action, Dictionary<string, object?>? parameters)
    {
        if (!FlowManager.IsInstanceNull && !string.IsNullOrEmpty(action))
        {
            FlowManager.Instance.TriggerAction(action, parameters);
        }
    }
}
