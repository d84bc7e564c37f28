namespace Zipvale.Game;

/// <summary>Flames shoot from the wheels.</summary>
public class FireBoostVFX : ParticleBoostVFX
{
    private static readonly eBoostAnchor[] s_wheels =
    [
        eBoostAnchor.FIRE_BOOST_LEFT_WHEEL,
        eBoostAnchor.FIRE_BOOST_RIGHT_WHEEL,
    ];

    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.FLASH_FIRE;

    protected override IReadOnlyList<eBoostAnchor> Anchors => s_wheels;
}
