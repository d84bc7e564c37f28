using System.Numerics;
using Zipvale.Content.Landscape;

namespace Zipvale.Content.Tracks;

/// <summary>Runs of keys for the clips of the scenery.</summary>
internal static class Keys
{
    /// <summary>A throw from one point to another that rises so far above the straight line between them.</summary>
    public static (float, Vector3)[] Arc(float begin, float end, Vector3 from, Vector3 to, float height) =>
        Along(
            begin,
            end,
            8,
            share => Vector3.Lerp(from, to, share) + Vector3.UnitY * (4 * share * (1 - share) * height)
        );

    /// <summary>Evenly timed values of a function of the share of the time.</summary>
    public static (float, Vector3)[] Along(float begin, float end, int steps, Func<float, Vector3> value) =>
        [.. Enumerable.Range(0, steps + 1).Select(i => (begin + (end - begin) * i / steps, value((float)i / steps)))];

    /// <summary>Scales of a model, as so many times its usual size.</summary>
    public static (float, Vector3)[] Sizes(params (float Time, float Size)[] keys) =>
        Array.ConvertAll(keys, static key => (key.Time, new Vector3(key.Size * Planting.ModelScale)));

    /// <summary>Multiples of one vector: turns about an axis, moves along one, or even scales.</summary>
    public static (float, Vector3)[] Times(Vector3 unit, params (float Time, float Amount)[] keys) =>
        Array.ConvertAll(keys, key => (key.Time, unit * key.Amount));
}
