namespace Zipvale.Game;

/// <summary>Settings that all tracks share.</summary>
public static class TrackConfig
{
    /// <summary>The largest distance at which two anchors touch.</summary>
    private const float MinTrackPieceSnapDistance = 1;

    public static float GetTrackPieceSnapDistance() => MinTrackPieceSnapDistance;

    /// <summary>True when the two points count as one joint.</summary>
    public static bool AreTouching(TrackAnchor a, TrackAnchor b) =>
        System.Numerics.Vector3.Distance(a.Position, b.Position) <= MinTrackPieceSnapDistance;
}
