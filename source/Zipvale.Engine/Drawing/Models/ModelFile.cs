/*
 * Turns the nodes of a binary glTF scene into a flat list of parts, which becomes either one
 * merged mesh or a tree of scene objects. Read walks the node tree through Take, which stores each
 * node before its children and has ShapeOf load the node's mesh. Both outputs rely on that order:
 * a parent has a lower index, so its matrix or object exists when the child's turn comes. The flip
 * of x happens while loading, in Take for nodes and in TurnRound for vertices, so the outputs need
 * no further conversion.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Zipvale.Engine;

/// <summary>
/// A model from a .glb file. The file's space is right-handed: x is negated, so that models face along z in both
/// spaces.
/// </summary>
internal sealed class ModelFile
{
    /// <summary>
    /// Part.Parent is an index into this list, or -1 for a node at the top of the scene, so entries
    /// must not be reordered or removed.
    /// </summary>
    private readonly List<Part> _parts = [];

    private ModelFile() { }

    /// <summary>A node of the file: a mesh, or only an attachment point. Parents come first.</summary>
    private sealed record Part(
        string Name,
        int Parent,
        Vector3 Position,
        Quaternion Rotation,
        Vector3 Scale,
        Shape? Shape,
        bool CastsShadow
    );

    private sealed record Shape(
        Vector3[] Vertices,
        Vector3[] Normals,
        Color32[] Colors,
        Surface[] Surfaces,
        int[] Triangles
    )
    {
        public Mesh ToMesh(string name) =>
            new()
            {
                Name = name,
                Vertices = Vertices,
                Normals = Normals,
                Colors = Colors,
                Surfaces = Surfaces,
                Triangles = Triangles,
            };
    }

    /// <summary>Reads a file. Runs on any thread.</summary>
    public static ModelFile Read(string path)
    {
        var model = new ModelFile();
        var file = new GlbFile(path);
        // A file that names no default scene gets scene 0.
        var scene = file.Item("scenes", file.Description.Number("scene"));
        foreach (var node in scene.GetProperty("nodes").EnumerateArray())
        {
            model.Take(file, node.GetInt32(), -1);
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
            // With row vectors, the leftmost matrix acts first: scale, then rotation, then the
            // translation set below.
            var local = Matrix4x4.CreateScale(part.Scale) * Matrix4x4.CreateFromQuaternion(part.Rotation);
            local.Translation = part.Position;
            // The parent's placement already includes those of its ancestors. A part without a
            // shape gets a placement too, since its children may need it.
            placements[i] = part.Parent < 0 ? local : local * placements[part.Parent];
            if (part.Shape is { } shape)
            {
                whole.Add(shape.ToMesh(part.Name), placements[i]);
            }
        }

        return whole.ToMesh();
    }

    /// <summary>
    /// An object for each node, under a root for the file; templates are copied, never shown.
    /// </summary>
    public SceneObject ToTemplate()
    {
        var root = new SceneObject("", Scenes.Templates, null, isRect: false);
        var objects = new SceneObject[_parts.Count];
        for (var i = 0; i < _parts.Count; i++)
        {
            var part = _parts[i];
            var parent = part.Parent < 0 ? root : objects[part.Parent];
            var node = objects[i] = new SceneObject(part.Name, Scenes.Templates, parent.Transform, isRect: false);
            // These values stay relative to the parent, unlike in ToMesh, because the parent's
            // transform is applied through the hierarchy.
            node.Transform.LocalPosition = part.Position;
            node.Transform.LocalRotation = part.Rotation;
            node.Transform.LocalScale = part.Scale;
            if (part.Shape is { } shape)
            {
                node.AddComponent<MeshFilter>(filter => filter.SharedMesh = shape.ToMesh(part.Name));
                node.AddComponent<MeshRenderer>(renderer =>
                {
                    renderer.SharedMaterial = Material.Lit;
                    renderer.CastsShadow = part.CastsShadow;
                });
            }
        }

        return root;
    }

    private void Take(GlbFile file, int number, int parent)
    {
        var node = file.Item("nodes", number);
        // A property missing from the node leaves it in place: no offset, the identity quaternion,
        // and a scale of one.
        var position = VectorOf(node, "translation", Vector4.Zero);
        var rotation = VectorOf(node, "rotation", Vector4.UnitW);
        var scale = VectorOf(node, "scale", Vector4.One);
        // Read before the part is added, the count is the index that the part will get; the
        // children receive it as their parent.
        var index = _parts.Count;
        // Mirroring x keeps turns about x but reverses those about y and z, hence the two negated
        // parts of the quaternion; scale stays as it is. A node at (2, 1, 3) goes to (-2, 1, 3).
        // The part casts a shadow unless its extras set castsShadow to false.
        _parts.Add(
            new Part(
                node.TryGetProperty("name", out var name) ? name.GetString()! : "",
                parent,
                new Vector3(-position.X, position.Y, position.Z),
                new Quaternion(rotation.X, -rotation.Y, -rotation.Z, rotation.W),
                new Vector3(scale.X, scale.Y, scale.Z),
                node.TryGetProperty("mesh", out var mesh) ? ShapeOf(file, file.Item("meshes", mesh.GetInt32())) : null,
                !node.TryGetProperty("extras", out var extras)
                    || !extras.TryGetProperty("castsShadow", out var castsShadow)
                    || castsShadow.GetBoolean()
            )
        );
        if (node.TryGetProperty("children", out var children))
        {
            foreach (var child in children.EnumerateArray())
            {
                Take(file, child.GetInt32(), index);
            }
        }
    }

    /// <summary>Joins a mesh's pieces, one for each material. Each vertex keeps its material as its surface.</summary>
    private static Shape ShapeOf(GlbFile file, JsonElement mesh)
    {
        // The first pass only counts, so that each array is allocated once at full size; the
        // second fills them piece by piece.
        var vertexCount = 0;
        var cornerCount = 0;
        var pieces = mesh.GetProperty("primitives");
        foreach (var piece in pieces.EnumerateArray())
        {
            vertexCount += file.CountOf(piece.GetProperty("attributes").GetProperty("POSITION").GetInt32());
            cornerCount += file.CountOf(piece.GetProperty("indices").GetInt32());
        }

        var shape = new Shape(
            new Vector3[vertexCount],
            new Vector3[vertexCount],
            new Color32[vertexCount],
            new Surface[vertexCount],
            new int[cornerCount]
        );
        // COLOR_0 is optional: vertices of pieces without it stay white.
        Array.Fill(shape.Colors, Color32.White);
        var (vertex, corner) = (0, 0);
        foreach (var piece in pieces.EnumerateArray())
        {
            var values = piece.GetProperty("attributes");
            var positions = values.GetProperty("POSITION").GetInt32();
            var count = file.CountOf(positions);
            file.Read(positions, shape.Vertices.AsSpan(vertex, count));
            // The normals are read with the count of the positions, so a piece needs one for each
            // vertex.
            file.Read(values.GetProperty("NORMAL").GetInt32(), shape.Normals.AsSpan(vertex, count));
            if (values.TryGetProperty("COLOR_0", out var colors))
            {
                file.Read(colors.GetInt32(), shape.Colors.AsSpan(vertex, count));
            }

            shape
                .Surfaces.AsSpan(vertex, count)
                .Fill(
                    piece.TryGetProperty("material", out var material)
                        ? SurfaceOf(file.Item("materials", material.GetInt32()))
                        : Surface.Matte
                );
            var indices = piece.GetProperty("indices").GetInt32();
            var corners = shape.Triangles.AsSpan(corner, file.CountOf(indices));
            file.Read(indices, corners);
            // The file's indices count from the piece's own first vertex, so they need its offset
            // in the joined arrays. This must run once for each piece, as a second run would
            // mirror it back.
            TurnRound(shape.Vertices.AsSpan(vertex, count), shape.Normals.AsSpan(vertex, count), corners, vertex);
            vertex += count;
            corner += corners.Length;
        }

        return shape;
    }

    /// <summary>Negates x, which reverses the winding order, and offsets the indices into the larger mesh.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void TurnRound(Span<Vector3> vertices, Span<Vector3> normals, Span<int> corners, int firstVertex)
    {
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i].X = -vertices[i].X;
            normals[i].X = -normals[i].X;
        }

        // Swapping the last two corners keeps the front of each triangle in front, although x is
        // mirrored. With firstVertex 10, the corners 0, 1, 2 become 10, 12, 11.
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            (corners[i], corners[i + 1], corners[i + 2]) = (
                corners[i] + firstVertex,
                corners[i + 2] + firstVertex,
                corners[i + 1] + firstVertex
            );
        }
    }

    private static Surface SurfaceOf(JsonElement material)
    {
        // A factor missing from the block counts as 1, as glTF defines, and gives 255; only a
        // missing block gives Matte.
        return material.TryGetProperty("pbrMetallicRoughness", out var values)
            ? new Surface(Byte("roughnessFactor"), Byte("metallicFactor"))
            : Surface.Matte;

        // Maps 0 to 1 onto 0 to 255: 0.5 gives 127.5, which rounds to the even 128.
        byte Byte(string name) =>
            (byte)MathF.Round((values.TryGetProperty(name, out var value) ? value.GetSingle() : 1) * 255);
    }

    /// <summary>
    /// Overwrites as many components of the default as the file's array has, so a translation of
    /// three numbers keeps the default's W.
    /// </summary>
    private static Vector4 VectorOf(JsonElement node, string name, Vector4 vector)
    {
        if (node.TryGetProperty(name, out var values))
        {
            for (var i = 0; i < values.GetArrayLength(); i++)
            {
                vector[i] = values[i].GetSingle();
            }
        }

        return vector;
    }
}
