namespace Zipvale.Game;

/// <summary>What all tracks share.</summary>
public static class TrackConfig
{
    /// <summary>Anchors touch up to and with this distance.</summary>
    private const float MinTrackPieceSnapDistance = 1;

    public static float GetTrackPieceSnapDistance() => MinTrackPieceSnapDistance;

    /// <summary>True when the two points count as one joint.</summary>
    public static bool AreTouching(TrackAnchor a, TrackAnchor b) =>
        System.Numerics.Vector3.Distance(a.Position, b.Position) <= MinTrackPieceSnapDistance;
}
