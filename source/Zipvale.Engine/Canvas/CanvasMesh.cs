/*
 * Flattens a tree of rectangles into one mesh and a list of draw calls. Build walks the tree depth
 * first, passing transform, alpha, clip and stencil depth down, fills the lists and hands them to
 * the mesh. AddTo then submits each call as a range of that mesh with its own material copy. It
 * still reads the call and index lists, so they must stay as the last Build left them.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>All graphics of a canvas in one mesh, with a new draw call only where texture, material or mask changes.</summary>
internal sealed class CanvasMesh
{
    private static readonly int s_clipProperty = Shader.PropertyId("_Clip");
    /// <summary>
    /// Two triangles that share the diagonal from 0 to 2; the vertices must be added around the
    /// quad, as AddGraphic does.
    /// </summary>
    private static readonly int[] s_quadCorners = [0, 1, 2, 0, 2, 3];
    private static readonly Vector4 s_everywhere = new(-1e9f, -1e9f, 1e9f, 1e9f);

    private readonly Mesh _mesh = new() { Name = "Canvas" };
    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<Color32> _colors = [];
    private readonly List<int> _triangles = [];
    private readonly List<Call> _calls = [];

    /// <summary>For each draw call a private copy of its material, which holds the texture and the clip.</summary>
    private readonly List<(Material Source, int Version, Material Copy)> _materials = [];
    private Material? _standard;

    /// <param name="Clip">Lower left and upper right corner, in the space of the canvas.</param>
    private readonly record struct Look(Material? Material, Texture? Texture, Vector4 Clip, Stencil Stencil);

    private readonly record struct Call(Look Look, int FirstIndex);

    public Bounds Bounds => _mesh.Bounds;

    public void Build(RectTransform root)
    {
        _vertices.Clear();
        _uv.Clear();
        _colors.Clear();
        _triangles.Clear();
        _calls.Clear();
        AddTree(root, Matrix3x2.Identity, 1, s_everywhere, 0);
        _mesh.Vertices = CollectionsMarshal.AsSpan(_vertices);
        _mesh.Uv = CollectionsMarshal.AsSpan(_uv);
        _mesh.Colors = CollectionsMarshal.AsSpan(_colors);
        _mesh.Triangles = CollectionsMarshal.AsSpan(_triangles);
    }

    public void AddTo(DrawList list, in Matrix4x4 placement)
    {
        for (var i = 0; i < _calls.Count; i++)
        {
            var (look, first) = _calls[i];
            // A call ends where the next begins. Quads with textures A, A, B, A and otherwise
            // equal looks start calls at indices 0, 12 and 18, and the last ends at 24.
            var end = i + 1 < _calls.Count ? _calls[i + 1].FirstIndex : _triangles.Count;
            list.Add(_mesh, new MeshPart(first, end - first, look.Stencil), MaterialOf(i, look), placement);
        }
    }

    public void Release() => EngineObject.DestroyNow(_mesh);

    private void AddTree(RectTransform rect, in Matrix3x2 toCanvas, float alpha, Vector4 clip, int stencilDepth)
    {
        alpha *= rect.Group is { } group ? group.Alpha : 1;
        if (alpha <= 0)
        {
            // Leaves out the whole subtree, before any stencil shape is added that would need its
            // counterpart.
            return;
        }

        var graphic = rect.Graphic;
        var shape = rect.Mask is ShapeMask ? graphic : null;
        if (graphic is not null && rect.Mask is not ShapeMask { ShowsGraphic: false })
        {
            // Added before the object's own mask takes effect, so only masks further up cut it.
            AddGraphic(graphic, toCanvas, alpha, clip, new Stencil(stencilDepth));
        }

        if (rect.Mask is RectMask)
        {
            var box = BoxOf(rect.Rect, toCanvas);
            clip = new Vector4(
                MathF.Max(clip.X, box.X),
                MathF.Max(clip.Y, box.Y),
                MathF.Min(clip.Z, box.Z),
                MathF.Min(clip.W, box.W)
            );
        }
        else if (shape is not null)
        {
            // At depth 0 the shape gets Stencil(0, 1), the children Stencil(1), and the closing
            // shape below Stencil(1, -1). The postfix increment is what separates the outer depth
            // from the inner one.
            AddGraphic(shape, toCanvas, 1, clip, new Stencil(stencilDepth++, 1));
        }

        foreach (var transform in rect)
        {
            if (transform is RectTransform { SceneObject.IsActive: true, Canvas: null } child)
            {
                AddTree(child, child.ToParent * toCanvas, alpha, clip, stencilDepth);
            }
        }

        if (shape is not null)
        {
            // Uses the same clip as the opening shape, so AddGraphic skips both or neither.
            AddGraphic(shape, toCanvas, 1, clip, new Stencil(stencilDepth, -1));
        }
    }

    private void AddGraphic(Graphic graphic, in Matrix3x2 toCanvas, float alpha, Vector4 clip, Stencil stencil)
    {
        var isShape = stencil.Change != 0;
        alpha *= graphic.Color.A * graphic.Tint.A;
        // A transparent shape must still change the stencil, so only its position can rule it out.
        if (alpha <= 0 && !isShape || !Overlaps(BoxOf(graphic.Reach, toCanvas), clip))
        {
            return;
        }

        foreach (ref readonly var quad in graphic.Quads)
        {
            var look = new Look(isShape ? null : graphic.Material.OrNull(), quad.Texture, clip, stencil);
            // Only the last call is compared, because joining an earlier one would change the
            // order of painting.
            if (_calls.Count == 0 || _calls[^1].Look != look)
            {
                _calls.Add(new Call(look, _triangles.Count));
            }

            // The alpha already includes the graphic's and the tint's, so only the quad's own is
            // multiplied in: group 0.5, graphic 0.8, opaque tint and quad 0.5 give 0.2.
            Color32 color = isShape
                ? Color.White
                : ((quad.Color ?? graphic.Color) * graphic.Tint).WithAlpha(alpha * (quad.Color?.A ?? 1));
            var first = _vertices.Count;
            AddVertex(Vector2.Transform(quad.LowerLeft, toCanvas), quad.UvMin, color);
            AddVertex(Vector2.Transform(quad.UpperLeft, toCanvas), new Vector2(quad.UvMin.X, quad.UvMax.Y), color);
            AddVertex(Vector2.Transform(quad.UpperRight, toCanvas), quad.UvMax, color);
            AddVertex(Vector2.Transform(quad.LowerRight, toCanvas), new Vector2(quad.UvMax.X, quad.UvMin.Y), color);
            foreach (var corner in s_quadCorners)
            {
                _triangles.Add(first + corner);
            }
        }
    }

    private void AddVertex(Vector2 position, Vector2 uv, Color32 color)
    {
        _vertices.Add(new Vector3(position, 0));
        _uv.Add(uv);
        _colors.Add(color);
    }

    private Material MaterialOf(int call, in Look look)
    {
        var source = look.Material != null ? look.Material : _standard ??= new Material("Zipvale/Canvas");
        // AddTo counts up from 0, so at most one slot is missing. Slots outlast a Build, which
        // lets later frames reuse the copies.
        if (call == _materials.Count)
        {
            _materials.Add(default);
        }

        if (!ReferenceEquals(_materials[call].Source, source) || _materials[call].Version != source.Version)
        {
            _materials[call] = (source, source.Version, new Material(source));
        }

        var material = _materials[call].Copy;
        // Set on every use, since a reused copy may still hold the texture, clip and keywords of
        // another look.
        material.MainTexture = look.Texture != null ? look.Texture : source.MainTexture;
        material.SetVector(s_clipProperty, look.Clip);
        material.SetKeyword("LETTERS", look.Texture is GlyphAtlas);
        material.SetKeyword("SHAPE", look.Stencil.Change != 0);
        return material;
    }

    private static Vector4 BoxOf(Rect rect, in Matrix3x2 m)
    {
        var center = Vector2.Transform(rect.Center, m);
        // Absolute values keep the extents positive under rotation and mirroring: a 100 by 20
        // rectangle turned by 90 degrees gets half extents of 10 and 50.
        var half =
            new Vector2(
                MathF.Abs(m.M11) * rect.Width + MathF.Abs(m.M21) * rect.Height,
                MathF.Abs(m.M12) * rect.Width + MathF.Abs(m.M22) * rect.Height
            ) / 2;
        return new Vector4(center - half, center.X + half.X, center.Y + half.Y);
    }

    private static bool Overlaps(Vector4 a, Vector4 b) => a.X < b.Z && b.X < a.Z && a.Y < b.W && b.Y < a.W;
}
