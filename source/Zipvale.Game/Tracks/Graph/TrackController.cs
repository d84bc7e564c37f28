using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Finds paths by their ids, and the path that follows another.</summary>
public sealed class TrackController : Component
{
    public const float MINIMUM_PATH_TO_POINT_DISTANCE = 4;
    public const float DEFAULT_SEARCH_PATH_RATIO_INCREMENT = 0.01f;

    private static TrackController? s_instance;

    private readonly Dictionary<string, TrackPath> _paths = [];
    private readonly List<TrackPath> _pathList = [];

    /// <summary>Found or created on first access.</summary>
    public static TrackController Instance
    {
        get
        {
            if (s_instance == null)
            {
                s_instance = Scenes.FindComponent<TrackController>(includeInactive: true);
            }

            if (s_instance == null)
            {
                var holder = new SceneObject(nameof(TrackController)) { IsHidden = true };
                holder.KeepAcrossScenes();
                s_instance = holder.AddComponent<TrackController>();
            }

            return s_instance!;
        }
    }

    /// <summary>Does not create an instance.</summary>
    public static bool IsInstanceNull => s_instance == null;

    public int Count => _paths.Count;

    /// <summary>All paths. The returned list is reused by the next call.</summary>
    public List<TrackPath> TrackPaths
    {
        get
        {
            _pathList.Clear();
            _pathList.AddRange(_paths.Values);
            return _pathList;
        }
    }

    protected override void OnDestroyed()
    {
        ClearPaths();
        base.OnDestroyed();
    }

    public void RegisterPath(TrackPath path) => _paths.TryAdd(path._id, path);

    /// <summary>Does not remove another path that is registered under the same id.</summary>
    public void RemovePath(TrackPath path)
    {
        if (_paths.TryGetValue(path._id, out var registered) && ReferenceEquals(registered, path))
        {
            _paths.Remove(path._id);
        }
    }

    public bool ContainsPath(string id) => _paths.ContainsKey(id);

    public void ClearPaths() => _paths.Clear();

    public TrackPath? GetTrackPath(string id) => _paths.GetValueOrDefault(id);

    /// <summary>Returns the piece on the path's object or on its nearest parent that has one, or null.</summary>
    public TrackPiece? GetTrackPiece(string pathId) =>
        GetTrackPath(pathId).OrNull()?.SceneObject.GetComponentInParent<TrackPiece>();

    /// <summary>Returns the path that follows the current one at the anchor nearest to the vehicle.</summary>
    public TrackPath? GetNextTrackPath(
        Vector3 vehiclePosition,
        TrackPath? currentPath,
        bool doCycle,
        bool checkForDeadEnd
    ) => FindNextTrackPath(vehiclePosition, currentPath, doCycle, checkForDeadEnd, isPreview: false);

    /// <summary>
    /// As <see cref="GetNextTrackPath"/>, but cycling anchors do not advance.
    /// </summary>
    public TrackPath? PreviewNextTrackPath(
        Vector3 vehiclePosition,
        TrackPath? currentPath,
        bool doCycle,
        bool checkForDeadEnd
    ) => FindNextTrackPath(vehiclePosition, currentPath, doCycle, checkForDeadEnd, isPreview: true);

    /// <summary>The leftmost path where the track branches.</summary>
    public TrackPath? GetNextLeftTrackPath(
        Vector3 vehiclePosition,
        TrackPath? currentPath,
        Vector3 vehiculeLeftDirection,
        bool doCycle,
        bool checkForDeadEnd
    ) =>
        FindNextLeftMostTrackPath(
            vehiclePosition,
            currentPath,
            vehiculeLeftDirection,
            doCycle,
            checkForDeadEnd,
            isPreview: false
        );

    /// <summary>Returns all paths, active or not, that join the current one where the vehicle would leave it.</summary>
    public List<TrackPath> GetNextTrackPaths(Vector3 vehiclePosition, TrackPath? currentPath)
    {
        var next = new List<TrackPath>();
        var endAnchor = FindEndAnchorOnTrackPath(vehiclePosition, currentPath);
        if (endAnchor == null)
        {
            return next;
        }

        foreach (var id in currentPath!._connectingPaths)
        {
            var path = GetTrackPath(id);
            if (path == null)
            {
                continue;
            }

            foreach (var anchor in path.Anchors)
            {
                if (TrackConfig.AreTouching(anchor, endAnchor))
                {
                    next.Add(path);
                }
            }
        }

        return next;
    }

    /// <summary>Returns the anchor of a path that is nearer to a position; the start anchor in a tie.</summary>
    public TrackAnchor? FindEndAnchorOnTrackPath(Vector3 vehiclePosition, TrackPath? path)
    {
        if (path == null)
        {
            return null;
        }

        TrackAnchor? nearest = null;
        var nearestDistance = float.PositiveInfinity;
        foreach (var anchor in path.Anchors)
        {
            var distance = Vector3.Distance(anchor.Position, vehiclePosition);
            if (distance < nearestDistance)
            {
                (nearest, nearestDistance) = (anchor, distance);
            }
        }

        return nearest;
    }

    /// <summary>Returns whether the path passes near a point, checked in steps of `pathRatioIncrement`.</summary>
    public static bool IsPointOnPath(
        TrackPath path,
        Vector3 point,
        float minPathToPointDistance = MINIMUM_PATH_TO_POINT_DISTANCE,
        float pathRatioIncrement = DEFAULT_SEARCH_PATH_RATIO_INCREMENT
    )
    {
        var nearest = path.GetPointOnPath(path.GetNearestPoint(point, pathRatioIncrement));
        return Vector3.Distance(nearest, point) <= minPathToPointDistance;
    }

