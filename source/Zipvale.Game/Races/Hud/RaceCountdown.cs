using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants.SavingManagerRelated;

namespace Zipvale.Game;

/// <summary>
/// The countdown at the start of a race and at the end of a pause: "three, two, one, go" in large signs, with a voice
/// and the gate's lamps.
/// </summary>
public class RaceCountdown : Component
{
    private const float COUNTDOWN_DURATION = 3.3f;
    private const float NUMBER_SCALE_UP_DURATION = 0.8f;
    private const float NUMBER_FADE_OUT_DURATION = 0.2f;

    /// <summary>
    /// How far "Go" rises, to stay clear of the trains' faces, which by then are in the middle of the screen.
    /// </summary>
    private const float COUNTDOWN_GO_TEXT_Y_ADJUST = 100;

    private const string ReadyLine = "RACESTART_COUNTDOWN_READY";
    private const string InitialBoostHint = "INITIAL_BOOST";

    private static readonly string[] COUNTDOWN_SPRITE_LIST = ["Number_3", "Number_2", "Number_1", "Go"];

    /// <summary>
    /// The voice lines. The one for "Go" is chosen at random and added, once in a run of the program.
    /// </summary>
    private static readonly List<string> COUNTDOWN_VO_LIST =
    [
        "RACESTART_COUNTDOWN_3",
        "RACESTART_COUNTDOWN_2",
        "RACESTART_COUNTDOWN_1",
    ];

    internal TavroSprite _countdownSprite = null!;
    internal AudioClip? _countdownAudio;

    private readonly Timer _countdownTimer = new(COUNTDOWN_DURATION);
    private readonly Timer _countDownDelayTimer = new(0);
    private Action? _onCountdownDone;
    private Sequence? _countdownSequence;
    private Vector3 _initialLocalPosition;

    static RaceCountdown() =>
        Application.WorldEmptied += static () => COUNTDOWN_VO_LIST.RemoveRange(3, COUNTDOWN_VO_LIST.Count - 3);

    /// <summary>How long the line before "three" takes, in seconds: in some languages it is a long one.</summary>
    public static float ReadyLineLength => CustomVOController.GetClipLength(ReadyLine);

    public bool IsRunning => _countdownTimer.IsStarted || _countDownDelayTimer.IsStarted;

    public void Init()
    {
        if (COUNTDOWN_VO_LIST.Count < COUNTDOWN_SPRITE_LIST.Length)
        {
            COUNTDOWN_VO_LIST.Add(VOUtilities.GetRandomVO(["RACESTART_COUNTDOWN_GO", "RACESTART_COUNTDOWN_GO_ALT"]));
        }

        _initialLocalPosition = _countdownSprite.Transform.LocalPosition;
        _countdownTimer.OnDone = OnCountdownTimerDone;
        _countDownDelayTimer.OnDone = OnCountdownDelayDone;
        Reset();
    }

    /// <summary>Abandons a running countdown without calling back.</summary>
    public void Reset()
    {
        _countdownTimer.Reset();
        _countDownDelayTimer.Reset();
        KillSequence();
        ResetSprite();
    }

    public void CleanUp()
    {
        KillSequence();
        _countdownTimer.Stop();
        _countDownDelayTimer.Stop();
        _onCountdownDone = null;
    }

    protected override void Update()
    {
        _countdownTimer.Update();
        _countDownDelayTimer.Update();
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        if (IsRunning && GameUIService.IsRacing)
        {
            Reset();
        }
    }

    protected override void OnDestroyed() => CleanUp();

    /// <summary>Calls back when the race begins or continues, while "Go" is still visible.</summary>
    public void StartCountdown(Action? onCountdownDone, float startDelay)
    {
        Reset();
        _onCountdownDone = onCountdownDone;
        // A countdown that ends a pause runs while paused. The first one is paused with the trains.
        _countdownTimer.IsHandlingPauseManager = !PauseManager.Instance.IsPaused;
        _countDownDelayTimer.IsHandlingPauseManager = !PauseManager.Instance.IsPaused;
        _countDownDelayTimer.Start(startDelay);
        CustomVOController.StopAllVoiceOvers();
        if (startDelay > 0)
        {
            CustomVOController.PlayVoiceOver(ReadyLine, timerDelay: 30);
        }
    }

