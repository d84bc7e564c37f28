using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A track that is put together from the pieces in its child objects. Kept for other games.</summary>
public sealed class DynamicTrack : Component
{
    private readonly List<DynamicTrackPiece> _trackPieces = [];

    public List<DynamicTrackPiece> TrackPieces => _trackPieces;

    /// <summary>Finds the active pieces.</summary>
    public void Populate()
    {
        _trackPieces.Clear();
        SceneObject.GetComponentsInChildren(_trackPieces);
    }
}