    /// <summary>
    /// Returns the first of the paths offered by `targetAnchor` that is not a dead end, or null. Only an anchor that
    /// cycles its paths offers more than one.
    /// </summary>
    public TrackPath? FindNonDeadEndPath(
        TrackAnchor targetAnchor,
        TrackAnchor endAnchor,
        TrackPath currentPath,
        TrackPath connectedPath,
        bool doCycle,
        bool isPreview
    ) => FindOfferedPath(targetAnchor, connectedPath, currentPath, doCycle && !isPreview, endAnchor);

    /// <summary>Returns the next of the paths offered by an anchor that a vehicle can take, or null.</summary>
    /// <param name="endAnchor">The anchor at which the vehicle leaves its path, to leave out dead ends.</param>
    private TrackPath? FindOfferedPath(
        TrackAnchor anchor,
        TrackPath connected,
        TrackPath currentPath,
        bool doCycle,
        TrackAnchor? endAnchor = null
    )
    {
        for (var i = 0; i < anchor.OfferCount; i++)
        {
            var offer = anchor.GetOffer(i, connected);
            if (CanFollow(offer, currentPath) && (endAnchor == null || LeadsOn(offer!, endAnchor, currentPath)))
            {
                if (doCycle)
                {
                    anchor.Take(i);
                }

                return offer;
            }
        }

        return null;
    }

    private bool LeadsOn(TrackPath candidate, TrackAnchor endAnchor, TrackPath currentPath)
    {
        foreach (var anchor in candidate.Anchors)
        {
            if (!TrackConfig.AreTouching(anchor, endAnchor))
            {
                var beyond = FindNextTrackPath(anchor.Position, candidate, false, false, false);
                if (beyond != null && beyond != currentPath)
                {
                    return true;
                }
            }
        }

        return false;
    }

    private TrackPath? FindNextTrackPath(
        Vector3 vehiclePosition,
        TrackPath? currentPath,
        bool doCycle,
        bool checkForDeadEnd,
        bool isPreview
    )
    {
        var endAnchor = FindEndAnchorOnTrackPath(vehiclePosition, currentPath);
        if (endAnchor == null)
        {
            return null;
        }

        foreach (var id in currentPath!._connectingPaths)
        {
            var connected = GetTrackPath(id);
            var anchor = connected != null && connected.IsPathActive ? TouchingAnchor(connected, endAnchor) : null;
            if (anchor == null)
            {
                continue;
            }

            var next = checkForDeadEnd
                ? FindNonDeadEndPath(anchor, endAnchor, currentPath, connected!, doCycle, isPreview)
                : null;
            next = next.OrNull() ?? PathAfter(anchor, connected!, currentPath, doCycle && !isPreview);
            if (next != null)
            {
                return next;
            }
        }

        return null;
    }

    private TrackPath? FindNextLeftMostTrackPath(
        Vector3 vehiclePosition,
        TrackPath? currentPath,
        Vector3 left,
        bool doCycle,
        bool checkForDeadEnd,
        bool isPreview
    )
    {
        var endAnchor = FindEndAnchorOnTrackPath(vehiclePosition, currentPath);
        if (endAnchor == null)
        {
            return null;
        }

        var (best, bestScore) = ((TrackPath?)null, -1f);
        TrackPath? fallback = null;
        foreach (var id in currentPath!._connectingPaths)
        {
            var path = GetTrackPath(id);
            if (path == null)
            {
                continue;
            }

            var (isJoined, isDeadEnd, score) = (false, false, float.NegativeInfinity);
            foreach (var anchor in path.Anchors)
            {
                if (TrackConfig.AreTouching(anchor, endAnchor))
                {
                    if (path.IsPathActive)
                    {
                        isJoined = true;
                        fallback = PathAfter(anchor, path, currentPath, doCycle && !isPreview);
                    }

                    continue;
                }

                score = Vector3.Dot(left, anchor.Position - endAnchor.Position);
                isDeadEnd |= checkForDeadEnd && FindNextTrackPath(anchor.Position, path, false, false, false) == null;
            }

            if (isJoined && !isDeadEnd && score > bestScore)
            {
                (best, bestScore) = (path, score);
            }
        }

        return best != null ? best : fallback;
    }

    /// <summary>
    /// Returns the path that an anchor forces or offers, or `connected` if it offers none that a vehicle can take. Null
    /// if the anchor has no paths.
    /// </summary>
    private TrackPath? PathAfter(TrackAnchor anchor, TrackPath connected, TrackPath currentPath, bool doCycle) =>
        anchor._forceTrackPath.OrNull()
        ?? FindOfferedPath(anchor, connected, currentPath, doCycle).OrNull()
        ?? (anchor.Paths.Count > 0 ? connected : null);

    /// <summary>
    /// Whether a vehicle can change from one path to another. An anchor that all paths of a joint share also offers the
    /// one that the vehicle is about to leave: only a closed path may follow itself.
    /// </summary>
    private static bool CanFollow(TrackPath? path, TrackPath currentPath) =>
        path != null
        && path.IsPathActive
        && (path != currentPath || TrackConfig.AreTouching(path.Anchors[0], path.Anchors[^1]));

    private static TrackAnchor? TouchingAnchor(TrackPath path, TrackAnchor endAnchor)
    {
        foreach (var anchor in path.Anchors)
        {
            if (TrackConfig.AreTouching(anchor, endAnchor))
            {
                return anchor;
            }
        }

        return null;
    }
}
