/*
 * Runs the screen of a playing video. OnViewLoaded takes the callbacks and the resource from the
 * flow parameters, then Play sets up the controls and has the player prepare; playback starts only
 * from OnPrepareCompleted. OnActivated attaches the handlers for the controls and the player, and
 * OnDeactivated must detach the same ones. Completion, skipping and errors all lead to Close. A
 * count shared by all open screens decides when the device's stay-awake setting is saved and put
 * back.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The screen that plays a video, opened by <see cref="TavroVideoPlayer.TriggerVideoView"/>. It closes itself when the video
/// ends, is skipped or cannot be played.
/// </summary>
public class VideoPlayerView : View
{
    internal TavroVideoPlayer? Player;
    internal VideoResource? Resource;
    internal VideoPlayerControls? Controls;
    internal Camera? _camera;
    internal bool _playOnViewLoaded = true;

    /// <summary>The next video's screen can open before the last one has closed.</summary>
    private static int s_openCount;

    /// <summary>Whether the screen stayed awake before the first of them opened.</summary>
    private static bool s_stayedAwake;

    /// <summary>
    /// True from the start of a drag to its end. Meanwhile Update leaves the slider alone, or it
    /// would pull the handle back to the player's position each frame.
    /// </summary>
    private bool _isDraggingSlider;
    private float _playbackRatio;
    private bool _wasPausedOnDragStart;

    /// <summary>
    /// Starts the count afresh when the world is emptied, so that the next screen to open counts as
    /// the first and saves the stay-awake setting anew.
    /// </summary>
    static VideoPlayerView() => Application.WorldEmptied += static () => (s_openCount, s_stayedAwake) = (0, false);

    public static class FlowParameterKeys
    {
        public const string Callbacks = "CALLBACKS";
        public const string Resource = "RESOURCE";
    }

    /// <summary>Sets up the controls. They skip a video only once it has been seen to its end often enough.</summary>
    public static void ConfigureControls(VideoPlayerControls? controls, VideoResource? resource)
    {
        if (controls == null || resource == null)
        {
            return;
        }

        // IsSkippable looks up the stored view count in Preferences, so it is read once for both
        // buttons.
        var (mask, isSkippable) = (resource.UIControlsMask, resource.IsSkippable);
        controls.AutoHideDelay = resource.UIControlsHideDelay;
        // These two buttons need enough views as well as their flag: with ViewsBeforeSkipEnabled
        // at 1 and a ViewCount of 0, both stay off whatever the mask says. Pause and slider depend
        // on the mask alone.
        controls.IsFullscreenButtonEnabled = isSkippable && IsFlagSet(mask, VideoResourceControlFlags.FullscreenButton);
        controls.IsSkipButtonEnabled = isSkippable && IsFlagSet(mask, VideoResourceControlFlags.SkipButton);
        controls.IsPauseButtonEnabled = IsFlagSet(mask, VideoResourceControlFlags.PauseButton);
        controls.IsVideoSliderEnabled = IsFlagSet(mask, VideoResourceControlFlags.Slider);

        controls.SkipButtonIdleSprite = resource.SkipButtonSprite;
        controls.SkipButtonPressedSprite = resource.SkipButtonSpriteOnPress;
        controls.PauseButtonIdleSprite = resource.PauseButtonSprite;
        controls.PauseButtonPressedSprite = resource.PauseButtonSpriteOnPress;
        controls.PlayButtonIdleSprite = resource.PlayButtonSprite;
        controls.PlayButtonPressedSprite = resource.PlayButtonSpriteOnPress;
        controls.SliderHandledSprite = resource.SliderHandleSprite;
        controls.SliderBackgroundSprite = resource.SliderBackgroundSprite;
        controls.SliderFillSprite = resource.SliderFillSprite;
        // The previous video may have been paused.
        controls.SetPaused(false);
        if (resource.IsUIVisibleOnPlaybackStart)
        {
            controls.Show(resource.UIControlsShowDelay);
        }
    }

    /// <summary>
    /// Prefers the given camera, then the GUI camera. The result is null when there is neither, so
    /// callers must check it.
    /// </summary>
    public static Camera? GetCamera(Camera? camera) =>
        camera.OrNull() ?? (CameraManager.IsInstanceNull ? null : CameraManager.Instance.GUICamera);

    /// <summary>
    /// Compares with the flag rather than with zero, so a combined flag needs all its bits: mask 3
    /// and flag 6 share only 2, which gives false.
    /// </summary>
    public static bool IsFlagSet(VideoResourceControlFlags mask, VideoResourceControlFlags flag) =>
        (mask & flag) == flag;

    public static void DisableScreenTimeout(bool isDisabled) => Screen.StaysAwake = isDisabled;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // Must come before Play below, so that the callbacks don't miss events raised while the
        // video is being prepared.
        if (GetParameter(FlowParameterKeys.Callbacks) is VideoPlayerCallbacks callbacks && Player != null)
        {
            callbacks.AddTo(Player);
        }

        // Without this key the resource set earlier is kept, but a value of another type replaces
        // it with null.
        if (parameters is not null && parameters.TryGetValue(FlowParameterKeys.Resource, out var resource))
        {
            Resource = resource as VideoResource;
        }

        if (_playOnViewLoaded)
        {
            Play(Resource);
        }
    }

    public void Play(VideoResource? resource)
    {
        // A null resource skips only this setup; the player is still asked to prepare it.
        if (resource != null)
        {
            ConfigureControls(Controls, resource);
            GetCamera(_camera).OrNull()?.BackgroundColor = resource.BackgroundColor;
        }

        if (Player != null)
        {
            // Removing a handler that isn't attached does nothing, so this keeps it attached once
            // even if Play is called again before the last preparation ends. It is added before
            // Prepare so that an early completion isn't missed.
            Player.PrepareCompleted -= OnPrepareCompleted;
            Player.PrepareCompleted += OnPrepareCompleted;
            Player.Prepare(resource);
        }
    }

    public virtual void Close()
    {
        if (!FlowManager.IsInstanceNull && FlowManager.Instance.CurrentView != null)
        {
            CloseView(null);
        }
    }

    /// <summary>
    /// Skips the video. Does nothing once the screen is closed, although it stays visible until the next screen has
    /// loaded.
    /// </summary>
    public void Skip()
    {
        if (State != ViewStateId.Closed)
        {
            Player.OrNull()?.Skip();
        }
    }

    public void Pause() => Player.OrNull()?.Pause();

    public void Resume() => Player.OrNull()?.Resume();

    protected override void OnActivated()
    {
        base.OnActivated();
        if (Controls.OrNull() is { } controls)
        {
            controls.SkipAction += Skip;
            controls.PauseAction += Pause;
            controls.ResumeAction += Resume;
            controls.VideoSlider?.DragEnded += OnSliderDragEnded;
            controls.VideoSlider?.DragStarted += OnSliderDragStarted;
            controls.VideoSlider?.ValueUpdated += OnSliderValueUpdated;
        }

        if (Player.OrNull() is { } player)
        {
            player.PlaybackCompleted += OnPlaybackCompleted;
            player.PlaybackSkipped += OnPlaybackSkipped;
            player.PlaybackStarted += OnPlaybackStarted;
            player.ErrorReceived += OnErrorReceived;
        }

        // Only the first screen saves the setting, because a second one would read the true that
        // the first has set. Suppose it was false: A opens (count 1, saves false), B opens (2), A
        // closes (1, still awake), B closes (0, false is restored).
        if (s_openCount++ == 0)
        {
            s_stayedAwake = Screen.StaysAwake;
        }

        DisableScreenTimeout(true);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (Controls.OrNull() is { } controls)
        {
            controls.SkipAction -= Skip;
            controls.PauseAction -= Pause;
            controls.ResumeAction -= Resume;
            controls.VideoSlider?.DragEnded -= OnSliderDragEnded;
            controls.VideoSlider?.DragStarted -= OnSliderDragStarted;
            controls.VideoSlider?.ValueUpdated -= OnSliderValueUpdated;
        }

        if (Player.OrNull() is { } player)
        {
            player.PlaybackCompleted -= OnPlaybackCompleted;
            player.PlaybackSkipped -= OnPlaybackSkipped;
            player.PlaybackStarted -= OnPlaybackStarted;
            player.ErrorReceived -= OnErrorReceived;
            // Still attached if the screen closes during preparation; left there, it would start
            // the video after the screen has gone.
            player.PrepareCompleted -= OnPrepareCompleted;
        }

        if (--s_openCount == 0)
        {
            DisableScreenTimeout(s_stayedAwake);
        }
    }

    protected override void Update()
    {
        base.Update();
        if (Controls != null && Player != null && !_isDraggingSlider)
        {
            Controls.SliderRatio = Player.NormalizedTime;
        }
    }

    private void OnPrepareCompleted(VideoResource? resource)
    {
        // Works once per call of Play, so a later preparation started elsewhere doesn't start
        // playback from here.
        Player!.PrepareCompleted -= OnPrepareCompleted;
        Player.Play(resource);
    }

    private void OnPlaybackStarted(VideoResource? resource) =>
        VideoPlayerViewTelemetry.OnPlaybackStarted(resource.OrNull()?.Name);

    private void OnPlaybackCompleted(VideoResource? resource)
    {
        VideoPlayerViewTelemetry.OnPlaybackCompleted(resource.OrNull()?.Name);
        Close();
    }

    private void OnPlaybackSkipped(VideoResource? resource)
    {
        VideoPlayerViewTelemetry.OnPlaybackSkipped(resource.OrNull()?.Name);
        Close();
    }

    /// <summary>
    /// Closes the screen without reporting any telemetry.
    /// </summary>
    private void OnErrorReceived(VideoResource? resource, VideoPlayerErrorType error) => Close();

    private void OnSliderDragStarted()
    {
        _isDraggingSlider = true;
        Controls!.PauseHideDelayTimer();
        if (Player != null)
        {
            // The fallback for a drag that ends without a new value: it then seeks to where the
            // video already was.
            _playbackRatio = Player.NormalizedTime;
            // Must be read before Pause, or the video would seem to have been paused already and
            // would not resume after the drag.
            _wasPausedOnDragStart = Player.IsPaused;
            Player.Pause();
        }
    }

    private void OnSliderValueUpdated(float ratio)
    {
        // Values that arrive outside a drag are ignored, so they can't change the position to seek
        // to.
        if (_isDraggingSlider)
        {
            _playbackRatio = ratio;
        }
    }

    private void OnSliderDragEnded()
    {
        _isDraggingSlider = false;
        Controls!.ResumeHideDelayTimer();
        if (Player != null)
        {
            // Seeks once, on release, not during the drag. Dragged from 0.2 to 0.6, a playing
            // video goes on from 0.6, while one that was paused stays paused there.
            Player.NormalizedTime = _playbackRatio;
            if (!_wasPausedOnDragStart)
            {
                Player.Resume();
            }
        }
    }
}
