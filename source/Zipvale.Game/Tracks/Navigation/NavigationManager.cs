using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Finds a vehicle's shortest route to a point of interest, or the place that it reaches after some distance, by sending
/// probes over the track. One search runs at a time; one that finds nothing ends and leaves the vehicle as it is.
/// </summary>
public class NavigationManager : Component
{
    public const float FIXED_UPDATE_DELTA_TIME = 0.02f;

    private static NavigationManager? s_instance;

    /// <summary>Debug visual, attached to each probe of a search that takes several frames.</summary>
    internal SceneObject? _probeDebugVisualPrefab;
    internal bool _autoFillPointOfInterestList = true;
    internal List<PointOfInterest> _pointOfInterest = [];
    internal float _searchVelocity = 10;

    private readonly List<Probe> _activeProbes = [];
    private VehicleBase? _currentVehicle;
    private TrackPath? _startPath;

    public event Action<Vector3>? OnPointOnTrackFound;

    public static NavigationManager? Instance => s_instance.OrNull();

    public static bool IsInstanceNull => s_instance == null;

    /// <summary>Whether a search runs to its end inside the call that starts it.</summary>
    public bool IsOneFrameMode { get; set; }

    /// <summary>The paths of the route that was found last.</summary>
    public List<string> DestinationPathIds { get; set; } = [];

    /// <summary>
    /// The places to which routes are found. By default, the first frame fills the list with those in the scene; add later
    /// ones here.
    /// </summary>
    public List<PointOfInterest> PointsOfInterest => _pointOfInterest;

    /// <summary>Whether the latest search has succeeded. A search for an unknown name does not count.</summary>
    public bool HasFoundBestRoute { get; private set; }

