namespace Zipvale.Engine;

/// <summary>Easing functions: how a movement accelerates and slows down.</summary>
public enum Ease
{
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
}

/// <summary>The eases as functions.</summary>
public static class Easing
{
    public const float DefaultOvershoot = 1.70158f;

    /// <summary>
    /// Returns the eased progress at a time of the duration. `overshoot` sets how far the back eases swing past the
    /// end. For the elastic eases, it is the amplitude, and `period` the length of a swing (0 = default).
    /// </summary>
    public static float Evaluate(
        Ease ease,
        float time,
        float duration,
        float overshoot = DefaultOvershoot,
        float period = 0
    ) => duration <= 0 ? 1 : Evaluate(ease, Math.Clamp(time / duration, 0, 1), overshoot, period / duration);

    public static float Evaluate(Ease ease, float x) => Evaluate(ease, x, DefaultOvershoot, 0);

    private static float Evaluate(Ease ease, float x, float overshoot, float period) =>
        ease switch
        {
            Ease.InSine => 1 - MathF.Cos(x * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(x * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(x * MathF.PI)) / 2,
            Ease.InQuad => x * x,
            Ease.OutQuad => x * (2 - x),
            Ease.InOutQuad => InOutPower(x, 2),
            Ease.InCubic => x * x * x,
            Ease.OutCubic => OutPower(x, 3),
            Ease.InOutCubic => InOutPower(x, 3),
            Ease.InQuart => x * x * x * x,
            Ease.OutQuart => OutPower(x, 4),
            Ease.InOutQuart => InOutPower(x, 4),
            Ease.InQuint => x * x * x * x * x,
            Ease.OutQuint => OutPower(x, 5),
            Ease.InOutQuint => InOutPower(x, 5),
            Ease.InExpo => InExpo(x),
            Ease.OutExpo => 1 - InExpo(1 - x),
            Ease.InOutExpo => x < 0.5f ? InExpo(2 * x) / 2 : 1 - InExpo(2 - 2 * x) / 2,
            Ease.InCirc => 1 - MathF.Sqrt(1 - x * x),
            Ease.OutCirc => MathF.Sqrt(1 - (x - 1) * (x - 1)),
            Ease.InOutCirc => x < 0.5f
                ? (1 - MathF.Sqrt(1 - 4 * x * x)) / 2
                : (1 + MathF.Sqrt(1 - (2 - 2 * x) * (2 - 2 * x))) / 2,
            Ease.InBack => InBack(x, overshoot),
            Ease.OutBack => 1 - InBack(1 - x, overshoot),
            Ease.InOutBack => x < 0.5f
                ? InBack(2 * x, overshoot * 1.525f) / 2
                : 1 - InBack(2 - 2 * x, overshoot * 1.525f) / 2,
            Ease.InElastic => 1 - OutElastic(1 - x, overshoot, period),
            Ease.OutElastic => OutElastic(x, overshoot, period),
            Ease.InOutElastic => x < 0.5f
                ? (1 - OutElastic(1 - 2 * x, overshoot, period > 0 ? period : 0.45f)) / 2
                : (1 + OutElastic(2 * x - 1, overshoot, period > 0 ? period : 0.45f)) / 2,
            Ease.InBounce => 1 - OutBounce(1 - x),
            Ease.OutBounce => OutBounce(x),
            Ease.InOutBounce => x < 0.5f ? (1 - OutBounce(1 - 2 * x)) / 2 : (1 + OutBounce(2 * x - 1)) / 2,
            _ => x,
        };

    private static float OutPower(float x, int power) => 1 - MathF.Pow(1 - x, power);

    private static float InOutPower(float x, int power) =>
        x < 0.5f ? MathF.Pow(2 * x, power) / 2 : 1 - MathF.Pow(2 - 2 * x, power) / 2;

    private static float InExpo(float x) => x <= 0 ? 0 : MathF.Pow(2, 10 * (x - 1));

    private static float InBack(float x, float overshoot) => x * x * ((overshoot + 1) * x - overshoot);

    private static float OutElastic(float x, float amplitude, float period)
    {
        if (x is <= 0 or >= 1)
        {
            return x <= 0 ? 0 : 1;
        }

        period = period > 0 ? period : 0.3f;
        // The default overshoot is meant for the back eases: the elastic ones then use an amplitude of 1.
        amplitude = amplitude is DefaultOvershoot or < 1 ? 1 : amplitude;
        var shift = period / MathF.Tau * MathF.Asin(1 / amplitude);
        return amplitude * MathF.Pow(2, -10 * x) * MathF.Sin((x - shift) * MathF.Tau / period) + 1;
    }

    private static float OutBounce(float x) =>
        x switch
        {
            < 1 / 2.75f => 7.5625f * x * x,
            < 2 / 2.75f => 7.5625f * (x -= 1.5f / 2.75f) * x + 0.75f,
            < 2.5f / 2.75f => 7.5625f * (x -= 2.25f / 2.75f) * x + 0.9375f,
            _ => 7.5625f * (x -= 2.625f / 2.75f) * x + 0.984375f,
        };
}