    private void OnCountdownDelayDone()
    {
        _countdownTimer.Start(COUNTDOWN_DURATION);
        AudioManager.Instance.PlaySFX(_countdownAudio);
        var isSpoken = !TryPlayInitialBoostHint();
        var sign = _countdownSprite.Transform;
        var sequence = _countdownSequence = new Sequence(this);
        for (var i = 0; i < COUNTDOWN_SPRITE_LIST.Length; i++)
        {
            var step = i;
            sequence
                .AppendCallback(() => BeginStep(step, isSpoken))
                .Append(sign.ScaleTo(1, NUMBER_SCALE_UP_DURATION).SetEase(Ease.InOutElastic))
                .Join(_countdownSprite.FadeTo(1, NUMBER_SCALE_UP_DURATION).SetEase(Ease.OutExpo))
                .Join(Turn(180, 360, NUMBER_SCALE_UP_DURATION).SetEase(Ease.InOutExpo));
            if (step < COUNTDOWN_SPRITE_LIST.Length - 1)
            {
                sequence
                    .Append(_countdownSprite.FadeTo(0, NUMBER_FADE_OUT_DURATION).SetEase(Ease.OutExpo))
                    .Join(Turn(360, 180, NUMBER_FADE_OUT_DURATION).SetEase(Ease.InQuint));
            }
            else
            {
                sequence
                    .Join(
                        sign.MoveLocalYTo(sign.LocalPosition.Y + COUNTDOWN_GO_TEXT_Y_ADJUST, NUMBER_SCALE_UP_DURATION)
                    )
                    .Append(_countdownSprite.FadeTo(0, NUMBER_FADE_OUT_DURATION))
                    .Join(Turn(360, 180, NUMBER_FADE_OUT_DURATION))
                    .Join(sign.MoveLocalYTo(0, NUMBER_SCALE_UP_DURATION));
            }
        }
    }

    /// <summary>Explains the rev meter in the first race ever and after a loss, at most once in a run of the program.</summary>
    private static bool TryPlayInitialBoostHint()
    {
        var (saves, audio) = (SaveManager.Instance, ApplicationServices.Instance.AudioService);
        var isNeeded = saves.Load(LAST_SOLO_MISSION_FAILED_KEY, false) || saves.Load(FTUX_INITIAL_BOOST_KEY, true);
        if (!isNeeded || !audio.CanPlayOncePerSessionVO(InitialBoostHint))
        {
            return false;
        }

        CustomVOController.PlayVoiceOverQueuedOnce(InitialBoostHint);
        audio.AddToOncePerGameSessionVOs(InitialBoostHint);
        saves.Save(FTUX_INITIAL_BOOST_KEY, false);
        return true;
    }

    private void BeginStep(int step, bool isSpoken)
    {
        ResetSprite();
        _countdownSprite.CurrentSprite = COUNTDOWN_SPRITE_LIST[step];
        OnCountdownChange();
        if (isSpoken)
        {
            CustomVOController.StopAllVoiceOvers();
            CustomVOController.PlayVoiceOver(COUNTDOWN_VO_LIST[step], timerDelay: 2);
        }
    }

    private static void OnCountdownChange() => RaceUtilities.Instance.OrNull()?.RaceGate?.TriggerNextLights();

    private void OnCountdownTimerDone() => _onCountdownDone?.Invoke();

    private Tween Turn(float from, float to, float seconds) => Tweens.Float(from, to, seconds, SetAngle, this);

    private void SetAngle(float degrees) =>
        _countdownSprite.Transform.LocalRotation = Rotations.FromEuler(0, 0, degrees);

    private void ResetSprite()
    {
        _countdownSprite.Transform.LocalScale = Vector3.Zero;
        _countdownSprite.Transform.LocalPosition = _initialLocalPosition;
        _countdownSprite.Alpha = 0;
        SetAngle(180);
    }

    private void KillSequence()
    {
        _countdownSequence?.Kill();
        _countdownSequence = null;
    }
}
