using System.Numerics;
using Zipvale.Content.Landscape;

namespace Zipvale.Content.Tracks;

/// <summary>Series of keyframes for the animation clips of the scenery.</summary>
internal static class Keys
{
    /// <summary>The arc of a throw between two points, which rises `height` above their connecting line.</summary>
    public static (float, Vector3)[] Arc(float begin, float end, Vector3 from, Vector3 to, float height) =>
        Along(
            begin,
            end,
            8,
            share => Vector3.Lerp(from, to, share) + Vector3.UnitY * (4 * share * (1 - share) * height)
        );

    /// <summary>Values of a function at equal intervals. Its argument is the share of the time, from 0 to 1.</summary>
    public static (float, Vector3)[] Along(float begin, float end, int steps, Func<float, Vector3> value) =>
        [.. Enumerable.Range(0, steps + 1).Select(i => (begin + (end - begin) * i / steps, value((float)i / steps)))];

    /// <summary>Scales of a model, as multiples of its usual size.</summary>
    public static (float, Vector3)[] Sizes(params (float Time, float Size)[] keys) =>
        Array.ConvertAll(keys, static key => (key.Time, new Vector3(key.Size * Planting.ModelScale)));

    /// <summary>Multiples of one vector, for turns about an axis, moves along an axis, or scales.</summary>
    public static (float, Vector3)[] Times(Vector3 unit, params (float Time, float Amount)[] keys) =>
        Array.ConvertAll(keys, key => (key.Time, unit * key.Amount));
}
