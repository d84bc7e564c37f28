using System.Numerics;

namespace Zipvale.Engine;

/// <summary>One animated property of a clip: keyframes with a smooth curve through them.</summary>
internal sealed class AnimationTrack(
    string path,
    PoseProperty property,
    (float Time, Vector3 Value)[] keys,
    Action<SceneObject, float>? apply
)
{
    public string Path { get; } = path;

    public PoseProperty Property { get; } = property;

    public Action<SceneObject, float>? Apply { get; } = apply;

    public Vector3 ValueAt(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
        {
            next++;
        }

        if (next == 0 || next == keys.Length)
        {
            return keys.Length == 0 ? Vector3.Zero : keys[Math.Clamp(next, 0, keys.Length - 1)].Value;
        }

        var (from, to) = (keys[next - 1], keys[next]);
        var span = to.Time - from.Time;
        var x = (time - from.Time) / span;
        var (x2, x3) = (x * x, x * x * x);
        return (2 * x3 - 3 * x2 + 1) * from.Value
            + (x3 - 2 * x2 + x) * span * SlopeAt(next - 1)
            + (3 * x2 - 2 * x3) * to.Value
            + (x3 - x2) * span * SlopeAt(next);
    }

    /// <summary>Returns the tangent at a key. It is flat at peaks, so that the curve does not overshoot them.</summary>
    private Vector3 SlopeAt(int key)
    {
        if (key == 0 || key == keys.Length - 1)
        {
            // Two keys make a straight line; with more keys, the curve is flat at both ends.
            return keys.Length == 2 ? (keys[1].Value - keys[0].Value) / (keys[1].Time - keys[0].Time) : Vector3.Zero;
        }

        var (before, at, after) = (keys[key - 1], keys[key], keys[key + 1]);
        var rise = (at.Value - before.Value) / (at.Time - before.Time);
        var fall = (after.Value - at.Value) / (after.Time - at.Time);
        var slope = (after.Value - before.Value) / (after.Time - before.Time);
        return new Vector3(
            rise.X * fall.X <= 0 ? 0 : slope.X,
            rise.Y * fall.Y <= 0 ? 0 : slope.Y,
            rise.Z * fall.Z <= 0 ? 0 : slope.Z
        );
    }
}
