/*
 * Keeps the on/off switches of a sprite gate and applies them to the objects that the view hands
 * over. While active it also observes both close buttons and turns a fired one into
 * `CloseButtonAction`.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The parts of a gate of sprites that a request can switch on or off.</summary>
public sealed class LegacyAgeGateViewUi : Observer, IAgeGateViewUi
{
    internal UIButton? _closeButton;
    internal UIButton? _fullScreenCloseButton;
    internal SceneObject? _leavingAppDisclaimerText;
    internal SceneObject? _titleText;
    internal SceneObject? _challengeMessage;

    public Action? CloseButtonAction { get; set; }

    /// <summary>
    /// The initial true only fills the backing field and does not run the setter, so the button is
    /// untouched until a value is assigned. The value is kept even when there is no button. Unlike
    /// the close button, this one is disabled and not hidden.
    /// </summary>
    public bool FullScreenCloseButtonEnabled
    {
        get;
        set
        {
            field = value;
            _fullScreenCloseButton.OrNull()?.SetEnabled(value);
        }
    } = true;

    public bool ShowChallengeMessage
    {
        get;
        // The assignment inside the call stores the value and passes it on in one step.
        set => AgeGateViewUi.Show(field = value, _challengeMessage);
    } = true;

    public bool ShowCloseButton
    {
        get;
        set => AgeGateViewUi.Show(field = value, _closeButton);
    } = true;

    public bool ShowLeavingAppDisclaimer
    {
        get;
        set => AgeGateViewUi.Show(field = value, _leavingAppDisclaimerText);
    } = true;

    public bool ShowTitle
    {
        get;
        set => AgeGateViewUi.Show(field = value, _titleText);
    } = true;

    protected override void OnActivated()
    {
        base.OnActivated();
        // Registration follows activation and is undone in `OnDeactivated`, so an inactive screen
        // gets no close events.
        _closeButton.OrNull()?.RegisterObserver(this);
        _fullScreenCloseButton.OrNull()?.RegisterObserver(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _closeButton.OrNull()?.UnregisterObserver(this);
        _fullScreenCloseButton.OrNull()?.UnregisterObserver(this);
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        // Both buttons lead to the same action, so the sender is not told apart.
        if (subject is UIButton button && button.IsFired(subject, args))
        {
            CloseButtonAction?.Invoke();
        }
    }
}
