namespace Zipvale.Content.Tracks;

/// <summary>A point near a track: place on the lap, offset to the plan's right, height above the rails.</summary>
internal readonly record struct Viewpoint(float Place, float Side, float Up);

/// <summary>A shot of the fly-by: the camera glides between two points, and its aim moves along the track.</summary>
internal sealed record Shot(float Seconds, Viewpoint From, Viewpoint To, float LookFrom, float LookTo)
{
    /// <summary>The height of the aim above the rails.</summary>
    public float LookUp { get; init; } = 20;

    /// <summary>The distance of the aim from the track, positive to the right as seen along the plan.</summary>
    public float LookSide { get; init; }
}
