using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>One lane of a track: the paths of a lap in driving order, and the events on them.</summary>
public sealed class RaceLane : Component
{
    /// <summary>Whether the lane belongs to the layout in which the track is driven the other way round.</summary>
    internal bool _isReversed;

    internal TrackPath? _startTrackPath;

    /// <summary>Determines the direction of the lap, which needs at least two paths.</summary>
    internal TrackPath? _secondTrackPath;

    private readonly List<TrackPath> _allTrackPaths = [];
    private readonly List<TrackAttachedAnchor> _allTrackEvents = [];

    public enum eTrackSide
    {
        NONE = 0,
        LEFT = 1,
        RIGHT = 2,
    }

    public bool IsReversed => _isReversed;

    public TrackPath? StartTrackPath => _startTrackPath.OrNull();

    /// <summary>Length of a lap.</summary>
    public float LapDistance { get; private set; }

    public List<TrackPath> AllTrackPaths => _allTrackPaths;

    /// <summary>Sorted along the lap.</summary>
    public List<TrackAttachedAnchor> AllTrackEvents => _allTrackEvents;

    public StartTrackAttachedEventComponent? StartEventComponent =>
        GetTrackAttachedEventComponent<StartTrackAttachedEventComponent>();

    public eTrackSide TrackSide { get; set; }

    public void Load()
    {
        foreach (var anchor in _allTrackEvents)
        {
            (anchor.OrNull() as TrackAttachedEvent)?.Load();
        }
    }

    public void Initialize()
    {
        foreach (var anchor in _allTrackEvents)
        {
            (anchor.OrNull() as TrackAttachedEvent)?.Init();
        }
    }

    public void Reset()
    {
        foreach (var anchor in _allTrackEvents)
        {
            (anchor.OrNull() as TrackAttachedEvent)?.Reset();
        }
    }

    /// <summary>Returns the first component of the given type among the lane's events, or null.</summary>
    public T? GetTrackAttachedEventComponent<T>()
        where T : class
    {
        foreach (var anchor in _allTrackEvents)
        {
            if (
                anchor.OrNull() is TrackAttachedEvent trackEvent
                && trackEvent.GetTrackAttachedEventComponent<T>() is { } component
            )
            {
                return component;
            }
        }

        return null;
    }

    /// <summary>Finds the paths of the lap and measures it, once the track's paths exist.</summary>
    public void UpdateInfo()
    {
        _allTrackPaths.Clear();
        if (_startTrackPath != null)
        {
            _allTrackPaths.Add(_startTrackPath);
        }

        for (var path = _secondTrackPath; path != null; path = GetTrackPathUncontainedInList(path, _allTrackPaths))
        {
            _allTrackPaths.Add(path);
        }

        LapDistance = _allTrackPaths.Sum(static path => path.Length);
    }

    /// <summary>
    /// Places the props along the paths of a lap, evenly across the joints. Yields after each path, so that a scene
    /// can load over several frames.
    /// </summary>
    public static IEnumerable<DynamicTrackMesh> BakeVisual(IEnumerable<TrackPath> paths)
    {
        var ratioDict = new Dictionary<string, float>();
        foreach (var path in paths)
        {
            if (path is DynamicMeshTrackPath { PathRenderer: DynamicTrackMesh mesh })
            {
                mesh.BakeProps(ratioDict);
                yield return mesh;
            }
        }
    }

    public void ClearTrackEvents() => _allTrackEvents.Clear();

    public void AddTrackEvent(TrackAttachedAnchor trackEvent)
    {
        if (!_allTrackEvents.Contains(trackEvent))
        {
            _allTrackEvents.Add(trackEvent);
        }
    }

    public void SortEvents()
    {
        var sorted = _allTrackEvents
            .OrderBy(anchor => _allTrackPaths.IndexOf(anchor.TrackPath!))
            .ThenBy(anchor => _isReversed ? -anchor.RatioOnPath : anchor.RatioOnPath)
            .ToArray();
        _allTrackEvents.Clear();
        _allTrackEvents.AddRange(sorted);
    }

    /// <summary>The first path that this one leads to and that is not in the list yet.</summary>
    private static TrackPath? GetTrackPathUncontainedInList(TrackPath trackPath, List<TrackPath> list)
    {
        foreach (var id in trackPath.ConnectingPaths)
        {
            var next = TrackController.Instance.GetTrackPath(id);
            if (next != null && !list.Contains(next))
            {
                return next;
            }
        }

        return null;
    }
}
