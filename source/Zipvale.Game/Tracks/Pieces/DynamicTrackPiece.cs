namespace Zipvale.Game;

/// <summary>A piece whose meshes are built along its paths.</summary>
public sealed class DynamicTrackPiece : TrackPiece;
