using System.Numerics;

namespace Zipvale.Game;

/// <summary>One of the cross-sections that are drawn along a path, and how far beside the path it lies.</summary>
[Serializable]
public sealed record TrackMeshData(MeshExtrusionRenderer MeshExtrusionRenderer, Vector3 TrackOffset = default);
