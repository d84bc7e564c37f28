namespace Zipvale.Game;

/// <summary>A piece whose meshes are built along its paths. Kept for other games.</summary>
public sealed class DynamicTrackPiece : TrackPiece;
