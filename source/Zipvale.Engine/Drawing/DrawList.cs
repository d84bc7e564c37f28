using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// The draw calls of one camera, or of the sun's shadow map. Opaque objects are sorted so that equal meshes with
/// equal materials are drawn in one instanced call; transparent ones by queue, then from far to near.
/// </summary>
public sealed class DrawList
{
    private const int FirstSeeThroughQueue = 3000;

    private static readonly Stack<DrawList> s_free = new();
    private static readonly GpuObject s_instanceBuffer = new(GpuObject.Kind.Buffer);

    private Item[] _items = new Item[256];
    private ulong[] _keys = new ulong[256];
    private int[] _order = new int[256];
    private GpuInstance[] _instances = new GpuInstance[1024];
    private GpuInstance[] _sorted = new GpuInstance[1024];
    private int _itemCount;
    private int _instanceCount;

    private DrawList() { }

    private record struct Item(
        Mesh Mesh,
        Material Material,
        int First,
        int Count,
        bool IsMirrored,
        int Level,
        MeshPart? Part = null
    );

    /// <summary>The viewer's position, also while shadows are collected.</summary>
    public Vector3 Eye { get; private set; }

    public Vector3 Forward { get; private set; }

    /// <summary>True while only shadow casters are collected.</summary>
    public bool IsForShadows { get; private set; }

    /// <summary>Whether any material receives the sun's shadow.</summary>
    internal bool HasLit { get; private set; }

    internal Frustum Frustum { get; private set; }

    /// <summary>
    /// The largest error that simplified meshes may have; with 0, the default, no mesh is simplified.
    /// </summary>
    internal MeshTolerance Tolerance { get; set; }

    /// <summary>Selects the shadows that are needed; set only while shadow casters are collected.</summary>
    internal ShadowNeed? Shadows { get; set; }

    public bool Sees(in Bounds bounds) => Frustum.Sees(bounds) && Shadows?.Wants(bounds) != false;

    /// <summary>Adds a mesh at a place.</summary>
    /// <param name="depth">The distance by which transparent objects are sorted; null uses the mesh's centre.</param>
    public void Add(Mesh mesh, Material material, in Matrix4x4 placement, Color32? tint = null, float? depth = null)
    {
        if (!Wants(mesh, material))
        {
            return;
        }

        var first = Reserve(1);
        _instances[first] = new GpuInstance(placement, tint ?? Color32.White);
        var middle = Vector3.Transform(mesh.Bounds.Center, placement);
        var level = IsSimplified(mesh, material)
            ? LevelOf(mesh, mesh.Bounds.Transformed(placement), _instances[first].Scale)
            : 0;
        AddItem(
            new Item(mesh, material, first, 1, placement.GetDeterminant() < 0, level),
            depth ?? Vector3.Dot(middle - Eye, Forward)
        );
    }

    internal bool Wants(Mesh mesh, Material material) =>
        mesh.Triangles.Length > 0
        && (!IsForShadows || material.Shader.Source.IsLit && material.Queue < FirstSeeThroughQueue);

    /// <summary>Adds many instances of a mesh, which are sorted as one object.</summary>
    internal void Add(
        Mesh mesh,
        Material material,
        ReadOnlySpan<GpuInstance> copies,
        float depth,
        bool areMirrored = false
    )
    {
        if (copies.IsEmpty)
        {
            return;
        }

        if (IsSimplified(mesh, material))
        {
            AddEach(mesh, material, copies, depth, areMirrored);
            return;
        }

        var first = Reserve(copies.Length);
        copies.CopyTo(_instances.AsSpan(first));
        AddItem(new Item(mesh, material, first, copies.Length, areMirrored, 0), depth);
    }

    /// <summary>
    /// Adds some of a mesh's triangles. Transparent parts of equal depth are drawn in the order of the calls.
    /// </summary>
    internal void Add(Mesh mesh, MeshPart part, Material material, in Matrix4x4 placement)
    {
        var first = Reserve(1);
        _instances[first] = new GpuInstance(placement, Color32.White);
        AddItem(new Item(mesh, material, first, 1, false, 0, part), Vector3.Dot(placement.Translation - Eye, Forward));
    }

    internal static DrawList Rent(Vector3 eye, Vector3 forward, in Frustum frustum, bool isForShadows)
    {
        var list = s_free.TryPop(out var free) ? free : new DrawList();
        list.Eye = eye;
        list.Forward = forward;
        list.Frustum = frustum;
        list.IsForShadows = isForShadows;
        list.HasLit = false;
        list.Shadows = null;
        list.Tolerance = default;
        return list;
    }

    internal void Return()
    {
        Array.Clear(_items, 0, _itemCount);
        _itemCount = 0;
        _instanceCount = 0;
        s_free.Push(this);
    }

    /// <summary>Collects from every renderer that the viewer can see.</summary>
    internal void Collect(int layerMask)
    {
        foreach (var renderer in Renderer.Active)
        {
            if (
                renderer is not null
                && (layerMask & 1 << renderer.SceneObject.Layer) != 0
                && (!IsForShadows || renderer.CastsShadow)
                && Sees(renderer.Bounds)
            )
            {
                renderer.Draw(this);
            }
        }
    }

    /// <summary>Draws everything, with each object's material or with one for all.</summary>
    internal unsafe void Flush(GL gl, Material? common = null)
    {
        if (_itemCount == 0)
        {
            return;
        }

        Array.Sort(_keys, _order, 0, _itemCount);
        if (_sorted.Length < _instanceCount)
        {
            _sorted = new GpuInstance[_instances.Length];
        }

        var total = 0;
        for (var i = 0; i < _itemCount; i++)
        {
            ref readonly var item = ref _items[_order[i]];
            _instances.AsSpan(item.First, item.Count).CopyTo(_sorted.AsSpan(total));
            total += item.Count;
        }

        s_instanceBuffer.Ensure();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, s_instanceBuffer.Handle);
        fixed (GpuInstance* first = _sorted)
        {
            gl.BufferData(
                BufferTargetARB.ArrayBuffer,
                (nuint)(total * sizeof(GpuInstance)),
                first,
                BufferUsageARB.StreamDraw
            );
        }

