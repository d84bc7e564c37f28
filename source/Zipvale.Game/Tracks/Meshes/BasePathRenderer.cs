using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows a track path: which one, how finely, and how far beside it.</summary>
public abstract class BasePathRenderer : Component
{
    public const float DEFAULT_RUN_TIME_TRACK_DEFINITON = 0.5f;
    public const float HD_TRACK_DEFINITION = 0.1f;
    public const float SD_TRACK_DEFINITION = 0.05f;

    internal TrackPath? _path;

    /// <summary>Quads for each unit of the path's length.</summary>
    internal float _trackDefinition = DEFAULT_RUN_TIME_TRACK_DEFINITON;

    /// <summary>In units of the cross-section.</summary>
    internal Vector3 _vertexOffset;

    public virtual void Initialize() { }

    public virtual void UpdateMesh() { }

    public void SetPath(TrackPath? path) => _path = path;

    public void SetVertexOffset(Vector3 offset) => _vertexOffset = offset;

    public void SetTrackDefinition(float trackDefinition) => _trackDefinition = trackDefinition;
}
