using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// Lays the paths of a plan: for every stretch, one path for each lane at the height of the rails' top, and one for the
/// bed between the lanes. Each is joined to the paths before and after it. Also adds events at places of the plan.
/// </summary>
internal sealed class TrackLayer
{
    /// <summary>Distance between the points that the curves go through.</summary>
    private const float ControlSpacing = 40;

    private const float LeanSpacing = 45;
    private const float PathPointSpacing = 5;
    private const float MeasureStep = 8;

    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    private static int s_layerCount;

    /// <summary>Part of every path's id, because the previous track may still be loaded.</summary>
    private readonly int _number = ++s_layerCount;

    private readonly TrackPlan _plan;
    private readonly Dictionary<Lane, DynamicMeshTrackPath[]> _paths;

    /// <summary>
    /// For each path, the lengths from its start to places of the plan that are <see cref="MeasureStep"/> apart.
    /// </summary>
    private readonly Dictionary<TrackPath, float[]> _lengths = [];

    public TrackLayer(TrackPlan plan, Transform parent)
    {
        (_plan, Parent) = (plan, parent);
        _paths = s_lanes.ToDictionary(lane => lane, lane => Lay($"{lane} lane", place => RailAt(lane, place)));
        Beds = Lay("Bed", place => plan.At(place).Position);
    }

    public TrackPlan Plan => _plan;

    /// <summary>Parent of everything that belongs to the track.</summary>
    public Transform Parent { get; }

    /// <summary>The middle of the bed, stretch by stretch. No train runs there.</summary>
    public DynamicMeshTrackPath[] Beds { get; }

    public DynamicMeshTrackPath[] PathsOf(Lane lane) => _paths[lane];

    public TrackAttachedEvent AddEvent(string name, Lane lane, float place, Action<TrackAttachedEvent>? author = null)
    {
        var row = _plan.RowAt(place);
        return new SceneObject(name, _paths[lane][row].Transform).AddComponent<TrackAttachedEvent>(trackEvent =>
        {
            trackEvent._trackPath = _paths[lane][row];
            trackEvent._ratioOnPath = RatioOf(_paths[lane][row], row, place);
            author?.Invoke(trackEvent);
        });
    }

    /// <summary>
    /// Creates the track's data for a race. Call it last, when all events exist, because the lanes collect them. The
    /// lanes of a reversed race take only events with the reversed flag.
    /// </summary>
    public RaceUtilities Finish(bool isReversable = false) =>
        new SceneObject("RaceUtilities").AddComponent<RaceUtilities>(utilities =>
        {
            // The race's left lane is the one on the left of the screen, and the cameras look back at the trains.
            utilities._raceLanes = [AddRaceLane(Lane.Right, false), AddRaceLane(Lane.Left, false)];
            if (isReversable)
            {
                // In a reversed race, the lanes change sides.
                utilities._reversedRaceLanes = [AddRaceLane(Lane.Left, true), AddRaceLane(Lane.Right, true)];
            }
        });

    private RaceLane AddRaceLane(Lane lane, bool isReversed)
    {
        var paths = _paths[lane];
        var parent = paths[0].Transform.Parent!;
        return parent.AddComponent<RaceLane>(raceLane =>
        {
            raceLane._isReversed = isReversed;
            (raceLane._startTrackPath, raceLane._secondTrackPath) = (paths[0], paths[isReversed ? ^1 : 1]);
        });
    }

    /// <summary>Returns how far along its bed path a place of the plan lies, as a ratio.</summary>
    public float RatioOnBed(float place) => RatioOf(Beds[_plan.RowAt(place)], _plan.RowAt(place), place);

    public float EndOf(int row) => row + 1 < _plan.Stretches.Count ? _plan.StartOf(row + 1) : _plan.Length;

    /// <summary>
    /// Returns the parts of a path that have rails, as ratios of its length: the whole path, or the parts before and
    /// after a jump.
    /// </summary>
    public List<(float From, float To)> StretchesWithTrack(TrackPath path, int row)
    {
        var (from, to, height) = _plan.Stretches[row].Hop;
        if (height <= 0)
        {
            return [(0, 1)];
        }

        var start = _plan.StartOf(row);
        var gap = (to - from) / 4;
        return [(0, RatioOf(path, row, start + from + gap)), (RatioOf(path, row, start + to - gap), 1)];
    }

