using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A track path with a reference to its renderer.</summary>
public sealed class DynamicMeshTrackPath : TrackPath
{
    internal BasePathRenderer? _pathRenderer;

    public BasePathRenderer? PathRenderer => _pathRenderer.OrNull();

    public void RefreshMesh() => PathRenderer?.UpdateMesh();
}
