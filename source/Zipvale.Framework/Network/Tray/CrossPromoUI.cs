using Zipvale.Engine;
using static Zipvale.Framework.CrossPromoController;

namespace Zipvale.Framework;

/// <summary>
/// The visible part of the tray: the strip that slides in, its buttons and its label. Its controller drives it. The
/// "top" buttons stand on top of a tray at the bottom of the screen, the "bottom" ones hang below a tray at the top.
/// </summary>
public sealed partial class CrossPromoUI : Component
{
    /// <summary>How far the strip slides.</summary>
    public const float HiddenPositionDifference = 160;

    internal Transform _root = null!;

    /// <summary>Keeps touches from what lies behind the strip.</summary>
    internal SceneObject? _touchBlocker;

    /// <summary>The strip.</summary>
    internal UIPanel _panel = null!;

    // These two panels slide the tray buttons on and off the screen.
    internal UIPanel _topPanel = null!;
    internal UIPanel _bottomPanel = null!;

    internal Transform? _topScreenAnchor;
    internal Transform? _bottomScreenAnchor;
    internal Transform? _hideButtonAnchor;

    /// <summary>
    /// The parent of everything that is off the screen while the tray is closed. It is inactive during that time.
    /// </summary>
    internal Transform? _hideOffscreenAnchor;

    // "Show" is the tray button of the open tray, "Hide" that of the closed one.
    internal SceneObject? _topShowTrayButtonParent;
    internal SceneObject? _topHideTrayButtonParent;
    internal SceneObject? _bottomShowTrayButtonParent;
    internal SceneObject? _bottomHideTrayButtonParent;
    internal UIButton? _topShowTrayButton;
    internal UIButton? _topHideTrayButton;
    internal UIButton? _bottomShowTrayButton;
    internal UIButton? _bottomHideTrayButton;

    // The crosses that close the tray.
    internal UIButton? _hideButtonBottom;
    internal UIButton? _hideButtonTop;

    private CrossPromoController _controller = null!;
    private eScreenPosition _currentPosition;

    // The tray is visible only if both are true.
    private bool _isWanted = true;
    private bool _hasContent = true;

    private AutoTimer? _timeSpentInView;

    /// <summary>Seconds, over all openings of the run.</summary>
    private float _totalTimeSpent;

    public event Action? TrayOpened;

    public event Action? TrayClosed;

    /// <summary>The argument says whether the change happens at once.</summary>
    public event Action<bool>? Visible;

    /// <inheritdoc cref="Visible"/>
    public event Action<bool>? Invisible;

    public event Action<float>? TrayScaleChange;

    public event Action? TrayButtonFired;

    public event Action? HideButtonFired;

    public enum eScreenPosition
    {
        BOTTOM = 0,
        TOP = 1,
    }

    public bool IsVisible => _isWanted && _hasContent;

    public bool IsTrayOpen => !_panel.IsHidden;

    /// <summary>Whether the strip is open, or still slides off the screen.</summary>
    private bool IsStripOut => IsTrayOpen || _panel.IsLeaving;

    /// <summary>
    /// The set-up does not wait for the first frame, because the tray opens right after its creation.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        _controller = GetComponent<CrossPromoController>()!;
        CrossPromoDrawer.ConfigurationUpdated += OnConfigurationUpdated;

        // Buttons and panels are destroyed with this object, and their subscriptions with them.
        foreach (
            var button in (UIButton?[])
                [_topShowTrayButton, _topHideTrayButton, _bottomShowTrayButton, _bottomHideTrayButton]
        )
        {
            button.OrNull()?.ButtonFiredResponse += OnTrayButtonFired;
        }

        _hideButtonBottom.OrNull()?.ButtonFiredResponse += OnHideButtonFired;
        _hideButtonTop.OrNull()?.ButtonFiredResponse += OnHideButtonFired;
        foreach (var panel in (UIPanel[])[_panel, _topPanel, _bottomPanel])
        {
            panel.PanelAnimationComplete += OnPanelAnimationComplete;
        }

