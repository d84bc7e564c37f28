using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks;

/// <summary>Makes parts of models shine by themselves.</summary>
internal static class Lamps
{
    /// <summary>Gives a node a white, glowing mesh, which takes whatever colour its material or tint is given.</summary>
    public static Renderer Whiten(Transform node)
    {
        var filter = node.GetComponent<MeshFilter>()!;
        var copy = new MeshBuilder();
        copy.Add(filter.SharedMesh!, Matrix4x4.Identity);
        var mesh = filter.SharedMesh = copy.ToMesh(node.Name);
        mesh.Colors = Enumerable.Repeat(Color32.White, copy.VertexCount).ToArray();
        mesh.Surfaces = Enumerable.Repeat(Surface.Gloss with { Glow = 110 }, copy.VertexCount).ToArray();
        return node.GetComponent<MeshRenderer>()!;
    }
}
