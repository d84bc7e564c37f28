using System.Numerics;
using Zipvale.Engine;
using Keys = Zipvale.Framework.DialogPromptView.FlowParameterKeys;

namespace Zipvale.Framework;

/// <summary>
/// The screen of every message box; it shows what a <see cref="DialogBuilder"/> requests. Any of its buttons and texts
/// may be missing. The screen closes itself only if its close button is used, or if a view that covered it has closed.
/// </summary>
public partial class DialogPromptView : TUIView
{
    public const int PhoneTextSize = 50;

    /// <summary>The longest diagonal of a phone's screen, in inches. Larger devices count as tablets.</summary>
    private const float LargestPhone = 6;
    private const string OfflineMessageKey = "NO_INTERNET_POPUP_MSG";

    internal TUIButton? _backgroundButton;
    internal TUIButton? _cancelButton;
    internal TUIButton? _closeButton;
    internal TUIButton? _confirmButton;
    internal TUIText? _message;
    internal TUIText? _title;
    internal TUITextContent? _scrollableMessage;
    internal RectTransform? _buttonsContainer;
    internal RectTransform? _messageContainer;
    internal RectTransform? _scrollableMessageContainer;
    internal RectTransform? _titleContainer;
    internal SceneObject? _overlay;
    internal bool _shouldCloseOnFocusGain = true;

    private Action? _cancelled;
    private Action? _closed;
    private Action? _confirmed;
    private Action? _opened;
    private Action? _closeButtonReleased;

    public TUIText? MessageText => _message;

    private bool IsLocalized => GetParameterValue<bool>(Keys.IsLocalized);

