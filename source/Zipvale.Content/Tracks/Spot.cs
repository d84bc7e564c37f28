namespace Zipvale.Content.Tracks;

/// <summary>
/// A model beside the track: its place on the lap, its distance to the right of the track, and the degrees by which its
/// front is turned away from the track.
/// </summary>
internal sealed record Spot(string Model, float Place, float Side, float Angle = 0)
{
    public float Scale { get; init; } = 1;

    /// <summary>The radius around the model that is kept free of plants.</summary>
    public float Radius { get; init; } = 12;

    /// <summary>Height above the bed; null for a model that stands on the ground.</summary>
    public float? Up { get; init; }

    /// <summary>
    /// Degrees by which the model is also turned in the race's direction, towards a camera that looks back from ahead
    /// of the trains. Below 0 for a camera behind the trains.
    /// </summary>
    public float Watch { get; init; }

    /// <summary>How far before the model's place a train makes it cheer.</summary>
    public float Notice { get; init; } = 150;

    /// <summary>The sound that plays when a child's train is about to pass.</summary>
    public string? Sound { get; init; }

    /// <summary>The distance up to which it is drawn. Large models are drawn from everywhere.</summary>
    public float SeenFrom => Radius < 30 ? 800 : float.PositiveInfinity;
}
