/*
 * Advances by its search velocity at each update and raises its event once the distance travelled
 * exceeds the target.
 */
namespace Zipvale.Game;

/// <summary>Runs a certain distance along a vehicle's planned route.</summary>
public sealed class DistanceProbe : Probe
{
    public event Action<DistanceProbe>? OnDistanceReached;

    public float TargetDistance { get; set; }

    /// <summary>
    /// A probe too slow to move counts as halted; otherwise a one-frame search would loop forever.
    /// </summary>
    public override bool HasHalted =>
        base.HasHalted || _searchVelocity * NavigationManager.FIXED_UPDATE_DELTA_TIME <= MOVEMENT_THRESHOLD;

    protected override void OnDestroyed()
    {
        OnDistanceReached = null;
        base.OnDestroyed();
    }

    public override void UpdateProbe(float deltaTime)
    {
        // The clamp limits the length of one step and rules out moving backwards.
        MoveBy(Math.Clamp(_searchVelocity * deltaTime, 0, SEARCH_MIN_DISTANCE_TRIGGER));
        if (TraveledDistance > TargetDistance)
        {
            OnDistanceReached?.Invoke(this);
        }
    }
}
