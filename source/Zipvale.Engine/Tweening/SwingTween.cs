using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Shakes or punches: swings a vector by a series of offsets from its value, and ends at this value.
/// </summary>
public sealed class SwingTween : Tween
{
    private readonly Func<Vector3> _get;
    private readonly Action<Vector3> _set;
    private readonly Vector3[] _offsets;
    private Vector3 _center;

    private SwingTween(EngineObject? target, float seconds, Func<Vector3> get, Action<Vector3> set, Vector3[] offsets)
        : base(target)
    {
        (Duration, _get, _set, _offsets) = (seconds, get, set, offsets);
        SetEase(Ease.Linear);
    }

    /// <summary>
    /// Shakes at random. `vibrato` is the number of swings a second. Each swing goes the opposite way from the last
    /// one, give or take `randomness` degrees.
    /// </summary>
    public static SwingTween Shake(
        EngineObject? target,
        float seconds,
        Func<Vector3> get,
        Action<Vector3> set,
        Vector3 strength,
        int vibrato,
        float randomness,
        bool isFading
    )
    {
        var offsets = new Vector3[Math.Max(2, (int)(vibrato * seconds)) + 1];
        var angle = Dice.Range(0f, 360f);
        for (var i = 1; i < offsets.Length - 1; i++)
        {
            angle += 180 + Dice.Range(-randomness, randomness);
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(angle));
            var depth = Dice.Range(-1f, 1f) * randomness / 180;
            var fading = isFading ? 1 - (float)i / (offsets.Length - 1) : 1;
            offsets[i] = new Vector3(cosine, sine, strength is { X: 0, Y: 0 } ? cosine : depth) * strength * fading;
        }

        return new SwingTween(target, seconds, get, set, offsets);
    }

    /// <summary>
    /// Moves in a direction, as if struck, and swings back. `elasticity`, from 0 to 1, is how far it swings to the
    /// other side.
    /// </summary>
    public static SwingTween Punch(
        EngineObject? target,
        float seconds,
        Func<Vector3> get,
        Action<Vector3> set,
        Vector3 strength,
        int vibrato,
        float elasticity
    )
    {
        var offsets = new Vector3[Math.Max(2, (int)(vibrato * seconds)) + 1];
        for (var i = 1; i < offsets.Length - 1; i++)
        {
            var left = 1 - (float)(i - 1) / (offsets.Length - 1);
            offsets[i] = strength * left * (i % 2 == 1 ? 1 : -elasticity);
        }

        return new SwingTween(target, seconds, get, set, offsets);
    }

    protected override void Begin() => _center = _get();

    protected override void Apply(float time, int loop)
    {
        var along = Eased(time) * (_offsets.Length - 1);
        var index = Math.Clamp((int)along, 0, _offsets.Length - 2);
        var ratio = Easing.Evaluate(Ease.InOutSine, along - index);
        _set(_center + Vector3.Lerp(_offsets[index], _offsets[index + 1], ratio));
    }
}
