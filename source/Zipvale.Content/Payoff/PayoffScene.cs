using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Payoff;

/// <summary>The reward of a race: the card on the left, its wheel on the right, and a beam behind both.</summary>
[SceneName("CardEvolution")]
internal sealed class PayoffScene : SceneRecipe
{
    /// <summary>
    /// The scale of the card's parent. The scales of the other anchors are relative to the parent of the card or the
    /// wheel.
    /// </summary>
    private const float SeedSize = 0.12f;
    private const float CardSize = 0.74f;

    private static readonly string[] s_atlases = ["Cards", "CardIcons", "Cogs", "Panels", "Effects", "Race", "Versus"];

    /// <summary>Starts to decode the scene's pictures on worker threads.</summary>
    public static void Prepare()
    {
        Resources.LoadAsync<Texture2D>("Textures/Backgrounds/Payoff");
        foreach (var atlas in s_atlases)
        {
            Atlas(atlas).Prepare();
        }
    }

    protected override void Build()
    {
        var root = AddGroup(null, "CardEvolution");
        // Larger than the screen, so that no edge shows when the screen shakes.
        AddBackground(root, "Payoff", 500).Transform.LocalScale *= new Vector3(1.12f, 1.12f, 1);
        var panel = StatPanel.Add(root);
        var stage = AddGroup(root, "Stage").OnNarrowScreens(StatPanel.NarrowScale, 10, 0, scalesDepth: true);
        root.AddComponent<CardEvolutionSceneView>(view =>
        {
            view._payoffLaser = AddLaser(root);
            view._cogPayoff = AddPayoff(stage, panel.CogHome);
            view._cogUpgradeSequence = CogUpgradeContent.Add(stage, panel);
            view._cardOffscreenAnchor = AddAnchor(stage, "CardWaits", -330, 1400, -20, SeedSize);
            view._cardOffscreenAnchor.LocalEulerAngles = new Vector3(0, 170, 20);
            view._cardEvolutionMusic = Resources.Load<AudioClip>("Audio/Music/Payoff");
        });
    }

    private static CogPayoff AddPayoff(Transform stage, Transform cogHome)
    {
        var payoff = AddGroup(stage, "CogPayoff").AddComponent<CogPayoff>();
        var at = payoff.Transform;
        payoff._cardShowDestinationAnchor = AddAnchor(at, "CardShown", -330, 0, -20, CardSize / SeedSize);
        payoff._cardCenterAnchor = AddAnchor(at, "CardInMiddle", 0, 0, -20, 0.82f / SeedSize);
        payoff._cardAboveScreenAnchor = AddAnchor(at, "CardAbove", -330, 860, -20, 0.6f / SeedSize);
        payoff._cardAboveScreenAnchor.LocalEulerAngles = new Vector3(0, 0, 2);
        payoff._cogWheelOutOfCardAnchor = AddAnchor(
            at,
            "WheelOut",
            250,
            6,
            -40,
            1.1f / (CardSize * CardTemplate.WheelSize)
        );
        payoff._cardStartAnchor = AddAnchor(at, "PiecesStart", 1300, 420, -80, 1);

        // A piece's picture lies above its origin, so that a piece at this anchor appears at the wheel's upper right.
        payoff._cogPieceInFrontOfCogWheelAnchor = AddAnchor(at, "BeforeWheel", 480, 10, -80, 1.5f);
        payoff._cogPieceInFrontOfCogWheelAnchor.LocalEulerAngles = new Vector3(-90, 0, 0);
        payoff._fullCogEndAnchor = AddAnchor(cogHome, "FusedCogEnd", 0, 0, -8, 1 / FusedCogTemplate.Size);
        payoff._cogCompletedSFX = Sound("CogCompleted");

        var stars = Glitter.AddBurst(AddGroup(at, "Stars", -330, 0, -100), "StarBit", 46, 460, 100);
        Glitter.AddBurst(stars.Transform, "Sparkle", 40, 560, 90);
        Glitter.AddFlash(stars.Transform, "Flash", 900, 0.8f);
        Glitter.AddFlash(stars.Transform, "Ring", 1100, 0.7f);
        payoff._trainToCardTransitionParticleSystem = stars;
        return payoff;
    }

    private static PayoffLaser AddLaser(Transform root)
    {
        var laser = AddGroup(root, "Laser", z: 300).AddComponent<PayoffLaser>();
        laser._particleContainer = AddGroup(laser.Transform, "Beams");
        laser._pinkLaserParticle = AddBeam(laser._particleContainer, "Beam");
        laser._yellowLaserParticle = AddBeam(laser._pinkLaserParticle.Transform, "Laser");
        laser._leftTopSparks = AddSparks(laser.Transform, -1, 1);
        laser._leftBottomSparks = AddSparks(laser.Transform, -1, -1);
        laser._rightTopSparks = AddSparks(laser.Transform, 1, 1);
        laser._rightBottomSparks = AddSparks(laser.Transform, 1, -1);
        laser._laserSFX = Sound("Payoff_Laser");
        return laser;
    }

    /// <summary>Copies of a beam that swell and fade, one over the other, so that it throbs.</summary>
    private static ParticleEmitter AddBeam(Transform parent, string picture) =>
        Sparks.Add(
            parent,
            picture,
            new Vector3(0, 0, -1),
            beam =>
            {
                beam.ShowSprite("SpriteAtlases/Versus/VersusData", picture, light: 0.15f);
                (beam.Rate, beam.Bursts, beam.Duration) = (4, [(0, 1)], 60);
                (beam.Lifetime, beam.Speed, beam.MaxParticles, beam.IsInWorld) = (0.6f, 0, 4, false);
                // The laser sets the width. The beam fills only a part of the height given here.
                (beam.MinSize, beam.MaxSize) = (new Vector3(1, 1500, 1), new Vector3(1, 1900, 1));
                beam.ColorOverLife = new Gradient(Color.White.WithAlpha(0), Color.White, Color.White.WithAlpha(0));
            }
        );

    /// <summary>Sprays from where the beam meets a side of the screen.</summary>
    private static ParticleEmitter AddSparks(Transform parent, float side, float height)
    {
        var sparks = Sparks.Add(
            parent,
            "Sparks",
            new Vector3(side * 690, height * 10, -60),
            static sparks =>
            {
                sparks.ShowEffect("SparkleGold", light: 0.3f);
                (sparks.Rate, sparks.MaxParticles, sparks.Lifetime) = (9, 30, (0.7f, 1.3f));
                (sparks.Angle, sparks.Speed, sparks.Drag) = (35, (160, 380), 1.2f);
                (sparks.MinSize, sparks.MaxSize, sparks.Spin) = (new Vector3(18), new Vector3(46), (-120, 120));
                sparks.SizeOverLife = new Curve((0, 0.4f), (0.2f, 1), (1, 0));
            }
        );
        sparks.Transform.Rotation = Rotations.Look(new Vector3(-side, height * 1.2f, 0));
        return sparks.HeldToSide();
    }

    private static Transform AddAnchor(Transform parent, string name, float x, float y, float z, float scale)
    {
        var anchor = AddGroup(parent, name, x, y, z);
        anchor.LocalScale = new Vector3(scale);
        return anchor;
    }
}
