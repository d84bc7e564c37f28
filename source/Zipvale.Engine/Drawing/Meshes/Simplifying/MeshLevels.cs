namespace Zipvale.Engine;

/// <summary>
/// The simpler versions of a mesh, for devices that cannot draw all of it. They are computed on a worker thread when
/// first needed; until then, and for meshes that keep changing, there is only level 0, the mesh itself.
/// </summary>
internal sealed class MeshLevels(Mesh mesh)
{
    /// <summary>
    /// The largest number of simpler levels: together with level 0, they must fit into the sort key of draw calls.
    /// </summary>
    public const int MaxCount = 15;

    private const int FewestTriangles = 16;
    private const int MostAttempts = 2;

    private static readonly MeshSimplifier s_simplifier = new();
    private static readonly TaskFactory s_inTurn = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    private Task<List<SimplerMesh>>? _making;
    private int _attempts;

    /// <summary>Level 1 and those after it.</summary>
    public List<SimplerMesh> Simpler { get; private set; } = [];

    /// <summary>Starts computing the simpler levels, unless that has been done.</summary>
    public void Prepare()
    {
        if (_making is null && _attempts < MostAttempts && mesh.Triangles.Length >= FewestTriangles * 3)
        {
            _attempts++;
            // The bounds are computed now, because the worker thread must only read the mesh.
            _ = mesh.Bounds;
            _making = Make(mesh);
        }
    }

    /// <summary>
    /// Applies the finished result; a scripted run waits for it. True when there is any simpler level.
    /// </summary>
    public bool Update()
    {
        Prepare();
        if (_making is { } making && (making.IsCompleted || Time.IsScripted) && making.Result != Simpler)
        {
            Simpler = making.Result;
            mesh.Gpu.AreIndicesOutdated = true;
        }

        return Simpler.Count > 0;
    }

    /// <summary>Returns the coarsest level whose error does not exceed the given one.</summary>
    public int Within(float error)
    {
        var level = 0;
        while (level < Simpler.Count && Simpler[level].Error <= error)
        {
            level++;
        }

        return level;
    }

    /// <summary>Discards the simpler levels, also those still being computed, because the mesh has changed.</summary>
    public void Forget()
    {
        if (_making is not null)
        {
            (_making, Simpler) = (null, []);
        }
    }

    private static Task<List<SimplerMesh>> Make(Mesh mesh) => s_inTurn.StartNew(() => s_simplifier.Simplify(mesh));
}
