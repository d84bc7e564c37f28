namespace Zipvale.Engine;

/// <summary>
/// The game's random number generator. Its state can be saved and restored, and a seed makes runs repeatable.
/// </summary>
public static class Dice
{
    /// <summary>The generator's whole state.</summary>
    public static ulong State { get; set; } = (ulong)Environment.TickCount64;

    /// <summary>From 0 to 1, both included.</summary>
    public static float Value => (Next() >> 40) / (float)((1 << 24) - 1);

    public static void Seed(int seed)
    {
        // The seed is hashed first, so that neighbouring seeds give unrelated sequences.
        State = (ulong)seed;
        State = Next();
    }

    /// <summary>A whole number from `min` up to but not including `max`; `min` when there is none between.</summary>
    public static int Range(int min, int max) =>
        max <= min ? min : min + (int)((Next() >> 32) * (ulong)(max - min) >> 32);

    /// <summary>A number between two others, both included.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;

    public static T Pick<T>(IReadOnlyList<T> items) => items[Range(0, items.Count)];

    /// <summary>SplitMix64.</summary>
    private static ulong Next()
    {
        State += 0x9E3779B97F4A7C15;
        var z = State;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return z ^ z >> 31;
    }
}