    private DynamicMeshTrackPath[] Lay(string name, Func<float, Vector3> course)
    {
        var parent = new SceneObject(name, Parent).Transform;
        DynamicMeshTrackPath[] paths = [.. _plan.Stretches.Select((_, row) => Lay(row))];
        for (var row = 0; row < paths.Length; row++)
        {
            // Joins them in both directions: a train on the start line has its wagons on the previous path.
            TrackPiece.AssignPathAnchors(paths[row]._endAnchor!, paths[(row + 1) % paths.Length]._startAnchor!);
        }

        return paths;

        DynamicMeshTrackPath Lay(int row)
        {
            var holder = new SceneObject($"{name}: {_plan.Stretches[row].Name}", parent);
            var path = holder.AddComponent<DynamicMeshTrackPath>(path =>
            {
                path._id = $"{name} {row + 1} of track {_number}";
                path.CurveDefinition = CurveDefinition.Distance;
                path.PointDistance = PathPointSpacing;
                path.Points = Curve(course, row);
                path._areTipsInitialized = true;
                path._startAnchor = Tip(path, path.Points[0], path.Points[0] - path.Points[1]);
                path._endAnchor = Tip(path, path.Points[^1], path.Points[^1] - path.Points[^2]);
            });
            _lengths[path] = Measure(course, row);
            path._normals = Leans(path, row);
            // Meshes along the path need its points before the path's `OnCreate` runs.
            path.UpdateLength();
            path.UpdateTipsNormals();
            return path;

            TrackAnchor Tip(TrackPath path, Vector3 at, Vector3 outwards)
            {
                var tip = new SceneObject("Tip", holder.Transform);
                tip.Transform.SetPositionAndRotation(at, Rotations.Look(outwards));
                return tip.AddComponent<TrackAnchor>(anchor => anchor._paths = [path]);
            }
        }
    }

    private List<Vector3> Curve(Func<float, Vector3> course, int row)
    {
        var (from, to) = (_plan.StartOf(row), EndOf(row));
        var steps = (int)MathF.Ceiling((to - from) / ControlSpacing);
        var step = (to - from) / steps;
        var points = new List<Vector3>();
        for (var i = 0; i <= steps; i++)
        {
            // The last point of a lap is its first one, exactly.
            var place = i == steps && to >= _plan.Length && !_plan.IsOpen ? 0 : from + i * step;
            var handle = (course(place + 1) - course(place - 1)) / 2 * (step / 3);
            if (i > 0)
            {
                points.Add(course(place) - handle);
            }

            points.Add(course(place));
            if (i < steps)
            {
                points.Add(course(place) + handle);
            }
        }

        return points;
    }

    private List<NormalData> Leans(TrackPath path, int row)
    {
        var (from, to) = (_plan.StartOf(row), EndOf(row));
        var leans = new List<NormalData> { new(isLocked: true) };
        var steps = (int)MathF.Ceiling((to - from) / LeanSpacing);
        for (var i = 1; i < steps; i++)
        {
            var place = from + (to - from) * i / steps;
            // The heading has to be included, because otherwise a lean would be a climb where the track runs along x.
            var angles = Rotations.ToEuler(_plan.At(place).Rotation) with
            {
                X = 0,
            };
            leans.Add(new NormalData { _normal = angles, _ratio = RatioOf(path, row, place) });
        }

        leans.Add(new NormalData(isLocked: true));
        return leans;
    }

    private Vector3 RailAt(Lane lane, float place)
    {
        var at = _plan.At(place, lane);
        return at.Position + at.Up * Railway.RailTop;
    }

    private float[] Measure(Func<float, Vector3> course, int row)
    {
        var (from, to) = (_plan.StartOf(row), EndOf(row));
        var lengths = new float[(int)MathF.Ceiling((to - from) / MeasureStep) + 1];
        var before = course(from);
        for (var i = 1; i < lengths.Length; i++)
        {
            var after = course(MathF.Min(from + i * MeasureStep, to));
            lengths[i] = lengths[i - 1] + Vector3.Distance(before, after);
            before = after;
        }

        return lengths;
    }

    private float RatioOf(TrackPath path, int row, float place)
    {
        var lengths = _lengths[path];
        var steps = (place - _plan.StartOf(row)) / MeasureStep;
        var before = Math.Clamp((int)steps, 0, lengths.Length - 2);
        // The last step is a short one.
        var step = MathF.Min((before + 1) * MeasureStep, EndOf(row) - _plan.StartOf(row)) / MeasureStep - before;
        return Interpolation.Lerp(lengths[before], lengths[before + 1], (steps - before) / step) / lengths[^1];
    }
}
