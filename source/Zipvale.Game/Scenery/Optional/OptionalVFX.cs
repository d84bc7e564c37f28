using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Decoration of a track that is switched on or off for each race, by the device's tier and the game mode.</summary>
public class OptionalVFX : Component
{
    /// <summary>The effect is on only on devices above this tier.</summary>
    internal TierService.eDeviceTier _cutVFXBelowTier;
    internal bool _singlePlayerOnly;

    private bool IsWanted =>
        !ApplicationServices.IsInstanceNull
        && ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.OPTIONAL_VFX)
            > _cutVFXBelowTier
        && (ApplicationServices.Instance.GameStatusService.IsSinglePlayer || !_singlePlayerOnly);

    public virtual void Initialize()
    {
        if (IsWanted)
        {
            Activate();
        }
        else
        {
            Deactivate();
        }
    }

    public virtual void CleanUp() { }

    public virtual void Activate() { }

    public virtual void Deactivate() { }
}
