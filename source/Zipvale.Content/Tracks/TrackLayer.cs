using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// Lays the lanes of a plan: for every stretch one path a lane, at the height of the rails' top, joined to those before and
/// behind it. Then it puts events beside places of the plan.
/// </summary>
internal sealed class TrackLayer
{
    /// <summary>Distance between the points that the curves go through.</summary>
    private const float ControlSpacing = 40;

    private const float LeanSpacing = 45;
    private const float PathPointSpacing = 5;

    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    private readonly TrackPlan _plan;
    private readonly Transform _root = new SceneObject("Track").Transform;
    private readonly Dictionary<Lane, TrackPath[]> _paths = [];

    public TrackLayer(TrackPlan plan)
    {
        _plan = plan;
        foreach (var lane in s_lanes)
        {
            var parent = new SceneObject($"{lane} lane", _root).Transform;
            _paths[lane] = [.. plan.Stretches.Select((stretch, row) => Lay(lane, row, parent))];
        }
    }

    public TrackPath[] PathsOf(Lane lane) => _paths[lane];

    /// <summary>An event on both lanes, abreast of a place of the plan; `author` says for each what happens there.</summary>
    public void AddEvent(string name, float place, Action<TrackAttachedEvent, Lane> author)
    {
        foreach (var lane in s_lanes)
        {
            AddEvent(name, lane, place, trackEvent => author(trackEvent, lane));
        }
    }

    public TrackAttachedEvent AddEvent(string name, Lane lane, float place, Action<TrackAttachedEvent>? author = null)
    {
        var row = _plan.RowAt(place);
        var start = _plan.StartOf(row);
        return new SceneObject(name, _paths[lane][row].Transform).AddComponent<TrackAttachedEvent>(trackEvent =>
        {
            trackEvent._trackPath = _paths[lane][row];
            trackEvent._ratioOnPath = LengthBetween(lane, start, place) / LengthBetween(lane, start, EndOf(row));
            author?.Invoke(trackEvent);
        });
    }

    /// <summary>What a race asks for. Comes last, when all events are there.</summary>
    public RaceUtilities Finish() =>
        new SceneObject("RaceUtilities").AddComponent<RaceUtilities>(utilities =>
            utilities._raceLanes = [
                .. s_lanes.Select(lane =>
                    _paths[lane]
                        [0]
                        .Transform.Parent!.AddComponent<RaceLane>(raceLane =>
                            (raceLane._startTrackPath, raceLane._secondTrackPath) = (_paths[lane][0], _paths[lane][1])
                        )
                ),
            ]
        );

    private TrackPath Lay(Lane lane, int row, Transform parent)
    {
        var count = _plan.Stretches.Count;
        var (from, to) = (_plan.StartOf(row), EndOf(row));
        var holder = new SceneObject($"{lane} {_plan.Stretches[row].Name}", parent);
        return holder.AddComponent<TrackPath>(path =>
        {
            path._id = Id(row);
            // Both ways: a train that stands on the start line has its wagons on the path before.
            path._connectingPaths = [Id((row + 1) % count), Id((row + count - 1) % count)];
            path.CurveDefinition = CurveDefinition.Distance;
            path.PointDistance = PathPointSpacing;
            path.Points = Curve(lane, from, to);
            path._startAnchor = Tip(path.Points[0], path.Points[0] - path.Points[1]);
            path._endAnchor = Tip(path.Points[^1], path.Points[^1] - path.Points[^2]);
            path._normals = Leans(lane, from, to);
        });

        string Id(int number) => $"{lane} {number + 1}";

        TrackAnchor Tip(Vector3 at, Vector3 outwards)
        {
            var tip = new SceneObject("Tip", holder.Transform);
            tip.Transform.SetPositionAndRotation(at, Rotations.Look(outwards));
            return tip.AddComponent<TrackAnchor>();
        }
    }

    private List<Vector3> Curve(Lane lane, float from, float to)
    {
        var steps = (int)MathF.Ceiling((to - from) / ControlSpacing);
        var step = (to - from) / steps;
        var points = new List<Vector3>();
        for (var i = 0; i <= steps; i++)
        {
            // The last point of a lap is its first one, exactly.
            var place = i == steps && to >= _plan.Length ? 0 : from + i * step;
            var handle = (RailAt(lane, place + 1) - RailAt(lane, place - 1)) / 2 * (step / 3);
            if (i > 0)
            {
                points.Add(RailAt(lane, place) - handle);
            }

            points.Add(RailAt(lane, place));
            if (i < steps)
            {
                points.Add(RailAt(lane, place) + handle);
            }
        }

        return points;
    }

    private List<NormalData> Leans(Lane lane, float from, float to)
    {
        var length = LengthBetween(lane, from, to);
        var leans = new List<NormalData> { new(isLocked: true) };
        var steps = (int)MathF.Ceiling((to - from) / LeanSpacing);
        for (var i = 1; i < steps; i++)
        {
            var place = from + (to - from) * i / steps;
            var ratio = LengthBetween(lane, from, place) / length;
            // The heading belongs to it: a lean on a track along x would otherwise be a climb.
            var angles = Rotations.ToEuler(_plan.At(place).Rotation) with
            {
                X = 0,
            };
            leans.Add(new NormalData(ratio * length, angles) { _ratio = ratio });
        }

        leans.Add(new NormalData(isLocked: true) { _distance = length });
        return leans;
    }

    private Vector3 RailAt(Lane lane, float place)
    {
        var at = _plan.At(place, lane);
        return at.Position + at.Up * Railway.RailTop;
    }

    private float LengthBetween(Lane lane, float from, float to)
    {
        const float Step = 8;
        var length = 0f;
        for (var place = from; place < to; place += Step)
        {
            length += Vector3.Distance(RailAt(lane, place), RailAt(lane, MathF.Min(place + Step, to)));
        }

        return length;
    }

    private float EndOf(int row) => row + 1 < _plan.Stretches.Count ? _plan.StartOf(row + 1) : _plan.Length;
}