    private static bool IsTablet => RepositionToResizeCam.FindDisplay()?.ContentPhysicalSize > LargestPhone;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var text in new[] { LabelOf(_cancelButton), LabelOf(_confirmButton), _message, _title })
        {
            text.OrNull()?.SetValue("");
        }
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        InitializeActions();
        InitializeButtons();
        InitializeContent();
        if (GetParameterValue<bool>(Keys.IsInternetEnabled) && !TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged += OnNetworkReachabilityChanged;
        }
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        _opened?.Invoke();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        if (
            _shouldCloseOnFocusGain
            && !FlowManager.IsInstanceNull
            && FlowManager.Instance.LastActiveViewKey != FromViewKey
        )
        {
            DialogBuilder.CloseDialog();
        }
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        NotifyClosed();
        StopFollowingReachability();
    }

    internal override void OnViewUnloading()
    {
        // A dialog that has just closed notifies afterwards, when its listeners can trigger actions again.
        var hasClosed = State == ViewStateId.Closed;
        base.OnViewUnloading();
        if (!hasClosed)
        {
            NotifyClosed();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopFollowingReachability();
    }

    /// <summary>Returns a string parameter, with `\n` converted to line breaks, or "" if it is not a string.</summary>
    public static string GetFlowParameterText(Dictionary<string, object?>? parameters, string key) =>
        parameters?.GetValueOrDefault(key) is string text ? text.Replace("\\n", "\n") : "";

    protected virtual void OnCloseButtonReleased(ITUIButton button)
    {
        _closeButtonReleased?.Invoke();
        // The handler may have closed the dialog already. A second "CLOSE" would then close the view below it.
        if (State is not (ViewStateId.Closing or ViewStateId.Closed))
        {
            DialogBuilder.CloseDialog();
        }
    }

    /// <summary>Calls the handlers once, also if a button has led straight to another screen.</summary>
    private void NotifyClosed()
    {
        var closed = _closed;
        _closed = null;
        closed?.Invoke();
    }

    private void InitializeActions()
    {
        _cancelled += GetParameterValue<Action>(Keys.Actions.Cancelled);
        _closed += GetParameterValue<Action>(Keys.Actions.Closed);
        _confirmed = GetParameterValue<Action>(Keys.Actions.Confirmed);
        _opened = GetParameterValue<Action>(Keys.Actions.Opened);
        _closeButtonReleased = GetParameterValue<Action>(Keys.Actions.CloseButtonReleased);
    }

    private void InitializeButtons()
    {
        _backgroundButton.OrNull()?.IsEnabled = GetParameterValue<bool>(Keys.IsBackgroundButtonEnabled);
        var hasCancel = GetParameterValue<bool>(Keys.IsCancelButtonEnabled);
        var hasConfirm = GetParameterValue<bool>(Keys.IsConfirmButtonEnabled);
        var extras = GetParameterValue<Dictionary<string, Action>>(Keys.DynamicButtons) ?? [];
        SetActive(_buttonsContainer, hasCancel || hasConfirm || extras.Count > 0);
        foreach (var (text, action) in extras)
        {
            CreateButton(text, action);
        }

        SetText(LabelOf(_cancelButton), TextOf(Keys.Text.CancelButton));
        SetText(LabelOf(_confirmButton), TextOf(Keys.Text.ConfirmButton));
        Connect(_cancelButton, hasCancel, OnCancelButtonReleased);
        Connect(_confirmButton, hasConfirm, OnConfirmButtonReleased);
        Connect(_closeButton, GetParameterValue<bool>(Keys.IsCloseButtonActive), OnCloseButtonReleased);
    }

    private void CreateButton(string text, Action? action)
    {
        if (text.Length == 0 || action is null || _confirmButton == null)
        {
            return;
        }

        var button = SceneObject.Copy(_confirmButton, _confirmButton.Transform.Parent);
        button.Name = text + "Button";
        button.Released += _ => action();
        SetKeyOrValue(button.Text, text);
    }

    private void InitializeContent()
    {
        var (title, message, scrollable) = (
            TextOf(Keys.Text.Title),
            TextOf(Keys.Text.Message),
            TextOf(Keys.Text.ScrollableMessage)
        );
        SetActive(_messageContainer, message.Length > 0);
        SetText(_message, message);
        SetActive(_scrollableMessageContainer, scrollable.Length > 0);
        _scrollableMessage.OrNull()?.SetContent(Localize(scrollable));
        SetActive(_titleContainer, title.Length > 0);
        SetText(_title, title);
        foreach (var content in GetParameterValue<List<RectTransform>>(Keys.DynamicContent) ?? [])
        {
            if (content != null && _messageContainer != null)
            {
                content.SetParent(_messageContainer, keepWorldPlacement: false);
                content.SceneObject.GetComponentsInChildren<ITUIStylable>().ForEach(stylable => stylable.Style = Style);
            }
        }

        _overlay.OrNull()?.SetActive(GetParameterValue<bool>(Keys.IsOverlayEnabled));
        ApplyFontOverrides(_message);
        ApplyFontOverrides(LabelOf(_confirmButton));
    }

    private void ApplyFontOverrides(TUIText? text)
    {
        if (text == null)
        {
            return;
        }

        if (GetParameterValue<int>(Keys.Text.MaxFontSize) is > 0 and var size)
        {
            text.FontData = text.FontData with { MaxSize = size };
        }

        if (Enum.TryParse<FontStyle>(TextOf(Keys.Text.FontStyle), out var style))
        {
            text.SetStyle(style);
        }
    }

    private void OnCancelButtonReleased(ITUIButton button) => _cancelled?.Invoke();

    private void OnConfirmButtonReleased(ITUIButton button) => _confirmed?.Invoke();

    private void OnNetworkReachabilityChanged(bool isInternetReachable)
    {
        var message = Localize(TextOf(Keys.Text.Message));
        _message
            .OrNull()
            ?.SetValue(
                isInternetReachable ? message : $"{TUIText.GetLocalizedText(OfflineMessageKey, null)}\n\n{message}"
            );
        if (_confirmButton != null && TextOf(Keys.Text.ConfirmButton).Length > 0)
        {
            _confirmButton.Interactable = isInternetReachable;
        }

        if (
            _closeButton != null
            && _closeButton.TargetGraphic != null
            && GetParameterValue<bool>(Keys.IsCloseButtonActive)
        )
        {
            _closeButton.TargetGraphic.Transform.LocalScale = isInternetReachable
                ? Vector3.One
                : new Vector3(1.25f, 1.25f, 1);
        }
    }

    private void StopFollowingReachability()
    {
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= OnNetworkReachabilityChanged;
        }
    }

    private string TextOf(string key) => GetFlowParameterText(LoadedParameters, key);

    private string? Localize(string text) =>
        IsLocalized && text.Length > 0 ? TUIText.GetLocalizedText(text, null) : text;

    /// <summary>Sets the text, and on a phone also limits its font size.</summary>
    private void SetText(TUIText? label, string text)
    {
        if (label == null || text.Length == 0)
        {
            return;
        }

        SetKeyOrValue(label, text);
        if (!IsTablet)
        {
            var limit = GetParameterValue<int>(Keys.Text.SizeOverride) is > 0 and var size ? size : PhoneTextSize;
            label.FontData = label.FontData with { MaxSize = Math.Min(label.FontData.MaxSize, limit) };
        }
    }

    private void SetKeyOrValue(TUIText? label, string text)
    {
        if (IsLocalized)
        {
            label.OrNull()?.SetLocalizationKey(text);
        }
        else
        {
            label.OrNull()?.SetValue(text);
        }
    }

    private static void Connect(TUIButton? button, bool isShown, Action<ITUIButton> onReleased)
    {
        if (button != null)
        {
            button.SceneObject.SetActive(isShown);
            button.Released -= onReleased;
            button.Released += onReleased;
        }
    }

    private static TUIText? LabelOf(TUIButton? button) => button.OrNull()?.Text;

    private static void SetActive(RectTransform? container, bool isActive) =>
        container.OrNull()?.SceneObject.SetActive(isActive);
}
