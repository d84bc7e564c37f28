namespace Zipvale.Game;

/// <summary>The train draws a tail of stars.</summary>
public class ShootingStarVFX : ParticleBoostVFX
{
    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.SHOOTING_STAR;
}