        RecordInitialSizes();
        SetUpBackgrounds();
        SetToAnchor(_currentPosition);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CrossPromoDrawer.ConfigurationUpdated -= OnConfigurationUpdated;
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
        _timeSpentInView?.Dispose();
    }

    /// <summary>Moves the tray, closed, to an edge of the screen.</summary>
    public void SetToAnchor(eScreenPosition position)
    {
        _currentPosition = position;
        if (position == eScreenPosition.TOP)
        {
            SetToTopAnchor();
        }
        else
        {
            SetToBottomAnchor();
        }
    }

    public void SetToTopAnchor() => SetToAnchor(HiddenPositionDifference, _topScreenAnchor);

    public void SetToBottomAnchor() => SetToAnchor(-HiddenPositionDifference, _bottomScreenAnchor);

    /// <summary>Shows or hides the tray. An empty one stays invisible until it has content.</summary>
    /// <param name="instant">Whether the panels appear at once; otherwise the controller slides them in.</param>
    public void SetVisible(bool visible, bool instant)
    {
        _isWanted = visible;
        UpdateVisibility(instant);
    }

    internal void SetHasContent(bool hasContent)
    {
        if (hasContent != _hasContent)
        {
            _hasContent = hasContent;
            UpdateVisibility(instant: true);
        }
    }

    public void Show()
    {
        if (IsTrayOpen)
        {
            return;
        }

        DrawerUserActivity.OpenTNDrawer();
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.DrawerDisplayed, "true");
        AudioManager.Instance.PlaySFX("Audio/SFX/QVR_CP_TrayIN");
        _panel.Toggle(true);
        SlideTrayButtons(true);
        ShowParts();
        UpdateAdvertisementText(CrossPromoDrawer.Instance.Configuration!);
        if (_timeSpentInView is null)
        {
            _timeSpentInView = new AutoTimer(1);
            _timeSpentInView.Completed += OnTimerDone;
        }

        _timeSpentInView.Start();

        // Last, because a handler may close the tray again.
        Listeners.Notify(TrayOpened);
    }

    public void Hide(bool hideImmediately, bool hideTrayButton, bool trayHasContent)
    {
        var wasOpen = IsTrayOpen;
        _timeSpentInView?.Stop();
        if (hideImmediately)
        {
            _panel.HideImmediate(stopAnimation: true);
        }
        else
        {
            AudioManager.Instance.PlaySFX("Audio/SFX/QVR_CP_TrayOUT");
            if (wasOpen)
            {
                _panel.Toggle(false);
            }
        }

        if (hideTrayButton && hideImmediately)
        {
            HideTrayButtonsAtOnce();
        }
        else if (hideTrayButton || trayHasContent)
        {
            SlideTrayButtons(!hideTrayButton);
        }

        ShowParts();

        // Last, because a handler may open the tray again.
        if (wasOpen)
        {
            Listeners.Notify(TrayClosed);
        }
    }

    /// <summary>Shows or hides the cross. It is never shown where the location does not allow closing.</summary>
    public void SetCloseButtonVisible(bool visible)
    {
        if (_hideButtonAnchor != null)
        {
            SetActive(
                _hideButtonAnchor,
                visible && IsVisible && _controller.CurrentLocation is { AllowTrayToClose: true }
            );
            SetActive(_hideButtonTop.OrNull()?.Transform.Parent, _currentPosition == eScreenPosition.BOTTOM);
            SetActive(_hideButtonBottom.OrNull()?.Transform.Parent, _currentPosition == eScreenPosition.TOP);
        }
    }

    /// <summary>
    /// Shows the one tray button that fits the tray's side and state, or none. A button that slides off the screen stays
    /// until it is gone.
    /// </summary>
    public void UpdateTrayButton()
    {
        var isOpen = _controller.IsActive && IsStripOut;
        var isClosed =
            _controller.IsActive
            && !IsStripOut
            && (
                _topPanel.IsLeaving
                || _controller.CurrentState is eState.HIDE_WITH_TRAY_BUTTON or eState.HIDE_IMMEDIATE_WITH_TRAY_BUTTON
            );
        var isAtTop = _currentPosition == eScreenPosition.TOP;
        _topShowTrayButtonParent.OrNull()?.SetActive(!isAtTop && isOpen);
        _topHideTrayButtonParent.OrNull()?.SetActive(!isAtTop && isClosed);
        _bottomShowTrayButtonParent.OrNull()?.SetActive(isAtTop && isOpen);
        _bottomHideTrayButtonParent.OrNull()?.SetActive(isAtTop && isClosed);
    }

    private static void SetActive(Component? part, bool isActive) => part.OrNull()?.SceneObject.SetActive(isActive);

    private void SetToAnchor(float difference, Transform? anchor)
    {
        _panel.Transform.LocalPosition = default;
        _panel.HiddenPositionDiff = new(0, difference, 0);
        _panel.HideImmediate(stopAnimation: true);
        _root.SetParent(anchor, keepWorldPlacement: false);
        ShowParts();
    }

    private void UpdateVisibility(bool instant)
    {
        if (IsVisible && !instant)
        {
            _panel.HideImmediate(stopAnimation: true);
            HideTrayButtonsAtOnce();
        }

        ShowParts();
        (IsVisible ? Visible : Invisible)?.Invoke(instant);
    }

    /// <summary>Activates the parts that belong to the tray's state, and no others.</summary>
    private void ShowParts()
    {
        SetActive(_hideOffscreenAnchor, IsVisible && IsStripOut);
        _touchBlocker.OrNull()?.SetActive(IsVisible && IsStripOut);
        SetCloseButtonVisible(IsStripOut);
        SetActive(_trayButtonParent, IsVisible);
        UpdateTrayButton();
    }

    private void SlideTrayButtons(bool areShown)
    {
        _topPanel.Toggle(areShown);
        _bottomPanel.Toggle(areShown);
    }

    private void HideTrayButtonsAtOnce()
    {
        _topPanel.HideImmediate(stopAnimation: true);
        _bottomPanel.HideImmediate(stopAnimation: true);
    }

    private void OnPanelAnimationComplete(bool isHidden) => ShowParts();

    private void OnTimerDone(ITimer timer)
    {
        _totalTimeSpent += timer.TimeElapsed;
        DrawerUserActivity.SetDuration((int)_totalTimeSpent);
        timer.Start();
    }

    private void OnTrayButtonFired() => TrayButtonFired?.Invoke();

    private void OnHideButtonFired() => HideButtonFired?.Invoke();
}
