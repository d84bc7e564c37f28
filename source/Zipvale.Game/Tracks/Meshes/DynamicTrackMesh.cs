using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The visible parts of a track path: cross-sections drawn along it, which meet those of the paths that it leads to,
/// and props that are repeated beside it.
/// </summary>
public sealed class DynamicTrackMesh : BasePathRenderer
{
    /// <summary>Number of props that are drawn or culled together.</summary>
    private const int BatchSize = 20;

    internal List<TrackMeshData> _meshExtrusionRenderers = [];
    internal List<TrackPropsData> _trackProps = [];

    /// <summary>Whether props are drawn in batches; otherwise every prop is a separate object.</summary>
    internal bool _combineProps = true;

    [Stored]
    private List<SceneObject> _propContainers = [];

    private readonly record struct Placement(Vector3 Position, Quaternion Rotation, float Stretch);

    public List<TrackMeshData> MeshExtrusionRenderers => _meshExtrusionRenderers;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Repeated here, because no path could be found while the scene was being built.
        ConnectToOtherPathsMeshes();
    }

    public override void UpdateMesh()
    {
        base.UpdateMesh();
        UpdateTrackDatas();
        _meshExtrusionRenderers.ForEach(static data => data.MeshExtrusionRenderer.OrNull()?.UpdateMesh());
        ConnectToOtherPathsMeshes();
    }

    /// <summary>Gives each renderer the path, the definition and its own offset.</summary>
    public void UpdateTrackDatas()
    {
        foreach (var (renderer, offset) in _meshExtrusionRenderers)
        {
            if (renderer != null)
            {
                renderer.SetPath(_path);
                renderer.SetVertexOffset(offset);
                renderer.SetTrackDefinition(_trackDefinition);
                renderer.Initialize();
            }
        }
    }

    /// <summary>
    /// Places all props again. `ratioDict` holds, by the name of each prop, the distance from the start of this path to
    /// its first copy. It is then updated for the next path, so that the spacing continues across the joint.
    /// </summary>
    public void BakeProps(Dictionary<string, float> ratioDict)
    {
        ClearProps();
        foreach (var props in _trackProps)
        {
            var name = props.PropsTemplate.Name;
            if (ratioDict.TryAdd(name, 0))
            {
                props.PropsTemplate.RestartTints();
            }

            ratioDict[name] = PlaceProps(props, ratioDict[name]);
        }
    }

    public void ClearProps()
    {
        foreach (var container in _propContainers)
        {
            if (container != null)
            {
                DestroyNow(container);
            }
        }

        _propContainers.Clear();
    }

    private float PlaceProps(TrackPropsData props, float startDistance)
    {
        var template = props.PropsTemplate;
        template.Initialize();
        var spacing = template.Length + props.SpacingOnTrack;
        if (spacing <= 0)
        {
            Log.Warning($"{template} leaves no room for the next one.", this);
            return startDistance;
        }

        var placements = new List<Placement>();
        var ratio = startDistance / _path!.Length;
        for (; ratio < props.EndRatio; ratio += spacing / _path.Length)
        {
            if (ratio >= props.StartRatio)
            {
                placements.Add(PlacementAt(ratio, props, spacing));
            }
        }

        Show(template, placements);
        return MathF.Max(ratio - 1, 0) * _path.Length;
    }

    private Placement PlacementAt(float ratio, TrackPropsData props, float spacing)
    {
        var template = props.PropsTemplate;
        var offset = template.OverrideTrackOffset ? template.TrackOffsetOverride : props.TrackOffset;
        var half = spacing / 2 / _path!.Length;
        var (from, to) = (MathF.Max(ratio - half, 0), MathF.Min(ratio + half, 1));
        var stretch = template._fillsSpacing
            ? Vector3.Distance(PointAt(from), PointAt(to)) / ((to - from) * _path.Length)
            : 1;
        return new Placement(PointAt(ratio), _path.GetRotation(ratio), stretch);

        Vector3 PointAt(float ratio) =>
            _path.GetPointOnPath(ratio) + Vector3.Transform(offset, _path.GetRotation(ratio));
    }

    private void Show(TrackProp template, List<Placement> placements)
    {
        var name = template.Name + (_combineProps ? "_COMBINED_container" : " container");
        var container = new SceneObject(name, Transform);
        _propContainers.Add(container);
        if (_combineProps)
        {
            foreach (var batch in placements.Chunk(BatchSize))
            {
                GenerateCombinedMeshes(template, batch, container.Transform);
            }

            return;
        }

        foreach (var (position, rotation, stretch) in placements)
        {
            var prop = SceneObject.Copy(template.SceneObject, position, rotation, container.Transform);
            prop.Transform.LocalScale *= new Vector3(1, 1, stretch);
            prop.SetActive(true);
        }
    }

    /// <summary>
    /// Draws copies of one mesh instead of merging them into one: the copies need a single draw call, however many
    /// batches there are, while merged meshes would need one for each batch.
    /// </summary>
    private static void GenerateCombinedMeshes(TrackProp template, Placement[] batch, Transform container)
    {
        var filter = template.SceneObject.GetComponentInChildren<MeshFilter>(includeInactive: true);
        if (filter == null)
        {
            return;
        }

        var look = filter.GetComponent<MeshRenderer>()!;
        var back = Quaternion.Inverse(template.Transform.Rotation);
        var offset = Vector3.Transform(filter.Transform.Position - template.Transform.Position, back);
        var turn = back * filter.Transform.Rotation;
        var combined = new SceneObject("CombinedTrackPiece_GENERATED", container).AddComponent<ScatteredMeshes>();
        combined.Transform.SetPositionAndRotation(Vector3.Zero, Quaternion.Identity);
        combined.Mesh = filter.SharedMesh;
        combined.SharedMaterial = look.SharedMaterial;
        combined.CastsShadow = look.CastsShadow;
        combined.MaxDistance = template._seenFrom;
        combined.CellSize = float.PositiveInfinity;
        foreach (var (position, rotation, stretch) in batch)
        {
            combined.Placements.Add(
                new ScatteredMesh(
                    position + Vector3.Transform(offset, rotation),
                    rotation * turn,
                    filter.Transform.WorldScale * new Vector3(1, 1, stretch),
                    template.NextTint()
                )
            );
        }
    }

    private void ConnectToOtherPathsMeshes()
    {
        if (_path == null || TrackController.IsInstanceNull)
        {
            return;
        }

        foreach (var id in _path.ConnectingPaths)
        {
            var path = TrackController.Instance.GetTrackPath(id).OrNull() as DynamicMeshTrackPath;
            if (path != null && path.PathRenderer is DynamicTrackMesh other)
            {
                ConnectTo(other, path);
            }
        }
    }

    private void ConnectTo(DynamicTrackMesh other, TrackPath path)
    {
        var joints = (
            from anchor in _path!.Anchors
            from otherAnchor in path.Anchors
            where anchor.Position.IsNear(otherAnchor.Position)
            select (IsStart: anchor == _path.StartAnchor, IsOtherStart: otherAnchor == path.StartAnchor)
        ).ToArray();
        // Where two starts or two ends meet, the left side of one mesh would be joined with the other's right side.
        if (joints is not [var (isStart, isOtherStart)] || isStart == isOtherStart)
        {
            return;
        }

        foreach (var (renderer, _) in _meshExtrusionRenderers)
        {
            if (renderer != null)
            {
                TryConnectMeshRenderers(renderer, other, isStart);
            }
        }
    }

    /// <summary>Joins a mesh with the nearest one of the same cross-section.</summary>
    private static void TryConnectMeshRenderers(MeshExtrusionRenderer current, DynamicTrackMesh other, bool isStart)
    {
        var cap = current.GetBorderVertices(worldSpace: true, isStart);
        var (nearest, nearestCap, nearestDistance) = (default(MeshExtrusionRenderer), cap, float.MaxValue);
        foreach (var (candidate, _) in other._meshExtrusionRenderers)
        {
            if (candidate == null || candidate._silhouetteShape != current._silhouetteShape)
            {
                continue;
            }

            var candidateCap = candidate.GetBorderVertices(worldSpace: true, !isStart);
            var distance = Vector3.Distance(GetVertexAverage(cap), GetVertexAverage(candidateCap));
            if (candidateCap.Count == cap.Count && distance < nearestDistance)
            {
                (nearest, nearestCap, nearestDistance) = (candidate, candidateCap, distance);
            }
        }

        // A larger distance is a gap on purpose.
        if (nearest != null && nearestDistance <= TrackConfig.GetTrackPieceSnapDistance())
        {
            current.Approach(cap, nearestCap);
            nearest.Approach(nearestCap, cap);
        }
    }

    private static Vector3 GetVertexAverage(List<(int Index, Vector3 Position)> vertices) =>
        vertices.Aggregate(Vector3.Zero, static (sum, vertex) => sum + vertex.Position) / vertices.Count;
}
