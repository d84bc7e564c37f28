using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A vehicle that the <see cref="NavigationManager"/> sends ahead to explore the track.</summary>
public class Probe : VehicleBase
{
    /// <summary>The longest step of a probe.</summary>
    public const float SEARCH_MIN_DISTANCE_TRIGGER = 2;

    internal float _searchVelocity = 200;

    /// <summary>Whether the probe has stopped for good.</summary>
    public virtual bool HasHalted => CurrentTrackPath == null;

    protected override void Update()
    {
        base.Update();
        if (NavigationManager.Instance.OrNull() is { IsOneFrameMode: false })
        {
            UpdateProbe(Time.DeltaTime);
        }
    }

    public virtual void UpdateProbe(float deltaTime) { }

    /// <summary>
    /// Copies a vehicle's exact position on the path; placing by world position would only be approximate.
    /// </summary>
    internal void TakePlaceOf(VehicleBase vehicle)
    {
        (IsTowardEnd, CurrentDistance) = (vehicle.IsTowardEnd, vehicle.CurrentDistance);
        Transform.SetPositionAndRotation(vehicle.Transform.Position, vehicle.Transform.Rotation);
    }
}
