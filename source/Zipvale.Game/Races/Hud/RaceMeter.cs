/*
 * Turns each train's share of the race into the height of its face, then compares the two heights
 * to decide who leads. Init has to run first; it leaves everything transparent, so SetVisual must
 * follow before the meter can be seen. StartPositionCheck begins a chain of checks: Update drives
 * one timer, and PositionCheck starts it again whenever it ends. A new leader is stored first,
 * then shown by the medals, then announced through OnRaceLeaderChange and, for one player, by
 * voice.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.RaceLane;

namespace Zipvale.Game;

/// <summary>A bar on which the trains' faces climb towards the flag. It decides who leads, and announces every change.</summary>
public class RaceMeter : Component
{
    public enum eCurrentRaceLeaders
    {
        NONE = 0,
        LEFT_TRAIN = 1,
        RIGHT_TRAIN = 2,
    }

    public const string LapNotchPath = "Prefabs/UI/LapNotch";

    private const float CHECK_POSITION_INTERVAL = 0.1f;
    private const float VO_COOLDOWN_DURATION = 10;
    private const float FADE_DURATION = 2;
    private const float FirstCheckDelay = 0.35f;
    private const float IdleCheckInterval = 0.5f;
    private const float CheckDelayAfterChange = 0.6f;
    private const float ComputerFaceScale = 0.8f;

    internal TavroSprite _meterSprite = null!;
    internal TavroSprite _leftFaceSprite = null!;
    internal TavroSprite _rightFaceSprite = null!;
    internal Renderer _leftFaceFrame = null!;
    internal Renderer _rightFaceFrame = null!;
    internal RacePositionText _leftTrainPositionText = null!;
    internal RacePositionText _rightTrainPositionText = null!;
    internal Transform _meterStartAnchor = null!;
    internal Transform _meterEndAnchor = null!;
    internal Transform _singlePlayerLeftAnchor = null!;
    internal Transform _singlePlayerRightAnchor = null!;
    internal Transform _multiPlayerAnchor = null!;

    private readonly List<TavroSprite> _lapNotches = [];
    private readonly Timer _timer = new(0) { IsHandlingPauseManager = true };
    private bool _isSinglePlayer;

    /// <summary>Cached preference: reading the save file is too slow for every check.</summary>
    private bool _isSideSwitched;
    private Tween? _fadeSequence;

    /// <summary>Raised with the side of the lane whose train has taken the lead.</summary>
    public event Action<eTrackSide>? OnRaceLeaderChange;

    /// <summary>
    /// Written only by Reset and PositionCheck, so it can lag behind the faces until the next
    /// check.
    /// </summary>
    public eCurrentRaceLeaders CurrentRaceLeader { get; private set; }

    /// <summary>Whether a child leads; false while the trains are level.</summary>
    public bool IsHumanLeading =>
        CurrentRaceLeader switch
        {
            eCurrentRaceLeaders.LEFT_TRAIN => Race.TrainControllerLeft!.IsHuman,
            eCurrentRaceLeaders.RIGHT_TRAIN => Race.TrainControllerRight!.IsHuman,
            _ => false,
        };

    private static GameStatusService GameStatus => ApplicationServices.Instance.GameStatusService;

    private static RaceController Race => GameSceneServices.Instance!.RaceController;

    /// <summary>
    /// MoveToAnchor has to come before the test for one player, because it fills _isSinglePlayer.
    /// Reset comes last so that its alpha of zero reaches the new lap notches too.
    /// </summary>
    public void Init()
    {
        // The first train takes the left lane unless the tracks are switched. In a race for one
        // player the second train is the computer's, which is why the same switch picks the face
        // to shrink below.
        var (left, right) = GameStatus.TrainsOnTracksSwitched
            ? (GameStatus.TrainData2, GameStatus.TrainData1)
            : (GameStatus.TrainData1, GameStatus.TrainData2);
        ShowFace(_leftFaceSprite, _leftFaceFrame, left);
        ShowFace(_rightFaceSprite, _rightFaceFrame, right);
        MoveToAnchor();
        if (_isSinglePlayer)
        {
            var computer = (GameStatus.TrainsOnTracksSwitched ? _leftFaceSprite : _rightFaceSprite).Transform;
            computer.LocalScale *= ComputerFaceScale;
            computer.LocalPosition += Vector3.UnitZ;
        }

        _timer.OnDone = PositionCheck;
        AddLapNotches(GameStatus.LapCount);
        Reset();
    }

    /// <summary>
    /// Puts both faces at the start and forgets the leader, so the first train to get ahead counts
    /// as a change and is announced. The timer is not touched: a running chain of checks goes on.
    /// </summary>
    public void Reset()
    {
        UpdateTrainPosition(eTrackSide.LEFT, 0);
        UpdateTrainPosition(eTrackSide.RIGHT, 0);
        SetVisual(snap: true, 0);
        CurrentRaceLeader = eCurrentRaceLeaders.NONE;
        _leftTrainPositionText.Reset();
        _rightTrainPositionText.Reset();
    }

    public void Cleanup()
    {
        // Without its callback the timer no longer leads to PositionCheck, which ends the chain of
        // checks. Init has to set it again before StartPositionCheck can have an effect.
        _timer.OnDone = null;
        _lapNotches.Clear();
        DestroyTweens();
    }

    protected override void Update() => _timer.Update();

    protected override void OnDestroyed()
    {
        OnRaceLeaderChange = null;
        DestroyTweens();
    }

    /// <param name="ratio">The share of the whole race. NaN is treated as the start.</param>
    public void UpdateTrainPosition(eTrackSide trainTrack, float ratio)
    {
        if (trainTrack != eTrackSide.NONE)
        {
            var icon = (trainTrack == eTrackSide.LEFT ? _leftFaceSprite : _rightFaceSprite).Transform;
            // Negative values become 0 as well, and 1.2 is cut to 1, so two trains beyond the end
            // count as level.
            icon.LocalPosition = icon.LocalPosition with { Y = HeightAt(ratio > 0 ? MathF.Min(ratio, 1) : 0) };
        }
    }

    public void SetVisual(bool snap, float fadeValue)
    {
        // An older fade would otherwise go on writing its own alpha over the new one.
        DestroyTweens();
        if (snap)
        {
            SetAlpha(fadeValue);
        }
        else
        {
            // In unscaled time: the slow motion at the finish would otherwise keep the meter over the winner's face.
            _fadeSequence = Tweens.Float(_meterSprite.Alpha, fadeValue, FADE_DURATION, SetAlpha, this).SetUnscaled();
        }
    }

    public void StartPositionCheck() => StartTimer(FirstCheckDelay);

    /// <summary>Called after the controls have changed sides.</summary>
    public void RefreshPosition()
    {
        MoveToAnchor();
        // Both medals are hidden because SetLocalizedPositionTextSprite only shows what it needs
        // and does not hide the other side. The check that follows brings the right one back at
        // once.
        HidePositionTexts();
        PositionCheck();
    }

    /// <summary>
    /// Every path ends by starting the timer again: after 0.5 seconds outside the race, 0.1 while
    /// there is no new leader, and 0.6 after a change. A new path that left this out would end the
    /// checks.
    /// </summary>
    public void PositionCheck()
    {
        if (!GameUIService.IsRacing)
        {
            HidePositionTexts();
            StartTimer(IdleCheckInterval);
            return;
        }

        var lead = _leftFaceSprite.Transform.LocalPosition.Y - _rightFaceSprite.Transform.LocalPosition.Y;
        var before = CurrentRaceLeader;
        CurrentRaceLeader =
            lead > 0 ? eCurrentRaceLeaders.LEFT_TRAIN
            : lead < 0 ? eCurrentRaceLeaders.RIGHT_TRAIN
            : eCurrentRaceLeaders.NONE;
        var isLeftFirst = lead > 0;
        SetLocalizedPositionTextSprite(isLeftFirst);
        // Falling level stores NONE without an event. If the left train leads, is caught and pulls
        // ahead again, the states are LEFT, NONE, LEFT, and the left side is announced twice.
        if (CurrentRaceLeader == before || CurrentRaceLeader == eCurrentRaceLeaders.NONE)
        {
            StartTimer(CHECK_POSITION_INTERVAL);
            return;
        }

        PlayPositionCheckTweens(isLeftFirst);
        // CurrentRaceLeader is already up to date here, so a listener may read it or
        // IsHumanLeading.
        OnRaceLeaderChange?.Invoke(isLeftFirst ? eTrackSide.LEFT : eTrackSide.RIGHT);
        PlayLeadChangeVO();
        StartTimer(CheckDelayAfterChange);
    }

    /// <summary>
    /// Returns whether each side's medal shows the first place. For one player, both show the child's place, whichever
    /// lane it drives on, and only one is visible.
    /// </summary>
    private (bool Left, bool Right) FirstPlaces(bool isLeftFirst)
    {
        // Matters for one player only: true when the child's train leads, on either lane. With the
        // child on the right and the left train ahead, true == false gives false, and both medals
        // get second place.
        var isHumanFirst = isLeftFirst == Race.TrainControllerLeft!.IsHuman;
        return _isSinglePlayer ? (isHumanFirst, isHumanFirst) : (isLeftFirst, !isLeftFirst);
    }

    private void SetLocalizedPositionTextSprite(bool isLeftFirst)
    {
        var (left, right) = FirstPlaces(isLeftFirst);
        // For one player the visible medal follows the preference: left by default, right when the
        // sides are switched. For two players both conditions hold.
        if (!_isSinglePlayer || !_isSideSwitched)
        {
            _leftTrainPositionText.Show(left);
        }

        if (!_isSinglePlayer || _isSideSwitched)
        {
            _rightTrainPositionText.Show(right);
        }
    }

    private void PlayPositionCheckTweens(bool leftLead)
    {
        var (left, right) = FirstPlaces(leftLead);
        _leftTrainPositionText.Pulse(left);
        _rightTrainPositionText.Pulse(right);
    }

    private void PlayLeadChangeVO()
    {
        if (_isSinglePlayer)
        {
            CustomVOController.PlayVoiceOver(
                IsHumanLeading
                    ? VOUtilities.GetRandomVO(["RACING_YOU_LEAD", "RACING_YOU_LEAD_B"])
                    : "RACING_RIVAL_LEAD",
                timerDelay: VO_COOLDOWN_DURATION
            );
        }
    }

    private static void ShowFace(TavroSprite face, Renderer frame, ZVLTrainDataItem? train)
    {
        // Without train data the face and its frame stay as they are; without a color ramp only
        // the frame does.
        if (train is null)
        {
            return;
        }

        face.SwitchSprite(GameConstants.RACE_TRACKER_ICON_PREFIX + train.Name);
        if (Resources.Load<Texture2D>(GameConstants.CHARACTER_COLOR_RAMP_COMMON_PATH + train.Name).OrNull() is { } ramp)
        {
            frame.SharedMaterial!.SetTexture(GameConstants.ShaderRelated.COLOR_RAMP_TEXTURE_PROPERTY, ramp);
        }
    }

    /// <summary>
    /// Reads the mode and the preference afresh; the other methods use these copies until the next
    /// call. A changed preference therefore takes effect only through RefreshPosition or Init.
    /// </summary>
    private void MoveToAnchor()
    {
        _isSinglePlayer = GameStatus.IsSinglePlayer;
        _isSideSwitched = ZVLUserPreferences.SwitchPlayerSideEnabled;
        if (_isSinglePlayer)
        {
            _meterSprite.Transform.Position = (
                _isSideSwitched ? _singlePlayerRightAnchor : _singlePlayerLeftAnchor
            ).Position;
            return;
        }

        _meterSprite.Transform.Position = _multiPlayerAnchor.Position;
        _leftTrainPositionText.MoveToMultiPlayerAnchor();
        _rightTrainPositionText.MoveToMultiPlayerAnchor();
    }

    private void AddLapNotches(int laps)
    {
        // Notches mark only the borders between laps: three laps give two, at 1/3 and 2/3 of the
        // way, and one lap gives none. The cast avoids an integer division, which would yield 0
        // each time.
        for (var lap = 1; lap < laps; lap++)
        {
            var notch = SceneObject.Copy(Resources.Require<TavroSprite>(LapNotchPath), _meterSprite.Transform);
            notch.Transform.LocalPosition = new Vector3(0, HeightAt((float)lap / laps), -0.1f);
            _lapNotches.Add(notch);
        }
    }

    private float HeightAt(float ratio) =>
        Interpolation.Lerp(_meterStartAnchor.LocalPosition.Y, _meterEndAnchor.LocalPosition.Y, ratio);

    private void SetAlpha(float alpha)
    {
        _meterSprite.Alpha = _leftFaceSprite.Alpha = _rightFaceSprite.Alpha = alpha;
        _leftFaceFrame.SharedMaterial!.SetAlpha(alpha);
        _rightFaceFrame.SharedMaterial!.SetAlpha(alpha);
        _leftTrainPositionText.SetAlpha(alpha);
        _rightTrainPositionText.SetAlpha(alpha);
        foreach (var notch in _lapNotches)
        {
            notch.Alpha = alpha;
        }
    }

    private void HidePositionTexts()
    {
        _leftTrainPositionText.Hide();
        _rightTrainPositionText.Hide();
    }

    private void StartTimer(float duration) => _timer.Start(duration);

    private void DestroyTweens() => _fadeSequence?.Kill();
}
