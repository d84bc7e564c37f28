using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Three, two, one, go: in large signs, with a voice.</summary>
public class RaceCountdown : Component
{
    private const float COUNTDOWN_DURATION = 3.3f;
    private const float NUMBER_SCALE_UP_DURATION = 0.8f;
    private const float NUMBER_FADE_OUT_DURATION = 0.2f;
    private const float COUNTDOWN_GO_TEXT_Y_ADJUST = 200;

    private static readonly string[] COUNTDOWN_SPRITE_LIST = ["Number_3", "Number_2", "Number_1", "Go"];
    private static readonly string[] COUNTDOWN_VO_LIST =
    [
        "RACESTART_COUNTDOWN_3",
        "RACESTART_COUNTDOWN_2",
        "RACESTART_COUNTDOWN_1",
        "RACESTART_COUNTDOWN_GO",
    ];

    internal TavroSprite _countdownSprite = null!;

    private Vector3 _initialLocalPosition;

    /// <summary>Told at each step, from 0 to 3.</summary>
    public event Action<int>? Stepped;

    /// <summary>Calls back when the race begins, while "Go" still shows.</summary>
    public void StartCountdown(Action onCountdownDone, float startDelay)
    {
        CustomVOController.PlayVoiceOver("RACESTART_COUNTDOWN_READY", timerDelay: 30);
        for (var step = 0; step < COUNTDOWN_SPRITE_LIST.Length; step++)
        {
            var current = step;
            Tweens.Delay(startDelay + step, () => Show(current), this);
        }

        Tweens.Delay(startDelay + COUNTDOWN_DURATION, onCountdownDone, this);
    }

    protected override void OnCreate()
    {
        _initialLocalPosition = _countdownSprite.Transform.LocalPosition;
        _countdownSprite.Alpha = 0;
    }

    private void Show(int step)
    {
        if (step == 0)
        {
            AudioManager.Instance.PlaySFX("Countdown");
        }

        Stepped?.Invoke(step);
        CustomVOController.PlayVoiceOver(COUNTDOWN_VO_LIST[step]);
        var sign = _countdownSprite.Transform;
        _countdownSprite.SwitchSprite(COUNTDOWN_SPRITE_LIST[step]);
        sign.LocalPosition = _initialLocalPosition;
        sign.LocalScale = Vector3.Zero;
        sign.LocalRotation = Rotations.About(Vector3.UnitZ, 180);
        sign.ScaleTo(1, NUMBER_SCALE_UP_DURATION).SetEase(Ease.OutBack);
        sign.TurnBy(new Vector3(0, 0, 180), NUMBER_SCALE_UP_DURATION / 2).SetEase(Ease.OutQuad);
        Tweens.Float(0, 1, NUMBER_SCALE_UP_DURATION / 4, Fade, this);
        Tweens.Float(1, 0, NUMBER_FADE_OUT_DURATION, Fade, this).SetDelay(NUMBER_SCALE_UP_DURATION);
        if (step == COUNTDOWN_SPRITE_LIST.Length - 1)
        {
            sign.MoveLocalYTo(_initialLocalPosition.Y - COUNTDOWN_GO_TEXT_Y_ADJUST, NUMBER_SCALE_UP_DURATION);
        }
    }

    private void Fade(float alpha) => _countdownSprite.Alpha = alpha;
}