        var start = 0;
        for (var i = 0; i < _itemCount; )
        {
            ref readonly var item = ref _items[_order[i]];
            var count = item.Count;
            DrawState.Use(gl, common ?? item.Material, item.IsMirrored);
            for (i++; i < _itemCount && IsSameCall(item, _items[_order[i]], common is not null); i++)
            {
                count += _items[_order[i]].Count;
            }

            item.Mesh.Gpu.Bind(gl, item.Mesh);
            // If the mesh has changed, its vertex buffer was uploaded and is still bound.
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, s_instanceBuffer.Handle);
            GpuInstance.PointTo(gl, start);
            if (item.Part is { } part)
            {
                part.Stencil.Begin(gl);
                item.Mesh.Gpu.Draw(gl, part.FirstIndex, part.IndexCount, count);
                part.Stencil.End(gl);
            }
            else
            {
                item.Mesh.Gpu.Draw(gl, item.Level, count);
            }

            start += count;
        }
    }

    private static bool IsSameCall(in Item a, in Item b, bool hasCommonMaterial) =>
        ReferenceEquals(a.Mesh, b.Mesh)
        && a.Part is null
        && a.IsMirrored == b.IsMirrored
        && a.Level == b.Level
        && (hasCommonMaterial || a.Material.Program.DrawsAlike(a.Material, b.Material));

    private bool IsSimplified(Mesh mesh, Material material) =>
        Tolerance != default && material.IsSimplifiable && mesh.Levels.Update();

    private int LevelOf(Mesh mesh, in Bounds bounds, float scale) =>
        mesh.Levels.Within(Tolerance.For(bounds, Eye) / (scale * mesh.Precision));

    /// <summary>Adds those copies that are seen, each at its own level.</summary>
    private void AddEach(Mesh mesh, Material material, ReadOnlySpan<GpuInstance> copies, float depth, bool areMirrored)
    {
        var firstItem = _itemCount;
        foreach (ref readonly var copy in copies)
        {
            var bounds = copy.Place(mesh.Bounds);
            if (!Sees(bounds))
            {
                continue;
            }

            var index = Reserve(1);
            _instances[index] = copy;
            var level = LevelOf(mesh, bounds, copy.Scale);
            if (_itemCount > firstItem && _items[_itemCount - 1].Level == level)
            {
                _items[_itemCount - 1].Count++;
            }
            else
            {
                AddItem(new Item(mesh, material, index, 1, areMirrored, level), depth);
            }
        }
    }

    private int Reserve(int count)
    {
        var first = _instanceCount;
        _instanceCount += count;
        if (_instances.Length < _instanceCount)
        {
            Array.Resize(ref _instances, (int)BitOperations.RoundUpToPowerOf2((uint)_instanceCount));
        }

        return first;
    }

    private void AddItem(Item item, float depth)
    {
        if (_itemCount == _items.Length)
        {
            Array.Resize(ref _items, _itemCount * 2);
            Array.Resize(ref _keys, _itemCount * 2);
            Array.Resize(ref _order, _itemCount * 2);
        }

        _items[_itemCount] = item;
        _order[_itemCount] = _itemCount;
        _keys[_itemCount] = Key(item, depth, _itemCount);
        _itemCount++;
        HasLit |= item.Material.Shader.Source.IsLit;
    }

    /// <summary>
    /// Returns a sort key: by queue, then for opaque objects by material, mesh, level and from near to far, and for
    /// transparent ones from far to near, and at equal depth in the order in which they were added. Shadow casters are
    /// sorted by mesh and level only.
    /// </summary>
    private ulong Key(in Item item, float depth, int index)
    {
        var mirrored = item.IsMirrored ? 1u : 0u;
        if (IsForShadows)
        {
            return (ulong)(uint)item.Mesh.Number << 5 | mirrored << 4 | (uint)item.Level;
        }

        // A sort key that is larger for nearer objects, also behind the viewer.
        var bits = BitConverter.SingleToUInt32Bits(depth);
        var nearness = (bits & 0x80000000) != 0 ? bits : ~bits & 0x7FFFFFFF;
        var queue = (ulong)Math.Clamp(item.Material.Queue, 0, 8191) << 51;
        return item.Material.Queue >= FirstSeeThroughQueue
            ? queue | (ulong)nearness << 19 | (uint)index & 0x7FFFF
            : queue
                | (ulong)(item.Material.Number & 0xFFFF) << 35
                | (ulong)((uint)item.Mesh.Number << 1 & 0xFFFF | mirrored) << 19
                | (uint)item.Level << 15
                | ~nearness >> 17;
    }
}

/// <summary>Selects the objects whose shadows a square of the shadow map needs.</summary>
/// <param name="Seen">The camera's view as far as shadows go.</param>
/// <param name="Fall">How far, along the light, a shadow falls at most before it meets the ground.</param>
/// <param name="Finer">
/// The finer square, which already holds the shadows of all objects that lie entirely between its sides.
/// </param>
internal readonly record struct ShadowNeed(Frustum Seen, Vector3 Fall, Frustum? Finer)
{
    public bool Wants(in Bounds bounds) => Seen.SeesMoved(bounds, Fall) && Finer?.EnclosesSideways(bounds) != true;
}
