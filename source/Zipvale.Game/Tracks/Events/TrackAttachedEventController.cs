using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Registry of everything attached to the tracks; finds the events that a vehicle has just passed.</summary>
public sealed class TrackAttachedEventController : Component
{
    private static TrackAttachedEventController? s_instance;

    private readonly List<TrackAttachedAnchor> _trackAttachedAnchors = [];
    private readonly List<TrackAttachedEvent> _attachedTrackEventsAtCurrentRatio = new(10);

    /// <summary>Found or created on first access.</summary>
    public static TrackAttachedEventController Instance
    {
        get
        {
            if (s_instance == null)
            {
                s_instance = Scenes.FindComponent<TrackAttachedEventController>(includeInactive: true);
            }

            if (s_instance == null)
            {
                var holder = new SceneObject(nameof(TrackAttachedEventController)) { IsHidden = true };
                holder.KeepAcrossScenes();
                s_instance = holder.AddComponent<TrackAttachedEventController>();
            }

            return s_instance!;
        }
    }

    /// <summary>Does not create an instance.</summary>
    public static bool IsInstanceNull => s_instance == null;

    public int Count => _trackAttachedAnchors.Count;

    /// <summary>In the order of their registration.</summary>
    public List<TrackAttachedAnchor> TrackAttachedAnchors => _trackAttachedAnchors;

    protected override void OnDestroyed()
    {
        ClearTrackAttachedAnchors();
        base.OnDestroyed();
    }

    public void RegisterTrackAttachedAnchor(TrackAttachedAnchor trackAttachedAnchor)
    {
        if (!_trackAttachedAnchors.Contains(trackAttachedAnchor))
        {
            _trackAttachedAnchors.Add(trackAttachedAnchor);
        }
    }

    public void RemoveTrackAttachedAnchor(TrackAttachedAnchor trackAttachedAnchor) =>
        _trackAttachedAnchors.Remove(trackAttachedAnchor);

    public bool ContainsTrackAttachedAnchor(TrackAttachedAnchor trackAttachedAnchor) =>
        _trackAttachedAnchors.Contains(trackAttachedAnchor);

    public void ClearTrackAttachedAnchors()
    {
        _trackAttachedAnchors.Clear();
        _attachedTrackEventsAtCurrentRatio.Clear();
    }

    /// <summary>Returns the first component of the given type from every event that has one.</summary>
    public List<T> GetTrackAttachedEventComponent<T>()
        where T : class
    {
        var found = new List<T>();
        foreach (var anchor in _trackAttachedAnchors)
        {
            if (
                anchor.OrNull() is TrackAttachedEvent trackEvent
                && trackEvent.GetTrackAttachedEventComponent<T>() is { } component
            )
            {
                found.Add(component);
            }
        }

        return found;
    }

    /// <summary>Like the overload below, but checks all events of all tracks.</summary>
    public List<TrackAttachedEvent> GetAllTrackAttachedEventBetweenRatios(
        TrackPath startTrackPath,
        float ratioOnStartTrackPath,
        bool isMovingPositivelyOnStartPath,
        TrackPath endTrackPath,
        float ratioOnEndTrackPath,
        bool isMovingPositivelyOnEndPath
    ) =>
        GetAllTrackAttachedEventBetweenRatios(
            _trackAttachedAnchors,
            startTrackPath,
            ratioOnStartTrackPath,
            isMovingPositivelyOnStartPath,
            endTrackPath,
            ratioOnEndTrackPath,
            isMovingPositivelyOnEndPath
        );

    /// <summary>
    /// Returns the events that a vehicle passed on its way from one position to another, on the same path or the next,
    /// in the order in which it passed them. An event at the old position is included, one at the new position is not:
    /// the next step will include it, so that every event is returned once. The list is reused by the next call.
    /// </summary>
    public List<TrackAttachedEvent> GetAllTrackAttachedEventBetweenRatios(
        List<TrackAttachedAnchor> eventsPossible,
        TrackPath startTrackPath,
        float ratioOnStartTrackPath,
        bool isMovingPositivelyOnStartPath,
        TrackPath endTrackPath,
        float ratioOnEndTrackPath,
        bool isMovingPositivelyOnEndPath
    )
    {
        // On a closed path, a vehicle that has passed the joint is behind its old position.
        var hasPassedJoint =
            startTrackPath != endTrackPath
            || (
                isMovingPositivelyOnStartPath
                    ? ratioOnEndTrackPath < ratioOnStartTrackPath
                    : ratioOnEndTrackPath > ratioOnStartTrackPath
            );
        var passed = _attachedTrackEventsAtCurrentRatio;
        passed.Clear();
        foreach (var anchor in eventsPossible)
        {
            if (anchor == null || anchor is not TrackAttachedEvent candidate || WayTo(candidate) is not { } way)
            {
                continue;
            }

            var place = passed.Count;
            while (place > 0 && WayTo(passed[place - 1]) > way)
            {
                place--;
            }

            passed.Insert(place, candidate);
        }

        return passed;

        // How far into the step the event was passed, in ratios of the paths; null if it was not.
        float? WayTo(TrackAttachedEvent trackEvent)
        {
            var (path, ratio) = (trackEvent._trackPath, trackEvent._ratioOnPath);
            if (!hasPassedJoint)
            {
                return
                    path == startTrackPath && IsFloatBetweenTwoFloat(ratio, ratioOnStartTrackPath, ratioOnEndTrackPath)
                    ? MathF.Abs(ratio - ratioOnStartTrackPath)
                    : null;
            }

            var wayOnStartPath = (ratio - ratioOnStartTrackPath) * (isMovingPositivelyOnStartPath ? 1 : -1);
            if (path == startTrackPath && wayOnStartPath >= 0)
            {
                return wayOnStartPath;
            }

            var isBeforeEnd = isMovingPositivelyOnEndPath ? ratio < ratioOnEndTrackPath : ratio > ratioOnEndTrackPath;
            return path == endTrackPath && isBeforeEnd ? 1 + (isMovingPositivelyOnEndPath ? ratio : 1 - ratio) : null;
        }
    }

    /// <summary>The first boundary belongs to the range, the second does not.</summary>
    public static bool IsFloatBetweenTwoFloat(float value, float boundary1, float boundary2) =>
        boundary1 <= boundary2 ? boundary1 <= value && value < boundary2 : boundary2 < value && value <= boundary1;
}
