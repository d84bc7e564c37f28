using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Many copies of one mesh, such as the trees and flowers of a landscape, drawn together. Copies far away may use a
/// simpler mesh, and those at the limit shrink away instead of vanishing.
/// </summary>
public sealed class ScatteredMeshes : Renderer
{
    /// <summary>The last part of <see cref="MaxDistance"/>, as a share of it, over which copies shrink.</summary>
    private const float FadeShare = 0.15f;

    private readonly List<Cell> _cells = [];
    private GpuInstance[] _copies = [];
    private GpuInstance[] _near = [];
    private GpuInstance[] _far = [];
    private Bounds _localBounds;
    private Mesh? _builtFrom;
    private int _builtVersion = -1;
    private int _builtCount = -1;

    [Stored]
    private List<ScatteredMesh> _placements = [];

    private readonly record struct Cell(int First, int Count, Bounds Bounds, bool IsMirrored);

    /// <summary>
    /// Read it anew for each change, but not in every frame: after each read, the next frame sorts all copies again.
    /// </summary>
    public List<ScatteredMesh> Placements
    {
        get
        {
            _builtCount = -1;
            return _placements;
        }
    }

    public Mesh? Mesh { get; set; }

    /// <summary>The simpler mesh, used from <see cref="FarFrom"/> on.</summary>
    public Mesh? FarMesh { get; set; }

    public float FarFrom { get; set; } = 60;

    /// <summary>Side of the square cells by which copies are culled.</summary>
    public float CellSize { get; set; } = 24;

    /// <summary>Nothing is drawn further away from the camera than this.</summary>
    public float MaxDistance { get; set; } = 400;

    public override Bounds LocalBounds
    {
        get
        {
            Build();
            return _localBounds;
        }
    }

    public void Add(Vector3 position, float angle = 0, float scale = 1, Color32? tint = null) =>
        _placements.Add(
            new ScatteredMesh(position, Rotations.FromEuler(0, angle, 0), new Vector3(scale), tint ?? Color32.White)
        );

    protected internal override void Draw(DrawList list)
    {
        if (Mesh == null || SharedMaterial == null || !list.Wants(Mesh, SharedMaterial))
        {
            return;
        }

        Build();
        var farMesh = FarMesh != null ? FarMesh : Mesh;
        var farFrom =
            FarMesh == null ? float.MaxValue
            // Shadows are too soft to show which mesh casts them.
            : list.IsForShadows ? 0
            : FarFrom;
        var fadeFrom = MaxDistance * (1 - FadeShare);
        foreach (var cell in _cells)
        {
            if (!list.Sees(cell.Bounds))
            {
                continue;
            }

            var reach = cell.Bounds.Extents.Length();
            var middle = Vector3.Distance(cell.Bounds.Center, list.Eye);
            var (least, most) = (middle - reach, middle + reach);
            if (least > MaxDistance)
            {
                continue;
            }

            var copies = _copies.AsSpan(cell.First, cell.Count);
            var depth = Vector3.Dot(cell.Bounds.Center - list.Eye, list.Forward);
            if (most < fadeFrom && (most < farFrom || least >= farFrom))
            {
                list.Add(least >= farFrom ? farMesh : Mesh, SharedMaterial, copies, depth, cell.IsMirrored);
                continue;
            }

            var (nearCount, farCount) = Sort(copies, list.Eye, farFrom, fadeFrom);
            list.Add(Mesh, SharedMaterial, _near.AsSpan(0, nearCount), depth, cell.IsMirrored);
            list.Add(farMesh, SharedMaterial, _far.AsSpan(0, farCount), depth, cell.IsMirrored);
        }
    }

    private protected override void PrepareLevels()
    {
        Mesh?.Levels.Prepare();
        FarMesh?.Levels.Prepare();
    }

    /// <summary>
    /// Splits the copies of a cell at the limits into those drawn near, those drawn far, and those not drawn.
    /// </summary>
    private (int Near, int Far) Sort(ReadOnlySpan<GpuInstance> copies, Vector3 eye, float farFrom, float fadeFrom)
    {
        var (near, far) = (0, 0);
        foreach (ref readonly var copy in copies)
        {
            var distance = Vector3.Distance(copy.Position, eye);
            if (distance >= MaxDistance)
            {
                continue;
            }

            var drawn = copy;
            if (distance > fadeFrom)
            {
                drawn.Shrink((MaxDistance - distance) / (MaxDistance - fadeFrom));
            }

            if (distance < farFrom)
            {
                _near[near++] = drawn;
            }
            else
            {
                _far[far++] = drawn;
            }
        }

        return (near, far);
    }

    /// <summary>Sorts the placements into cells, when any may have changed or the object has moved.</summary>
    private void Build()
    {
        var isBuilt =
            ReferenceEquals(_builtFrom, Mesh) && _builtVersion == Transform.Version && _builtCount == _placements.Count;
        if (isBuilt || Mesh == null)
        {
            return;
        }

        _builtFrom = Mesh;
        _builtVersion = Transform.Version;
        _builtCount = _placements.Count;
        _cells.Clear();
        _copies = new GpuInstance[_placements.Count];
        _localBounds = default;
        var toWorld = Transform.LocalToWorld;
        var isMirrored = toWorld.GetDeterminant() < 0;
        var size = Mesh.Bounds;
        var next = 0;
        var largest = 0;
        foreach (var cell in _placements.GroupBy(placement => (CellOf(placement.Position), placement.IsMirrored)))
        {
            var first = next;
            Bounds? local = null;
            foreach (var placement in cell)
            {
                var matrix = placement.ToMatrix();
                var box = size.Transformed(matrix);
                local = local?.Including(box) ?? box;
                _copies[next++] = new GpuInstance(matrix * toWorld, placement.Tint);
            }

            _localBounds = first == 0 ? local!.Value : _localBounds.Including(local!.Value);
            _cells.Add(
                new Cell(first, next - first, local.Value.Transformed(toWorld), cell.Key.IsMirrored != isMirrored)
            );
            largest = Math.Max(largest, next - first);
        }

        _near = new GpuInstance[largest];
        _far = new GpuInstance[largest];
    }

    private (int, int) CellOf(Vector3 position) =>
        ((int)MathF.Floor(position.X / CellSize), (int)MathF.Floor(position.Z / CellSize));
}

/// <summary>One copy of a scattered mesh; the tint is multiplied with its colours.</summary>
public readonly record struct ScatteredMesh(Vector3 Position, Quaternion Rotation, Vector3 Scale, Color32 Tint)
{
    internal bool IsMirrored => Scale.X * Scale.Y * Scale.Z < 0;

    internal Matrix4x4 ToMatrix()
    {
        var matrix = Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation);
        matrix.Translation = Position;
        return matrix;
    }
}
