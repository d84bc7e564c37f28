/*
 * Stands in for a heavier component, which Load copies into the scene if the device's tier is high
 * enough. Load must run before Init, since Init and the later calls only pass on to the copy. If
 * there is no copy, those calls have no effect beyond the base class's own Init.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A placeholder that loads a component only on devices above a tier, and forwards all calls to it. Kept for other
/// games.
/// </summary>
public class OptionalEventTrackAttachedComponent : TrackAttachedEventComponent
{
    internal Transform? _trackAttachedComponentSpawnAnchor;
    internal string _trackAttachedComponentPath = "";
    internal TierService.eDeviceTier _cutVFXBelowTier;

    private TrackAttachedEventComponent? _instantiatedComponent;

    public override void Load()
    {
        base.Load();
        var tier = ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.OPTIONAL_VFX);
        // A device exactly at the cut tier is left out too; only a higher one loads the component.
        if (tier <= _cutVFXBelowTier)
        {
            return;
        }

        var template = Resources.Load<TrackAttachedEventComponent>(_trackAttachedComponentPath);
        if (template == null)
        {
            Zazoriv.LogWarning("Could not find a component to load, may have wrong path.");
            return;
        }

        // Without an anchor, the copy hangs on this component's own transform.
        _instantiatedComponent = SceneObject.Copy(template, _trackAttachedComponentSpawnAnchor.OrNull() ?? Transform);
        _instantiatedComponent.Transform.LocalPosition = Vector3.Zero;
        _instantiatedComponent.Transform.LocalRotation = Quaternion.Identity;
        // The copy did not exist when this Load began, so its own Load is called here.
        _instantiatedComponent.Load();
    }

    public override void Init(TrackAttachedEvent trackAttachedEvent)
    {
        base.Init(trackAttachedEvent);
        _instantiatedComponent.OrNull()?.Init(trackAttachedEvent);
    }

    public override void Trigger(VehicleBase vehicleBase) => _instantiatedComponent.OrNull()?.Trigger(vehicleBase);

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    ) => _instantiatedComponent.OrNull()?.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);

    public override void Reset() => _instantiatedComponent.OrNull()?.Reset();
}
