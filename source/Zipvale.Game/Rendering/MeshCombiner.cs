using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Marks an object whose meshes belong together, for those who build scenes.</summary>
public sealed class MeshCombiner : Component;
