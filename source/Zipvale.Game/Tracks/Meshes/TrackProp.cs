using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Something that is repeated along the paths of a track, such as sleepers: all of a kind are drawn together.</summary>
[Requires(typeof(ScatteredMeshes))]
public sealed class TrackProp : Component
{
    /// <summary>From the middle of one to the middle of the next, in world units.</summary>
    internal float _spacingOnTrack = 1;

    /// <summary>Where it stands: to the right of the path, above it, and ahead.</summary>
    internal Vector3 _trackOffset;

    /// <summary>Grows or shrinks along the track, so that a row of them closes up in bends.</summary>
    internal bool _fillsSpacing;

    /// <summary>Colours that take turns.</summary>
    internal Color32[] _tints = [Color32.White];

    private List<ScatteredMesh> Placements => GetComponent<ScatteredMeshes>()!.Placements;

    /// <summary>
    /// Places them along the parts of a path that are given as ratios, the first so far behind the path's start. What is
    /// returned is the same for the next path: over the joint they go on as if there were none.
    /// </summary>
    public float PlaceAlong(TrackPath path, List<(float From, float To)> stretches, float startDistance)
    {
        var distance = startDistance;
        for (; distance < path.Length; distance += _spacingOnTrack)
        {
            var ratio = distance / path.Length;
            if (stretches.Exists(stretch => stretch.From <= ratio && ratio <= stretch.To))
            {
                PlaceAt(path, ratio);
            }
        }

        return distance - path.Length;
    }

    private void PlaceAt(TrackPath path, float ratio)
    {
        var half = _spacingOnTrack / 2 / path.Length;
        var (from, to) = (MathF.Max(ratio - half, 0), MathF.Min(ratio + half, 1));
        var stretch = _fillsSpacing
            ? Vector3.Distance(PointAt(path, from), PointAt(path, to)) / ((to - from) * path.Length)
            : 1;
        Placements.Add(
            new ScatteredMesh(
                PointAt(path, ratio),
                MeshExtrusion.RotationAt(path, ratio),
                new Vector3(1, 1, stretch),
                _tints[Placements.Count % _tints.Length]
            )
        );
    }

    private Vector3 PointAt(TrackPath path, float ratio) =>
        path.GetPointOnPath(ratio) + Vector3.Transform(_trackOffset, MeshExtrusion.RotationAt(path, ratio));
}
