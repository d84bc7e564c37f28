/*
 * Interpolates between neighbouring points, which must come in ascending time, because Evaluate
 * stops at the first one not before the requested time.
 */
namespace Zipvale.Engine;

/// <summary>A piecewise linear function on 0..1, given by its points.</summary>
public sealed class Curve(params (float Time, float Value)[] points)
{
    public static readonly Curve One = new((0, 1));

    public float Max { get; } = points.Max(static point => point.Value);

    public float Evaluate(float time)
    {
        var next = 0;
        while (next < points.Length && points[next].Time < time)
        {
            next++;
        }

        // Beyond either end, the nearest point's value holds.
        if (next == 0 || next == points.Length)
        {
            return points[Math.Min(next, points.Length - 1)].Value;
        }

        // Here from.Time < time <= to.Time, so the divisor is not zero.
        var (from, to) = (points[next - 1], points[next]);
        return from.Value + (to.Value - from.Value) * (time - from.Time) / (to.Time - from.Time);
    }
}
