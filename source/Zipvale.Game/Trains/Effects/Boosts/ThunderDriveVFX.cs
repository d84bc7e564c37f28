namespace Zipvale.Game;

/// <summary>Lightning crackles round the train.</summary>
public class ThunderDriveVFX : ParticleBoostVFX
{
    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.THUNDER_DRIVE;
}
