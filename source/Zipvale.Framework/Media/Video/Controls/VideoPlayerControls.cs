/*
 * Turns taps, button releases and the device's back button into skip, pause and resume events, and
 * fades the controls in and out. Show reads the switches, shows the controls that they allow and
 * starts the timer that calls Hide; a Show with a delay puts another timer before that. The flag
 * _areControlsVisible decides whether a tap on the full-screen button shows the controls or skips.
 * Handlers are attached in OnActivated and detached in OnDeactivated, while the timers are made at
 * their first use and disposed in OnDestroyed.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The controls on a video. A tap anywhere shows them, a second tap skips the video; they hide by themselves. They only
/// raise events and do not depend on the player. Any of them may be missing.
/// </summary>
public sealed class VideoPlayerControls : Component
{
    internal VideoPlayerButton? _fullscreenButton;
    internal VideoPlayerButton? _skipButton;
    internal VideoPlayerButton? _pauseButton;
    internal VideoPlayerSlider? _videoSlider;

    private AutoTimer? _hideDelayTimer;
    private AutoTimer? _showDelayTimer;
    /// <summary>
    /// Kept so that OnDeactivated detaches from the very button that OnActivated attached to, even
    /// if the flow manager is gone by then.
    /// </summary>
    private IHardwareButton? _backButton;
    /// <summary>
    /// Follows Show and Hide at once and not the fades, so a tap during a fade-out already counts
    /// as the one that shows the controls.
    /// </summary>
    private bool _areControlsVisible;

    /// <summary>The state of the pause button; pausing elsewhere does not change it.</summary>
    private bool _isPaused;
    /// <summary>
    /// Remembered because SetPaused needs it to restore the button after the play sprite has taken
    /// its place.
    /// </summary>
    private Sprite? _pauseButtonIdleSprite;
    private Sprite? _pauseButtonPressedSprite;

    public event Action? SkipAction;

    public event Action? PauseAction;

    public event Action? ResumeAction;

    public bool IsFullscreenButtonEnabled { get; set; }

    /// <summary>Whether the skip button and the device's back button skip the video.</summary>
    public bool IsSkipButtonEnabled { get; set; }

    /// <summary>
    /// Show applies this to the button, so a change while the controls are visible reaches the
    /// button at the next Show.
    /// </summary>
    public bool IsPauseButtonEnabled { get; set; }

    public bool IsVideoSliderEnabled { get; set; }

    /// <summary>
    /// Seconds until the controls hide; 0 or less for never. The duration is fixed once the controls have been shown.
    /// </summary>
    public float AutoHideDelay { get; set; } = 3;

    public VideoPlayerSlider? VideoSlider => _videoSlider.OrNull();

    public float SliderRatio
    {
        set => SetSliderRatio(value);
    }

    /// <summary>What the pause button shows while the video is paused.</summary>
    public Sprite? PlayButtonIdleSprite { private get; set; }

    public Sprite? PlayButtonPressedSprite { private get; set; }

    public Sprite? SkipButtonIdleSprite
    {
        set => SetSkipButtonIdleSprite(value);
    }

    public Sprite? SkipButtonPressedSprite
    {
        set => SetSkipButtonPressedSprite(value);
    }

    public Sprite? PauseButtonIdleSprite
    {
        set => SetPauseButtonIdleSprite(value);
    }

    public Sprite? PauseButtonPressedSprite
    {
        set => SetPauseButtonPressedSprite(value);
    }

    public Sprite? SliderHandledSprite
    {
        set => SetSliderHandleSprite(value);
    }

    public Sprite? SliderBackgroundSprite
    {
        set => SetSliderBackgroundSprite(value);
    }

    public Sprite? SliderFillSprite
    {
        set => SetSliderFillSprite(value);
    }

    public static void SetButtonActive(VideoPlayerButton? button, bool isActive) =>
        button.OrNull()?.SceneObject.SetActive(isActive);

    public static void RegisterButtonAction(VideoPlayerButton? button, Action action) =>
        button.OrNull()?.Released += action;

    /// <summary>
    /// Two delegates made from the same method and instance are equal, so passing the method again
    /// finds the handler that RegisterButtonAction added.
    /// </summary>
    public static void UnregisterButtonAction(VideoPlayerButton? button, Action action) =>
        button.OrNull()?.Released -= action;

    public void Show(float delay)
    {
        if (delay > 0)
        {
            // One timer serves the delayed calls. Its duration is set before each start, so the 0
            // given here is never used: Show(2) waits 2 seconds, a later Show(5) waits 5.
            _showDelayTimer ??= CreateTimer(0, Show);
            _showDelayTimer.Duration = delay;
            _showDelayTimer.Start();
        }
        else
        {
            Show();
        }
    }

    public void Show()
    {
        _areControlsVisible = true;
        SetSkipButtonVisible(IsSkipButtonEnabled);
        SetPauseButtonVisible(IsPauseButtonEnabled);
        SetVideoSliderVisible(IsVideoSliderEnabled);
        if (AutoHideDelay > 0)
        {
            (_hideDelayTimer ??= CreateTimer(AutoHideDelay, Hide)).Start();
        }
    }

    public void Hide()
    {
        _areControlsVisible = false;
        SetSkipButtonVisible(false);
        SetPauseButtonVisible(false);
        SetVideoSliderVisible(false);
    }

    /// <summary>Sets what the pause button shows and what its next press does, without raising an event.</summary>
    internal void SetPaused(bool isPaused)
    {
        _isPaused = isPaused;
        // The button ignores a null sprite, so without play sprites it keeps its pause sprites
        // while the video is paused.
        _pauseButton.OrNull()?.SetIdleSprite(isPaused ? PlayButtonIdleSprite : _pauseButtonIdleSprite);
        _pauseButton.OrNull()?.SetPressedSprite(isPaused ? PlayButtonPressedSprite : _pauseButtonPressedSprite);
    }

    /// <summary>
    /// Keeps visible controls from hiding until ResumeHideDelayTimer. Does nothing before the first
    /// Show with a positive AutoHideDelay, because the timer does not exist until then.
    /// </summary>
    public void PauseHideDelayTimer() => _hideDelayTimer?.Pause();

    public void ResumeHideDelayTimer() => _hideDelayTimer?.Resume();

    public bool ShouldShowControls() => IsSkipButtonEnabled || IsPauseButtonEnabled || IsVideoSliderEnabled;

    /// <summary>
    /// Only raises the event; stopping the video is left to the listener.
    /// </summary>
    public void SkipVideo() => SkipAction?.Invoke();

    /// <summary>
    /// Setting the value also raises the slider's ValueUpdated, so a listener that seeks the video
    /// has to tell this from a drag by the user.
    /// </summary>
    public void SetSliderRatio(float ratio) => VideoSlider?.Value = ratio;

    public void SetFullscreenButtonActive(bool isActive) => SetButtonActive(_fullscreenButton, isActive);

    public void SetSkipButtonVisible(bool isVisible) => _skipButton.OrNull()?.SetEnabled(isVisible);

    public void SetPauseButtonVisible(bool isVisible) => _pauseButton.OrNull()?.SetEnabled(isVisible);

    public void SetVideoSliderVisible(bool isVisible) => VideoSlider?.SetEnabled(isVisible);

    public void SetSkipButtonIdleSprite(Sprite? sprite) => _skipButton.OrNull()?.SetIdleSprite(sprite);

    public void SetSkipButtonPressedSprite(Sprite? sprite) => _skipButton.OrNull()?.SetPressedSprite(sprite);

    public void SetPauseButtonIdleSprite(Sprite? sprite)
    {
        _pauseButtonIdleSprite = sprite;
        _pauseButton.OrNull()?.SetIdleSprite(sprite);
    }

    public void SetPauseButtonPressedSprite(Sprite? sprite)
    {
        _pauseButtonPressedSprite = sprite;
        _pauseButton.OrNull()?.SetPressedSprite(sprite);
    }

    public void SetSliderHandleSprite(Sprite? sprite) => VideoSlider?.SetHandleSprite(sprite);

    public void SetSliderBackgroundSprite(Sprite? sprite) => VideoSlider?.SetBackgroundSprite(sprite);

    public void SetSliderFillSprite(Sprite? sprite) => VideoSlider?.SetFillSprite(sprite);

    protected override void OnActivated()
    {
        base.OnActivated();
        RegisterButtonAction(_fullscreenButton, OnFullscreenButtonReleased);
        RegisterButtonAction(_skipButton, OnSkipButtonReleased);
        RegisterButtonAction(_pauseButton, OnPauseButtonReleased);
        _backButton = FlowManager.IsInstanceNull ? null : FlowManager.Instance.BackButton;
        _backButton?.Pressed += OnSkipButtonReleased;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UnregisterButtonAction(_fullscreenButton, OnFullscreenButtonReleased);
        UnregisterButtonAction(_skipButton, OnSkipButtonReleased);
        UnregisterButtonAction(_pauseButton, OnPauseButtonReleased);
        _backButton?.Pressed -= OnSkipButtonReleased;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _hideDelayTimer?.Dispose();
        _showDelayTimer?.Dispose();
    }

    private static AutoTimer CreateTimer(float seconds, Action onCompleted)
    {
        var timer = new AutoTimer(seconds);
        timer.Completed += _ => onCompleted();
        return timer;
    }

    private void OnFullscreenButtonReleased()
    {
        // With the skip, pause and slider switches all off there is nothing to show, so even the
        // first tap goes to the branch below and skips if IsFullscreenButtonEnabled is set.
        if (!_areControlsVisible && ShouldShowControls())
        {
            // A delayed Show may still be pending; left running, it would show the controls once
            // more later.
            _showDelayTimer?.Stop();
            Show();
        }
        else if (IsFullscreenButtonEnabled)
        {
            SkipVideo();
        }
    }

    /// <summary>
    /// Serves the skip button and the back button alike. The switch is checked at the press,
    /// because the back button is not hidden along with the controls.
    /// </summary>
    private void OnSkipButtonReleased()
    {
        if (IsSkipButtonEnabled)
        {
            SkipVideo();
        }
    }

    private void OnPauseButtonReleased()
    {
        // The state flips first, so the event follows the new state: a press while _isPaused is
        // false raises PauseAction, the next one ResumeAction.
        SetPaused(!_isPaused);
        (_isPaused ? PauseAction : ResumeAction)?.Invoke();
    }
}
