/*
 * Holds the switchable parts of a gate's canvas and hides the differences between canvases from
 * the code that drives the gate. Most switches store the wanted value and hand the part to Show,
 * which ignores what is missing. The buttons that leave the gate all end in CloseButtonAction, and
 * they are connected only while the component is active. Failed answers are signalled by
 * DoFailFeedback with a shake and a sound.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The parts of a gate's canvas that requests and challenges switch on or off. Any of them can be missing.
/// </summary>
public sealed class AgeGateViewUi : Component, IAgeGateViewUi
{
    internal TUIButton? _closeButton;
    internal TUIButton? _fullScreenCloseButton;
    internal TUIButton? _exitGateBackButton;
    internal SceneObject? _challengeMessage;
    internal SceneObject? _titleText;
    internal SceneObject? _detailedMessage;
    internal SceneObject? _titleLayoutElement;
    internal SceneObject? _exitGateESRBLogo;
    internal Transform? _ageGateFailShakeTransform;
    internal AudioClip? _exitGateFailSFX;

    /// <summary>
    /// The shake that was started last, kept so that it can be stopped; null before the first one
    /// or if there is nothing to shake.
    /// </summary>
    private Tween? _punchTween;

    public RectTransform? CloseButtonGraphic { get; internal set; }

    public TUIText? LeavingAppDisclaimerText { get; internal set; }

    public TUIImage? TopSectionBackground { get; internal set; }

    public SceneObject? ChallengePromptText { get; internal set; }

    public ChallengePromptDebugUI? DebugPromptText { get; internal set; }

    public SceneObject? UserInputField { get; internal set; }

    public SceneObject? KeypadNumbers { get; internal set; }

    public SceneObject? KeypadShapes { get; internal set; }

    public SceneObject? KeypadTShirt { get; internal set; }

    public SceneObject? InputLayout { get; internal set; }

    public SceneObject? ExitGateContent { get; internal set; }

    public RectTransform? Background { get; internal set; }

    public TUIGrayscaleImage? BackgroundGrayscaleImage { get; internal set; }

    public TUIGrayscaleImage? KeypadBackground { get; internal set; }

    public ColumnLayout? VerticalLayout { get; internal set; }

    public ColumnLayout? RightTextVerticalLayout { get; internal set; }

    public AgeGateKeypad? Keypad { get; internal set; }

    public AgeGateLabels? Labels { get; internal set; }

    public TUIImage? AppImage { get; internal set; }

    public TUIImage? ExitGateAppImage { get; internal set; }

    public TUIImage? TitleBackground { get; internal set; }

    public ExitGateTitleText? ExitGateTitle { get; internal set; }

    public TUIDropdown? Dropdown { get; internal set; }

    public TUIButton? DropdownConfirmButton { get; internal set; }

    public Action? CloseButtonAction { get; set; }

    /// <summary>
    /// The initial value goes straight to the backing field without running the setter, here and in
    /// the switches below. The canvas therefore keeps its own state until a value is set, and true
    /// is only the assumed start.
    /// </summary>
    public bool FullScreenCloseButtonEnabled
    {
        get;
        set
        {
            field = value;
            // Switches only the button component, whereas the Show properties switch whole
            // objects.
            _fullScreenCloseButton.OrNull()?.IsEnabled = value;
        }
    } = true;

    public bool ShowChallengeMessage
    {
        get;
        set => Show(field = value, _challengeMessage);
    } = true;

    public bool ShowCloseButton
    {
        get;
        set => Show(field = value, _closeButton);
    } = true;

    public bool ShowLeavingAppDisclaimer
    {
        get;
        // Switches the parent of the text, so everything else under that parent appears and
        // disappears with it.
        set => Show(field = value, LeavingAppDisclaimerText.OrNull()?.Transform.Parent);
    } = true;

    public bool ShowTitle
    {
        get;
        set => Show(field = value, _titleText);
    } = true;

    public bool ShowExitGateESRBLogo
    {
        // Nothing is stored, so the state of the logo cannot be read back here.
        set => Show(value, _exitGateESRBLogo);
    }

    /// <summary>
    /// Builds a new array on each call, with null for a missing button, so both loops below must
    /// check each entry. A further way out added here is connected and disconnected without other
    /// changes.
    /// </summary>
    private TUIButton?[] WaysOut => [_closeButton, _exitGateBackButton, _fullScreenCloseButton];

    protected override void OnActivated()
    {
        base.OnActivated();
        Array.ForEach(WaysOut, button => button.OrNull()?.Released += OnCloseButtonReleased);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Array.ForEach(WaysOut, button => button.OrNull()?.Released -= OnCloseButtonReleased);
        // Stops a shake that is still running when the gate is hidden.
        _punchTween?.Kill();
    }

    /// <summary>Shows the detailed message instead of the titles, or the titles again.</summary>
    public void SetDetailedMessageActive(bool isActive)
    {
        // Both objects are needed for the swap. If one is missing, neither changes, so the titles
        // are not hidden without a message to replace them.
        if (_detailedMessage != null && _titleLayoutElement != null)
        {
            _detailedMessage.SetActive(isActive);
            _titleLayoutElement.SetActive(!isActive);
        }
    }

    /// <summary>
    /// Switches all means of input at once, whatever the kind of challenge. Showing them again
    /// therefore also shows keypads that the current challenge may not use, and the caller has to
    /// hide those afterwards.
    /// </summary>
    public void SetInteractiveUIElementsActive(bool isActive) =>
        Show(
            isActive,
            ChallengePromptText,
            UserInputField,
            KeypadNumbers,
            Keypad,
            KeypadShapes,
            Dropdown,
            DropdownConfirmButton
        );

    public void DoFailFeedback()
    {
        // Stops the previous shake first, so that two quick failures do not move the same
        // transform at once.
        _punchTween?.Kill();
        _punchTween = _ageGateFailShakeTransform.OrNull()?.PunchPosition(new Vector3(30, 0, 0), 0.7f, 10, 0.3f);
        // Plays even if there is no transform to shake.
        AudioManager.Instance.PlaySFX(_exitGateFailSFX);
    }

    /// <summary>Shows or hides objects, and the objects of components, as far as they exist.</summary>
    internal static void Show(bool isShown, params ReadOnlySpan<EngineObject?> parts)
    {
        // A component stands for the object it sits on, and a scene object for itself. Null
        // entries fall through both cases and are skipped, so callers can pass optional parts
        // unchecked.
        foreach (var part in parts)
        {
            (part.OrNull() is Component component ? component.SceneObject : part.OrNull() as SceneObject)
                .OrNull()
                ?.SetActive(isShown);
        }
    }

    private void OnCloseButtonReleased(ITUIButton button) => CloseButtonAction?.Invoke();
}
