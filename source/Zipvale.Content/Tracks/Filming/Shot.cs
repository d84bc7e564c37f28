namespace Zipvale.Content.Tracks;

/// <summary>A point near a track: at a place of the lap, so far to the plan's right, so high above the rails.</summary>
internal readonly record struct Viewpoint(float Place, float Side, float Up);

/// <summary>A shot of the fly-by: the camera glides between two points while its look runs along the track.</summary>
internal sealed record Shot(float Seconds, Viewpoint From, Viewpoint To, float LookFrom, float LookTo)
{
    /// <summary>How high above the rails it looks.</summary>
    public float LookUp { get; init; } = 20;

    /// <summary>How far to the plan's right of the track it looks.</summary>
    public float LookSide { get; init; }
}
