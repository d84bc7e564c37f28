using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A track that is put together from pieces below it.</summary>
public sealed class DynamicTrack : Component
{
    private readonly List<DynamicTrackPiece> _trackPieces = [];

    public List<DynamicTrackPiece> TrackPieces => _trackPieces;

    /// <summary>Finds the pieces that are switched on.</summary>
    public void Populate()
    {
        _trackPieces.Clear();
        SceneObject.GetComponentsInChildren(_trackPieces);
    }
}
