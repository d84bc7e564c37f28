using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Zipvale.Engine;

/// <summary>
/// A model from a .glb file. The file's space is right-handed: x is turned round, so that noses look along z in both.
/// </summary>
internal sealed class ModelFile
{
    private readonly List<Part> _parts = [];

    private ModelFile() { }

    /// <summary>A node of the file: a mesh, or only a point to hang things on. Parents come first.</summary>
    private sealed record Part(
        string Name,
        int Parent,
        Vector3 Position,
        Quaternion Rotation,
        Vector3 Scale,
        MeshBuilder? Shape
    );

    /// <summary>Reads a file. Runs on any thread.</summary>
    public static ModelFile Read(string path)
    {
        var model = new ModelFile();
        var root = ModelRoot.Load(path, new ReadSettings { Validation = ValidationMode.Skip });
        foreach (var node in root.DefaultScene.VisualChildren)
        {
            model.Take(node, -1);
        }

        return model;
    }

    /// <summary>The whole model as one mesh.</summary>
    public Mesh ToMesh()
    {
        var whole = new MeshBuilder();
        var placements = new Matrix4x4[_parts.Count];
        for (var i = 0; i < _parts.Count; i++)
        {
            var part = _parts[i];
            var local = Matrix4x4.CreateScale(part.Scale) * Matrix4x4.CreateFromQuaternion(part.Rotation);
            local.Translation = part.Position;
            placements[i] = part.Parent < 0 ? local : local * placements[part.Parent];
            if (part.Shape is { } shape)
            {
                whole.Add(shape.ToMesh(), placements[i]);
            }
        }

        return whole.ToMesh();
    }

    /// <summary>An object for each node, under one that stands for the file; templates are copied, never shown.</summary>
    public SceneObject ToTemplate()
    {
        var root = new SceneObject("", Scenes.Templates, null, isRect: false);
        var objects = new SceneObject[_parts.Count];
        for (var i = 0; i < _parts.Count; i++)
        {
            var part = _parts[i];
            var parent = part.Parent < 0 ? root : objects[part.Parent];
            var node = objects[i] = new SceneObject(part.Name, Scenes.Templates, parent.Transform, isRect: false);
            node.Transform.LocalPosition = part.Position;
            node.Transform.LocalRotation = part.Rotation;
            node.Transform.LocalScale = part.Scale;
            if (part.Shape is { } shape)
            {
                node.AddComponent<MeshFilter>(filter => filter.SharedMesh = shape.ToMesh(part.Name));
                node.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = Material.Lit);
            }
        }

        return root;
    }

    private void Take(Node node, int parent)
    {
        var place = node.LocalTransform.GetDecomposed();
        var index = _parts.Count;
        _parts.Add(
            new Part(
                node.Name ?? "",
                parent,
                Turned(place.Translation),
                new Quaternion(place.Rotation.X, -place.Rotation.Y, -place.Rotation.Z, place.Rotation.W),
                place.Scale,
                node.Mesh is { } mesh ? ShapeOf(mesh) : null
            )
        );
        foreach (var child in node.VisualChildren)
        {
            Take(child, index);
        }
    }

    /// <summary>One shape of all the mesh's materials, which live on in the surface of each vertex.</summary>
    private static MeshBuilder ShapeOf(SharpGLTF.Schema2.Mesh mesh)
    {
        var shape = new MeshBuilder();
        foreach (var primitive in mesh.Primitives)
        {
            var first = shape.VertexCount;
            var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
            var normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
            var uv = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
            var colors = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
            var surface = SurfaceOf(primitive.Material);
            for (var i = 0; i < positions.Count; i++)
            {
                shape.Add(
                    Turned(positions[i]),
                    normals is null ? default : Turned(normals[i]),
                    uv is null ? default : uv[i] with { Y = 1 - uv[i].Y },
                    colors is null ? null : Color.FromLinear(colors[i]),
                    surface
                );
            }

            foreach (var (a, b, c) in primitive.GetTriangleIndices())
            {
                // Turning one axis round has turned the triangles over.
                shape.AddTriangle(first + a, first + c, first + b);
            }
        }

        return shape;
    }

    private static Surface SurfaceOf(SharpGLTF.Schema2.Material? material)
    {
        if (material?.FindChannel("MetallicRoughness") is not { } channel)
        {
            return Surface.Matte;
        }

        return new Surface(
            (byte)MathF.Round(channel.GetFactor("RoughnessFactor") * 255),
            (byte)MathF.Round(channel.GetFactor("MetallicFactor") * 255)
        );
    }

    private static Vector3 Turned(Vector3 vector) => vector with { X = -vector.X };
}
