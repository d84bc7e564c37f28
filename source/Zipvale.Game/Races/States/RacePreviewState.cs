/*
 * Runs the track presentation as a chain of callbacks and sets IsDone at its end. OnBegin either
 * starts the fly-by or goes straight to OnSegmentsDone. In a fly-by, each segment's OnCompleted
 * leads to OnSegmentDone, which plays the next segment or, after the last one or a skip, calls
 * OnSegmentsDone. From there both ways are the same: the cameras move to the start line at the end
 * of the frame, the start UI is shown, and OnStartRaceUIShown finishes the state. The callbacks
 * share _currentSegmentIndex and _isSkipButtonFired.
 */
using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The fly-by that presents a track, shot by shot, and then the view of the start line. After the first time players
/// may skip it; a restart leaves it out.
/// </summary>
public class RacePreviewState : RaceBaseState
{
    private List<RacePreviewCameraSegment> _racePreviewCameraSegments = [];
    private int _currentSegmentIndex;
    private bool _isSkipButtonFired;
    private eTrackTypes _track;
    private string _exitReason = "play_full_cutscene";
    private float _beginTime;

    private bool HasFlyBy => _racePreviewCameraSegments.Count > 0 && !Race.IsRaceRestarted;

    /// <summary>
    /// Null for a track without an entry; then the skip button is not offered and nothing is saved
    /// as seen.
    /// </summary>
    private string? SeenKey => GameConstants.TRACK_IDS_TO_PREVIEW_SEEN_SAVE_KEY.GetValueOrDefault(_track);

    public override void OnBegin()
    {
        base.OnBegin();
        (_beginTime, _track) = (Time.Now, Status.TrackType);
        _racePreviewCameraSegments = Track.RacePreviewCameraSegments;
        if (HasFlyBy)
        {
            BeginFlyBy();
        }
        else
        {
            OnSegmentsDone();
        }

        AtEndOfFrame(Uncover);
        FirstPlaySteps.Log(eTelemetryFtuxSteps.RACE_INTRO);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _racePreviewCameraSegments.ForEach(static segment => segment.OrNull()?.CleanUp());
    }

    private void BeginFlyBy()
    {
        StartPresentation();
        _racePreviewCameraSegments.ForEach(static segment => segment.Init());
        _currentSegmentIndex = 0;
        PlayNextSegment();
        Cameras.AddAudioListenerUnderPreviewCamera();
        Services.GameSceneAudioService.OnlyPlay2DSfx = false;
    }

    private void StartPresentation()
    {
        CustomVOController.PlayVoiceOverQueuedOnce("RACESTART_TRACK_PRESENTATION");
        if (VOUtilities.TRACK_TYPE_TO_PRESENTATION_VO.TryGetValue(_track, out var line))
        {
            CustomVOController.PlayVoiceOverQueuedOnce(line);
        }

        if (GameConstants.INTRO_SFX_FOR_TRACK.TryGetValue(_track, out var sound))
        {
            AudioManager.Instance.PlaySFX(sound);
        }

        if (GameConstants.INTRO_MUSIC_FOR_TRACK.TryGetValue(_track, out var music))
        {
            AudioManager.Instance.SetMusicAsLooping(false);
            AudioManager.Instance.PlayMusic(music);
            if (_track == eTrackTypes.ROARING_FALLS)
            {
                Audio.SetLowPassFilterFrequency(GameConstants.RF_FLY_BY_LOW_PASS_FILTER_FREQUENCY);
            }
        }

        GameConstants.AMBIENT_LOOPING_SFX_FOR_TRACK.GetValueOrDefault(_track)?.PlayLoopingSFX(stopExisting: true);
    }

    private void Uncover()
    {
        // The callback is set before Hide, so that the button is considered only once the screen
        // has cleared; TryShowSkipButton removes it again, so a later use of the white screen does
        // not call it.
        Hud.WhiteScreenController.OnCompleteCallback = (_, _) => TryShowSkipButton();
        Hud.WhiteScreenController.Hide(RacePreviewCameraSegment.FlashDuration, Ease.Linear, true);
    }

    private void TryShowSkipButton()
    {
        Hud.WhiteScreenController.OnCompleteCallback = null;
        // The button is not brought up during the last segment: with three segments it may appear
        // at index 0 or 1, but not at 2.
        if (
            HasFlyBy
            && _currentSegmentIndex < _racePreviewCameraSegments.Count - 1
            && SeenKey is { } key
            && SaveManager.Instance.Load(key, false)
        )
        {
            Hud.SetRacePreviewSkipButtonPanel(true);
            Hud.SkipButton.ButtonFiredResponse += OnSkipButtonFired;
        }
    }