    public bool IsSearching => _activeProbes.Count > 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        s_instance = this;
    }

    protected override void Start()
    {
        base.Start();
        if (_autoFillPointOfInterestList)
        {
            _pointOfInterest = Scenes
                .FindComponents<PointOfInterest>()
                .FindAll(static point => point.SceneObject.Tag == PointOfInterest.Tag);
        }
    }

    protected override void Update()
    {
        base.Update();
        EndSearchIfHalted();
    }

    protected override void OnDestroyed()
    {
        ClearAllProbes();
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }

        base.OnDestroyed();
    }

    public PointOfInterest? FindPointOfInterest(string pointOfInterestName) =>
        _pointOfInterest.Find(point => point != null && point.Name == pointOfInterestName);

    public PointOfInterest? GetRandomPointOfInterest(string? poiToIgnore, ePointOfInterestType type)
    {
        var points = _pointOfInterest.FindAll(point =>
            point != null && point.Name != poiToIgnore && point.PointOfInterestType == type
        );
        return points.Count == 0 ? null : Dice.Pick(points);
    }

    public void SearchBestPath(string pointOfInterestName, VehicleBase vehicle) =>
        SearchBestPath(pointOfInterestName, pointOfInterestName, vehicle);

    /// <summary>
    /// Searches for a route to the point `destination` that leads over the path of the point `intersection`.
    /// </summary>
    public void SearchBestPath(string destination, string intersection, VehicleBase vehicle)
    {
        var (target, via) = (FindPointOfInterest(destination), FindPointOfInterest(intersection));
        if (target != null && via != null && BeginSearch(vehicle))
        {
            SpawnNavigationProbe(target, vehicle, _startPath!, via == target ? null : via.Path);
            RunSearch();
        }
    }

    /// <summary>
    /// Finds the place that a vehicle reaches after a distance. <see cref="OnPointOnTrackFound"/> reports the result.
    /// </summary>
    public void FindPositionFromVehicle(VehicleBase vehicle, float distance)
    {
        if (BeginSearch(vehicle))
        {
            SpawnDistanceProbe(vehicle, distance);
            RunSearch();
        }
    }

    public NavigationProbe SpawnNavigationProbe(
        PointOfInterest pointOfInterest,
        VehicleBase vehicle,
        TrackPath origin,
        TrackPath? include
    )
    {
        var probe = CreateProbe<NavigationProbe>(vehicle, origin);
        probe.OnTargetReached += OnBestRouteFound;
        (probe.PointOfInterest, probe.PathToInclude, probe.Include) = (pointOfInterest, origin, include);
        _activeProbes.Add(probe);
        return probe;
    }

    public DistanceProbe SpawnDistanceProbe(VehicleBase vehicle, float targetDistance)
    {
        var probe = CreateProbe<DistanceProbe>(vehicle, vehicle.CurrentTrackPath!);
        probe.OnDistanceReached += OnDistanceReached;
        probe.TargetDistance = targetDistance;
        probe.AddDestinationPathIds(vehicle.DestinationPathIds);
        _activeProbes.Add(probe);
        return probe;
    }

    public T CreateProbe<T>(VehicleBase vehicle, TrackPath track)
        where T : Probe, new()
    {
        var probe = new SceneObject(typeof(T).Name).AddComponent<T>();
        if (!IsOneFrameMode && _probeDebugVisualPrefab != null)
        {
            var marker = SceneObject.Copy(_probeDebugVisualPrefab, probe.Transform).Transform;
            (marker.LocalPosition, marker.LocalRotation, marker.LocalScale) = (
                Vector3.Zero,
                Quaternion.Identity,
                Vector3.One
            );
        }

        probe.Transform.SetPositionAndRotation(vehicle.Transform.Position, vehicle.Transform.Rotation);
        probe._searchVelocity = _searchVelocity;
        probe.InitPosition(track, vehicle.Transform.Position);
        if (track == vehicle.CurrentTrackPath)
        {
            probe.TakePlaceOf(vehicle);
        }

        return probe;
    }

    /// <summary>Runs the search to its end, all probes in turn.</summary>
    public void UpdateAllProbes()
    {
        while (IsSearching)
        {
            for (var i = 0; i < _activeProbes.Count; i++)
            {
                _activeProbes[i].UpdateProbe(FIXED_UPDATE_DELTA_TIME);
            }

            EndSearchIfHalted();
        }
    }

    public void ClearAllProbes()
    {
        foreach (var probe in _activeProbes)
        {
            if (probe != null)
            {
                // The probe is only destroyed at the end of the frame; until then it could still reach its target.
                probe.SceneObject.SetActive(false);
                Destroy(probe.SceneObject);
            }
        }

        _activeProbes.Clear();
    }

    public void OnBestRouteFound(NavigationProbe navigationProbe)
    {
        DestinationPathIds = [.. navigationProbe.VisitedTrackIds];
        if (!IsOneFrameMode)
        {
            DestinationPathIds.ForEach(static id => Log.Info(id));
        }

        if (_currentVehicle != null)
        {
            GiveRouteTo(_currentVehicle);
        }

        HasFoundBestRoute = true;
        ClearAllProbes();
    }

    public void OnDistanceReached(DistanceProbe distanceProbe)
    {
        var position = distanceProbe.Transform.Position;
        HasFoundBestRoute = true;
        ClearAllProbes();
        OnPointOnTrackFound?.Invoke(position);
    }

    private bool BeginSearch(VehicleBase vehicle)
    {
        ClearAllProbes();
        (_currentVehicle, _startPath, HasFoundBestRoute) = (vehicle, vehicle.CurrentTrackPath, false);
        return _startPath != null;
    }

    private void RunSearch()
    {
        if (IsOneFrameMode)
        {
            UpdateAllProbes();
        }
    }

    private void EndSearchIfHalted()
    {
        if (_activeProbes.TrueForAll(static probe => probe == null || probe.HasHalted))
        {
            ClearAllProbes();
        }
    }

    /// <summary>
    /// If the vehicle has moved on during the search, it gets only the rest of the route, or none if it has left the
    /// route.
    /// </summary>
    private void GiveRouteTo(VehicleBase vehicle)
    {
        vehicle.ClearDestinationPathIds();
        if (vehicle.CurrentTrackPath == _startPath)
        {
            vehicle.AddDestinationPathIds(DestinationPathIds);
        }
        else if (
            vehicle.CurrentTrackPath.OrNull() is { } path
            && DestinationPathIds.IndexOf(path.Id) is >= 0 and var reached
        )
        {
            vehicle.AddDestinationPathIds(DestinationPathIds[(reached + 1)..]);
        }
    }
}
