using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Tracks;

/// <summary>Creates straight paths between points. Each leads on to those connections that touch its ends.</summary>
internal static class TrackGraph
{
    /// <summary>A closed ring of straight paths through the points, each named after its start's number.</summary>
    public static List<TrackPath> Ring(params Vector3[] corners)
    {
        var paths = new List<TrackPath>();
        for (var i = 0; i < corners.Length; i++)
        {
            var (before, after) = ((i + corners.Length - 1) % corners.Length, (i + 1) % corners.Length);
            paths.Add(Straight($"{i}", corners[i], corners[after], $"{after}", $"{before}"));
        }

        return paths;
    }

    public static DynamicMeshTrackPath Straight(string id, Vector3 from, Vector3 to, params string[] connections)
    {
        var holder = new SceneObject(id);
        var forward = to - from;
        return holder.AddComponent<DynamicMeshTrackPath>(path =>
        {
            path._id = id;
            path.Points = [from, Vector3.Lerp(from, to, 1 / 3f), Vector3.Lerp(from, to, 2 / 3f), to];
            path._connectingPaths = [.. connections];
            path._startAnchor = Anchor(from, -forward);
            path._endAnchor = Anchor(to, forward);
        });

        TrackAnchor Anchor(Vector3 at, Vector3 outwards)
        {
            var tip = new SceneObject("Tip", holder.Transform);
            tip.Transform.SetPositionAndRotation(at, Rotations.Look(outwards));
            return tip.AddComponent<TrackAnchor>();
        }
    }

    public static VehicleBase Ride(TrackPath path, Vector3 at, Vector3 forward)
    {
        var vehicle = new SceneObject("Vehicle").AddComponent<VehicleBase>();
        vehicle.Transform.SetPositionAndRotation(at, Rotations.Look(forward));
        vehicle.InitPosition(path, at);
        return vehicle;
    }
}
