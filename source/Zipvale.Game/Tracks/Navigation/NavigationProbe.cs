using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Looks for a point of interest one unit at a time, and sends a further probe down every branch.</summary>
public sealed class NavigationProbe : Probe
{
    private readonly List<string> _visitedTrackIds = [];

    public event Action<NavigationProbe>? OnTargetReached;

    public PointOfInterest? PointOfInterest { get; set; }

    /// <summary>The path on which the probe started. If this path is among the next ones, the probe takes it.</summary>
    public TrackPath? PathToInclude { get; set; }

    /// <summary>A path that the route must lead through.</summary>
    public TrackPath? Include { get; set; }

    /// <summary>The paths entered so far, in their order.</summary>
    public List<string> VisitedTrackIds => _visitedTrackIds;

    public override bool HasHalted => base.HasHalted || PointOfInterest == null;

    protected override void OnDestroyed()
    {
        OnTargetReached = null;
        base.OnDestroyed();
    }

    public override void UpdateProbe(float deltaTime)
    {
        if (HasHalted)
        {
            return;
        }

        MoveBy(1);
        if (
            !HasHalted
            && CurrentTrackPath == PointOfInterest!.Path
            && (Include == null || _visitedTrackIds.Contains(Include.Id))
        )
        {
            OnTargetReached?.Invoke(this);
        }
    }

    /// <summary>
    /// Always moves by one unit, so that all probes advance equally and the first to arrive has taken the shortest
    /// route.
    /// </summary>
    public override bool MoveBy(float distance) => base.MoveBy(1);

    protected override TrackPath? GetNextTrackPath(bool isBehind = false)
    {
        var candidates = TrackController.Instance.GetNextTrackPaths(
            JointOf(CurrentTrackPath!, IsTowardEnd),
            CurrentTrackPath
        );
        if (candidates.Count == 0)
        {
            return null;
        }

        var own = PathToInclude != null && candidates.Contains(PathToInclude) ? PathToInclude : candidates[0];
        foreach (var branch in candidates)
        {
            if (branch != own && !_visitedTrackIds.Contains(branch.Id))
            {
                NavigationManager
                    .Instance.OrNull()
                    ?.SpawnNavigationProbe(PointOfInterest!, this, branch, Include)
                    ._visitedTrackIds.AddRange([.. _visitedTrackIds, branch.Id]);
            }
        }

        // No path is entered twice, so every search ends.
        if (_visitedTrackIds.Contains(own.Id))
        {
            return null;
        }

        _visitedTrackIds.Add(own.Id);
        return own;
    }
}
