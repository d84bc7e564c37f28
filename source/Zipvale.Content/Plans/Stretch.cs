namespace Zipvale.Content.Plans;

/// <summary>
/// One row of a track's plan: a straight, a bend or a wave, with what happens on it. Lengths are track units, turns
/// and leans degrees; to the right is positive.
/// </summary>
public sealed record Stretch(string Name)
{
    /// <summary>Length of a straight or a wave; a bend has its radius and turn instead.</summary>
    public float Straight { get; init; }

    public float Turn { get; init; }

    /// <summary>Radius at the beginning and at the end of a bend.</summary>
    public (float From, float To) Radius { get; init; }

    /// <summary>How far the heading of a straight swings to one side and then to the other.</summary>
    public float Wave { get; init; }

    /// <summary>Height at the stretch's end.</summary>
    public float Height { get; init; }

    /// <summary>Climb at the stretch's end, in units of height per unit of length.</summary>
    public float EndSlope { get; init; }

    /// <summary>Where the height begins and stops changing, as shares of the stretch's length.</summary>
    public (float From, float To) Climb { get; init; } = (0, 1);

    /// <summary>How far a train leans into the bend.</summary>
    public float Lean { get; init; }

    /// <summary>A jump: where it begins and ends, in units from the stretch's start, and its height.</summary>
    public (float From, float To, float Height) Hop { get; init; }

    /// <summary>Whether the track runs above the ground here, so that the ground does not follow its height.</summary>
    public bool IsRaised { get; init; }

    /// <summary>
    /// The part of the stretch on which the lanes change sides, in units from its start, and the lane that crosses
    /// above the other.
    /// </summary>
    public (float From, float To, Lane Higher) Leapfrog { get; init; }

    public float Length =>
        Turn == 0 ? Straight : float.DegreesToRadians(MathF.Abs(Turn)) * (Radius.From + Radius.To) / 2;

    /// <summary>The turn done after a share of the length, in degrees.</summary>
    public float HeadingAt(float share)
    {
        if (Turn == 0)
        {
            return Wave * MathF.Sin(MathF.Tau * share);
        }

        var (from, to) = Radius;
        return from == to
            ? Turn * share
            : Turn * (MathF.Sqrt(from * from + (to * to - from * from) * share) - from) / (to - from);
    }

    /// <summary>The lean of the track after a share of the length, in degrees: level at both ends.</summary>
    public float LeanAt(float share)
    {
        if (Wave != 0)
        {
            // Into each of the wave's curves: right while the heading grows, left while it shrinks.
            return MathF.Sign(Wave) * 10 * MathF.Cos(MathF.Tau * share) * Ease(share);
        }

        return MathF.Sign(Turn) * Lean * Ease(share);
    }

    /// <summary>Rises to 1 in the first quarter and falls back in the last.</summary>
    private static float Ease(float share)
    {
        var x = Math.Clamp(MathF.Min(share, 1 - share) * 4, 0, 1);
        return x * x * (3 - 2 * x);
    }
}

/// <summary>
/// One of the two lanes of a track, named after its side at the start of the lap. Left and right are as seen in the
/// plan's direction, even if the race is reversed.
/// </summary>
public enum Lane
{
    Left = -1,
    Right = 1,
}
