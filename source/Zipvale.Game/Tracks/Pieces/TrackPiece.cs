using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A part of a track, with its anchors and the paths between them. It maintains the links to the paths of neighbouring
/// pieces.
/// </summary>
public class TrackPiece : Component
{
    internal List<TrackAnchor> _anchorPoints = [];

    /// <summary>The ids of all paths at all anchors; a path between two anchors of the piece is listed twice.</summary>
    public List<string> PathIDs => GetAllPathID();

    public List<string> GetAllPathID() => [.. AllPaths().Select(static path => path._id)];

    public List<string> GetConnectingPathIDs() => [.. AllPaths().SelectMany(static path => path._connectingPaths)];

    /// <summary>Links every path at one anchor with every path at the other, in both directions.</summary>
    public static void AssignPathAnchors(TrackAnchor thisAnchor, TrackAnchor otherAnchor)
    {
        foreach (var path in thisAnchor.Paths)
        {
            foreach (var other in otherAnchor.Paths)
            {
                if (path != null && other != null)
                {
                    Link(path, other);
                    Link(other, path);
                }
            }
        }
    }

    /// <summary>
    /// Removes the links within the piece and, if it has at least two anchors, those to paths that were moved away or
    /// destroyed.
    /// </summary>
    public void RegenerateLinks()
    {
        SnapToAnchor();
        UpdateSnapping();
        CheckForCircularPath();
    }

    /// <summary>Does nothing: only editing tools move a piece onto its neighbour, not the running game.</summary>
    public void SnapToAnchor() { }

    public void UpdateSnapping()
    {
        if (_anchorPoints.Count > 1)
        {
            AllPaths().ForEach(CheckSnappingForAnchor);
        }
    }

    public void CheckForCircularPath()
    {
        var own = PathIDs;
        AllPaths().ForEach(path => path._connectingPaths.RemoveAll(own.Contains));
    }

    private static void Link(TrackPath from, TrackPath to)
    {
        if (!from._connectingPaths.Contains(to._id))
        {
            from._connectingPaths.Add(to._id);
            from.OnTrackPathConnectionsUpdated();
        }
    }

    private static void CheckSnappingForAnchor(TrackPath currentPath)
    {
        if (TrackController.IsInstanceNull || currentPath.Anchors.Count == 0)
        {
            return;
        }

        for (var i = currentPath._connectingPaths.Count - 1; i >= 0; i--)
        {
            var other = TrackController.Instance.GetTrackPath(currentPath._connectingPaths[i]);
            if (other != null && other != currentPath && AreTouching(currentPath, other))
            {
                continue;
            }

            currentPath._connectingPaths.RemoveAt(i);
            if (other != null && other != currentPath)
            {
                other._connectingPaths.Remove(currentPath._id);
            }
        }
    }

    private static bool AreTouching(TrackPath path, TrackPath other) =>
        path.SceneObject.IsActive
        && other.SceneObject.IsActive
        && path.Anchors.Exists(anchor => other.Anchors.Exists(tip => TrackConfig.AreTouching(anchor, tip)));

    private List<TrackPath> AllPaths() =>
        [
            .. _anchorPoints
                .Where(static anchor => anchor != null)
                .SelectMany(static anchor => anchor.Paths)
                .Where(static path => path != null),
        ];
}