    private void PlayNextSegment()
    {
        var segment = _racePreviewCameraSegments[_currentSegmentIndex];
        segment.OnCompleted += OnSegmentDone;
        segment.Play();
    }

    private void OnSegmentDone()
    {
        // The finished segment is unsubscribed under the old index, then the index moves on. With
        // three segments, the third ends with index 3, which equals the count, and the fly-by is
        // over.
        _racePreviewCameraSegments[_currentSegmentIndex++].OnCompleted -= OnSegmentDone;
        if (_currentSegmentIndex == _racePreviewCameraSegments.Count || _isSkipButtonFired)
        {
            OnSegmentsDone();
        }
        else
        {
            PlayNextSegment();
        }
    }

    /// <summary>
    /// The flag is set before Skip is called, so that when the segment raises OnCompleted,
    /// OnSegmentDone ends the fly-by rather than playing the next segment. Stopping the ambient
    /// loop is left to OnSegmentsDone.
    /// </summary>
    private void OnSkipButtonFired()
    {
        (_isSkipButtonFired, _exitReason) = (true, "skip");
        WithdrawSkipButton();
        _racePreviewCameraSegments[_currentSegmentIndex].Skip();
        if (GameConstants.INTRO_SFX_FOR_TRACK.TryGetValue(_track, out var sound))
        {
            CustomAudioManager.Instance.StopSFX(sound);
        }

        if (GameConstants.INTRO_MUSIC_FOR_TRACK.ContainsKey(_track))
        {
            Audio.StopMusic(fadeOut: false);
        }
    }

    private void WithdrawSkipButton()
    {
        Hud.SetRacePreviewSkipButtonPanel(false);
        Hud.SkipButton.ButtonFiredResponse -= OnSkipButtonFired;
    }

    private void OnSegmentsDone()
    {
        GameConstants.AMBIENT_LOOPING_SFX_FOR_TRACK.GetValueOrDefault(_track)?.StopLoopingSFX();
        // Undoes the filter set in StartPresentation, which would otherwise stay on after the
        // fly-by.
        if (_track == eTrackTypes.ROARING_FALLS)
        {
            Audio.SetLowPassFilterFrequency(GameConstants.DEFAULT_LOW_PASS_FILTER_FREQUENCY);
        }

        // Also reached when no button was shown; removing a handler that was not added does
        // nothing.
        WithdrawSkipButton();
        if (SeenKey is { } key)
        {
            SaveManager.Instance.Save(key, true);
        }

        // The cast cuts off the fraction of the elapsed time, so 12.9 is reported as "12".
        Telemetry.Skip_cutscene(_exitReason, ((int)(Time.Now - _beginTime)).ToString(), _track.ToString());
        AtEndOfFrame(() =>
        {
            MoveCamerasToStartLine();
            Hud.ShowStartRaceUI(OnStartRaceUIShown);
        });
    }

    private static void MoveCamerasToStartLine()
    {
        var division = Cameras.ScreenDivisionController;
        if (Status.IsTwoPlayers)
        {
            var views = ApplicationServices.Instance.VideoRecordingMode
                ? OnlyViewOf(Left)
                : ScreenDivisionController.eScreenDivisionType.BOTH_CAMERA;
            division.SetScreenDivisionType(views, 0, false);
            PlayOnBothCameras("START_LINE_MULTI");
            Audio.ResetAudioListenerParent();
        }
        else
        {
            // With one player, the human may be on either side; if Left is not human, the child is
            // taken to be Right.
            var child = Left.IsHuman ? Left : Right;
            division.SetScreenDivisionType(OnlyViewOf(child), 0, false);
            Cameras.PlayAnimatorState(child.Vehicle!, Animator.HashOf("START_LINE"));
            Cameras.AddAudioListenerUnderCamera(child.Vehicle!);
        }

        Services.GameSceneAudioService.OnlyPlay2DSfx = Status.IsTwoPlayers;
    }

    private void OnStartRaceUIShown()
    {
        _racePreviewCameraSegments.ForEach(static segment => segment.Reset());
        // If the flag stayed true, a second run of this object would end its fly-by after the
        // first segment.
        _isSkipButtonFired = false;
        IsDone = true;
    }

    /// <summary>Runs a step at the end of the frame, or after the pause if the game is paused.</summary>
    private void AtEndOfFrame(Action step)
    {
        _ = new StoppableRoutine(this, Steps());

        IEnumerator Steps()
        {
            yield return WaitForEndOfFrame.Instance;
            step();
        }
    }
}
