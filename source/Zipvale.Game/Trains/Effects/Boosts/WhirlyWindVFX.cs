namespace Zipvale.Game;

/// <summary>A whirlwind pushes the train.</summary>
public class WhirlyWindVFX : ParticleBoostVFX
{
    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.WHIRLY_WIND;
}
