namespace Zipvale.Game;

/// <summary>The train rides a wave that it brings along.</summary>
public class WaterBoostVFX : ParticleBoostVFX
{
    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.WHEELIE_SURF;
}
