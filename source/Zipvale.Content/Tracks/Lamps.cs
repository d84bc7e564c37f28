using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks;

/// <summary>Makes parts of models shine by themselves.</summary>
internal static class Lamps
{
    private const byte Glow = 90;

    /// <summary>Makes all parts of a scattered model glow that have a warm colour, such as windows at night.</summary>
    public static void Kindle(string model)
    {
        var mesh = Resources.Require<Mesh>("Models/Scenery/" + model);
        var colors = mesh.Colors;
        var surfaces = mesh.Surfaces.ToArray();
        for (var i = 0; i < surfaces.Length; i++)
        {
            if (colors[i].R >= colors[i].G && colors[i].G > colors[i].B * 1.2f)
            {
                surfaces[i] = surfaces[i] with { Glow = Glow };
            }
        }

        mesh.Surfaces = surfaces;
    }

    /// <summary>Gives a node a mesh of its own that glows in its colours, and returns it.</summary>
    public static Mesh Brighten(Transform node)
    {
        var filter = node.GetComponent<MeshFilter>()!;
        var copy = new MeshBuilder();
        copy.Add(filter.SharedMesh!, Matrix4x4.Identity);
        var mesh = filter.SharedMesh = copy.ToMesh(node.Name);
        mesh.Surfaces = Enumerable.Repeat(Surface.Gloss with { Glow = Glow }, copy.VertexCount).ToArray();
        return mesh;
    }

    /// <summary>Makes a node glow white, so that it takes whatever colour its material or tint is given.</summary>
    public static Renderer Whiten(Transform node)
    {
        var mesh = Brighten(node);
        mesh.Colors = Enumerable.Repeat(Color32.White, mesh.Vertices.Length).ToArray();
        return node.GetComponent<MeshRenderer>()!;
    }
}
