namespace Zipvale.Content.Tracks;

/// <summary>
/// A model at a place of the lap: how far to the right of the track, and by how many degrees its front is turned away from
/// the track.
/// </summary>
internal sealed record Spot(string Model, float Place, float Side, float Angle = 0)
{
    public float Scale { get; init; } = 1;

    /// <summary>Room that it takes, free of plants.</summary>
    public float Radius { get; init; } = 12;

    /// <summary>Height above the bed; without it the spot is on the ground.</summary>
    public float? Up { get; init; }

    /// <summary>Degrees more that it turns towards where the race goes: the camera looks back from there.</summary>
    public float Watch { get; init; }

    /// <summary>How far before its place a train makes it move.</summary>
    public float Notice { get; init; } = 150;

    /// <summary>Heard when a child's train is about to pass.</summary>
    public string? Sound { get; init; }

    /// <summary>What takes much room can be seen from everywhere.</summary>
    public float SeenFrom => Radius < 30 ? 800 : float.PositiveInfinity;
}
