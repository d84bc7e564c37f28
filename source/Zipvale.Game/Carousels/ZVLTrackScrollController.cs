/*
 * Runs the track carousel: it fills the rows from the track collection, moves by arrow or by track
 * name, and reports which track rests at the centre. Initialize must come first, as it loads the
 * tracks and connects arrows, hint and timer. After that, each selection the base class follows
 * arrives in OnNotify, which updates Track, lights the row, raises OnButtonSwitch and restarts the
 * hint. The name is spoken later, when the timer that Update advances runs out.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The carousel of track cards, paged by swipes or arrows. It speaks the name of the selected track.</summary>
public sealed class ZVLTrackScrollController : ZVLBaseScrollController
{
    public const float HINT_WAIT = 15;
    public const float VO_WAIT_DURATION = 0.6f;
    public const float INITIAL_SCROLL_VELOCITY = 1200;

    private const float NameCoolDown = 2;

    internal UIButton? _leftArrowButton;
    internal UIButton? _rightArrowButton;
    internal ZVLMenuCheckmarkHint? _checkmarkHint;

    private readonly Timer _voTimer = new(VO_WAIT_DURATION) { IsHandlingPauseManager = true };
    /// <summary>
    /// Set by the callback of the opening voice-over. Until then PlayTrackNameVO stays silent, so
    /// that it does not cut the opening line off.
    /// </summary>
    private bool _accessVOFinished;
    private Action? _onButtonSwitch;

    /// <summary>Raised when another track is at the centre.</summary>
    public event Action? OnButtonSwitch
    {
        // Removing the handler before adding it means that one subscribed twice still runs once
        // per change.
        add => _onButtonSwitch = _onButtonSwitch - value + value;
        remove => _onButtonSwitch -= value;
    }

    /// <summary>The track at the centre; null before the carousel has first moved.</summary>
    public ZVLTrackDataItem? Track { get; private set; }

    public ZVLTrackCollectionData TrackCollectionData { get; private set; } = null!;

    public void Initialize()
    {
        TrackCollectionData = ApplicationServices.Instance.GameStatusService.TrackCollection;
        CustomVOController.StopAllVoiceOvers();
        CustomVOController.PlayVoiceOver(
            "TRACK_SELECT_MULTI_ACCESSED",
            _ => _accessVOFinished = true,
            CustomVOController.DEFAULT_VO_WAIT_TIME
        );
        Initialize(this, TrackCollectionData.Tracks, showFaceUp: true);

        _leftArrowButton.OrNull()?.ButtonFiredResponse += _scrollItemController.ScrollToPrevious;
        _rightArrowButton.OrNull()?.ButtonFiredResponse += _scrollItemController.ScrollToNext;
        _checkmarkHint.OrNull()?.Init(HINT_WAIT, isPlayerOne: true);
        _voTimer.OnDone = PlayTrackNameVO;
    }

    protected override void Update()
    {
        base.Update();
        _voTimer.Update();
    }

    /// <summary>Stops the hint when a track is chosen: it must not play on the versus screen.</summary>
    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        StopHint(_checkmarkHint);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _onButtonSwitch = null;
    }

    /// <summary>Jumps to a row near the track's, and glides from there.</summary>
    public void ScrollTo(string trackName)
    {
        // Starts below the target if there is room, else above it, else on it. With 10 rows and a
        // glide of 3, target 2 starts from row 5 and target 8 also from row 5; with 4 rows, target
        // 2 is snapped to directly.
        var index = _scrollItemController.GetItemIndexByItemId(trackName);
        _scrollItemController.SnapToItem(
            index + GlideRows < RowCount ? index + GlideRows
            : index >= GlideRows ? index - GlideRows
            : index
        );
        GlideTo(index, INITIAL_SCROLL_VELOCITY);
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (!FollowSelection(subject))
        {
            return;
        }

        AudioManager.Instance.PlaySFX("ZVL2_Purchase_CardWhoosh");
        _voTimer.Start();
        // The row's first slot stands for the whole row. Track is set before the event is raised,
        // so handlers already read the new one.
        Track = GetRow(CurrentScrollItemIndex).FirstAnchor.DataItem as ZVLTrackDataItem;
        if (Track is null)
        {
            return;
        }

        LightUpUnlessPassing();
        _onButtonSwitch?.Invoke();
        RestartHint(_checkmarkHint);
    }

    private void PlayTrackNameVO()
    {
        // Track is read when the timer ends, not when it was started, so the name spoken is that
        // of the latest selection.
        if (_accessVOFinished && Track is not null)
        {
            CustomVOController.StopAllVoiceOvers();
            CustomVOController.PlayVoiceOver(
                VOUtilities.TRACK_TYPE_TO_TRACK_NAME_VO[Track.TrackTypeID],
                timerDelay: NameCoolDown
            );
        }
    }
}
