using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Base of the renderers of a track path: holds the path, the resolution and the offset from it.</summary>
public abstract class BasePathRenderer : Component
{
    public const float DEFAULT_RUN_TIME_TRACK_DEFINITON = 0.5f;
    public const float HD_TRACK_DEFINITION = 0.1f;
    public const float SD_TRACK_DEFINITION = 0.05f;

    internal TrackPath? _path;

    /// <summary>Quads for each unit of the path's length.</summary>
    internal float _trackDefinition = DEFAULT_RUN_TIME_TRACK_DEFINITON;

    /// <summary>Offset from the path, in the units of the cross-section's mesh.</summary>
    internal Vector3 _vertexOffset;

    public virtual void Initialize() { }

    public virtual void UpdateMesh() { }

    public void SetPath(TrackPath? path) => _path = path;

    public void SetVertexOffset(Vector3 offset) => _vertexOffset = offset;

    public void SetTrackDefinition(float trackDefinition) => _trackDefinition = trackDefinition;
}
