using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Marks an object whose meshes are to be merged, for authoring tools. Kept for other games.</summary>
public sealed class MeshCombiner : Component;
