/*
 * Builds all that the evolution of a card shows above the map, and hands each piece to one
 * CardEvolutionSequence through its fields. Add makes that sequence on an "Evolution" group,
 * borrows the small card's anchor and the rival count from the map's side panel, and then lets
 * AddStreams, AddReveal and AddCaption fill in the particles, the light and the words. Nothing is
 * played or moved here: the code only sets places, depths and starting states. The map's side
 * panel must exist before Add is called.
 */
using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Missions;

/// <summary>The objects for the evolution of a card above the map. They are invisible until it begins.</summary>
internal static class CardEvolutionStage
{
    private const float CardY = -62;
    private const float CaptionY = 300;
    /// <summary>
    /// Depth grows away from the viewer, so the light at 480 lies behind the card at 280, and the
    /// streams and caption at 60 lie before both. All three are below MissionMapScene.DarknessDepth
    /// (680), so the darkness covers the map but not the show.
    /// </summary>
    private const float LightDepth = 480;
    private const float CardDepth = 280;
    private const float FrontDepth = 60;

    public static CardEvolutionSequence Add(Transform screen, MissionMap map)
    {
        var stage = AddGroup(screen, "Evolution");
        var show = stage.AddComponent<CardEvolutionSequence>();
        // MissionMapScene.Build has to assign _missionSelectionUI before it calls this method,
        // because the panel's anchors are read at once.
        var panel = map._missionSelectionUI;
        (show._missionMap, show._smallCardAnchor) = (map, panel._cardAnchor);
        show._numberCenterAnchor = panel._defeatedRivalsText.Text.Transform;
        show._uiPanelOffscreeenAnchor = AddGroup(stage, "PanelOffscreen", 420);
        show._payoffDarkenQuadRenderer = AddCover(
            stage,
            "Darkness",
            Color.FromHex("0E1236").WithAlpha(0),
            MissionMapScene.DarknessDepth
        );
        // The cover is hidden twice, by alpha 0 and by its renderer being off, so both must change
        // before any darkness is seen.
        show._payoffDarkenQuadRenderer.IsEnabled = false;
        // Waits 782 units above the card's place on the screen (720 against CardY, -62).
        show._cardAnchor = AddGroup(stage, "LargeCard", 0, 720, CardDepth);
        show._cardAnchor.LocalScale = new Vector3(0.68f);
        show._cardOnScreenAnchor = AddGroup(stage, "CardOnScreen", 0, CardY);
        AddStreams(stage, show);
        // Shares CardY with CardOnScreen, so the rays, ring and stars are centred on the card
        // where it comes to rest.
        AddReveal(AddGroup(stage, "Reveal", 0, CardY, LightDepth), show);
        AddCaption(stage, show);
        return show;
    }

    /// <summary>Adds the particles that flow from the small card into the large one.</summary>
    private static void AddStreams(Transform stage, CardEvolutionSequence show)
    {
        var front = AddGroup(stage, "Streams", z: FrontDepth);
        show._numberParticleExplosion = Glitter.AddBurst(front, "StarBit", 24, reach: 170, size: 44);
        show._cardStreamParticles = AddFlow(front, "SparkleGold", rate: 46, seconds: 4.5f, reach: 300, size: 70);
        // A child of the card stream's transform, not of the front group, so it goes wherever that
        // stream is moved.
        show._smallCardParticles = AddFlow(
            show._cardStreamParticles.Transform,
            "Sparkle",
            18,
            4.5f,
            reach: 150,
            size: 60
        );
        show._lineTrailParticles = AddFlow(front, "StarBit", rate: 30, seconds: 3.5f, reach: 90, size: 54);
        show._smallCardParticleExplosion = Glitter.AddBurst(front, "StarBit", 70, reach: 380, size: 64);
        show._smallCardParticleExplosion.Lifetime = (1.2f, 2.2f);
        show._whiteCardParticles = Glitter.AddTwinkles(
            AddGroup(front, "WhiteCard", 0, CardY),
            new Vector2(340, 500),
            rate: 36,
            picture: "StarBit"
        );
        show._particleStreamAttractor = AddAttractor(show._cardStreamParticles, 0.13f, isEnabled: false);
        show._particleBurstAttractor = AddAttractor(show._smallCardParticleExplosion, 0.08f, isEnabled: false);
        show._particleTrailAttractor = AddAttractor(show._lineTrailParticles, 0.16f, isEnabled: true);
        // The order of the nodes makes the path: from the upper right to the left, down, back to
        // the right and up again, a loop around the middle of the screen.
        show._lineTrailPath =
        [
            AddGroup(front, "Node", 160, 300),
            AddGroup(front, "Node", -360, 200),
            AddGroup(front, "Node", -340, -280),
            AddGroup(front, "Node", 280, -290),
            AddGroup(front, "Node", 240, 120),
        ];

        // Each attractor gets a group of its own, so that moving one leaves the others where they
        // are. Only the trail's starts enabled; the other two do nothing until they are switched
        // on.
        ParticleAttractor AddAttractor(ParticleEmitter particles, float speed, bool isEnabled) =>
            AddGroup(front, "Attractor", 440, 200)
                .AddComponent<ParticleAttractor>(pull =>
                    (pull._particleSystem, pull._speed, pull.Enabled) = (particles, speed, isEnabled)
                );
    }

    private static void AddReveal(Transform behind, CardEvolutionSequence show)
    {
        // The blue rays are larger than the white ones and lie one unit behind them, so they show
        // around the white. The ring at z 1 lies in front of both.
        show._rayOfLightWhite = AddLight(behind, "Rays", z: 2, scale: 2.3f);
        show._rayOfLightBlue = AddLight(behind, "Rays", z: 3, scale: 3.2f);
        show._blueRayColor = Color.FromHex("4FC3FF");
        show._pulse = AddSprite(behind, "Effects", "Ring", z: 1, scale: 0.16f).Transform;
        show._starParticlesBurst = Glitter.AddBurst(behind, "StarBit", 60, reach: 700, size: 100);
        show._starParticles = AddFlow(behind, "StarBit", rate: 18, seconds: 60, reach: 620, size: 64);
        // The stars fly away from the viewer, so that none passes in front of the card.
        show._starParticles.Transform.Rotation = Quaternion.Identity;
        // The parent lies at LightDepth, so this offset of 60 - 480 = -420 brings the sparks to
        // depth 60, in front of the card, though they belong to the light's group.
        show._sparkParticles = Glitter.AddTwinkles(behind, new Vector2(520, 640), rate: 9, z: FrontDepth - LightDepth);
    }

    private static void AddCaption(Transform stage, CardEvolutionSequence show)
    {
        const float BoxWidth = 470;
        var clip = GameConstants.ShaderRelated.CLIP_ALPHA_WORLD_TEXT_PATH;
        var caption = AddGroup(stage, "Caption", 0, CaptionY, FrontDepth);
        show._specialUITextContainer = caption.SceneObject;
        show._trainSpecialNameSprite = AddSprite(caption, "TrainNames/VorenName", "VOREN", -400, scale: 0.8f)
            .WithShader(clip);
        show._trainSpecialStatusTextSprite = AddSprite(
                caption,
                "WinEvolveUpgradeAtlas_en",
                "EVOLVED__en",
                400,
                scale: 0.8f
            )
            .WithShader(clip);
        (show._specialNameBoundCollider, show._specialStatusBoundCollider) = (AddBox(-1), AddBox(1));
        show._trainUpgradedStartAnchor = AddGroup(stage, "WipeStart", -500, CaptionY, FrontDepth - 10);
        // The sparkles and sparks are children of the end anchor, so they travel with it when it
        // is moved. Both anchors lie 10 units nearer than the caption and reach past the outer
        // edges of its boxes (500 against 478).
        var edge = show._trainUpgradedEndAnchor = AddGroup(stage, "WipeEnd", 500, CaptionY, FrontDepth - 10);
        show._trainUpgradedSparkles = Glitter.AddTwinkles(edge, new Vector2(30, 150), rate: 40);
        show._trainUpgradedSparks = AddFlow(edge, "Sparkle", rate: 40, seconds: 2, reach: 130, size: 44);
        show._upgradeSFX = Sound("Words_Appear");

        // The boxes differ in width but leave a gap of 16. For side -1 the centre is -243 - 30 =
        // -273 and the width 410, so it spans -478 to -68; for side 1 the centre is 213 and the
        // width 530, so it spans -52 to 478. They start disabled.
        BoxCollider AddBox(float side) =>
            AddGroup(caption, "Box", side * (BoxWidth / 2 + 8) - 30)
                .AddComponent<BoxCollider>(box =>
                    (box.Size, box.IsEnabled) = (new Vector3(BoxWidth + side * 60, 160, 0), false)
                );
    }

    /// <summary>
    /// Adds an emitter whose particles fly like those of a burst, but are emitted steadily for some seconds.
    /// </summary>
    private static ParticleEmitter AddFlow(
        Transform parent,
        string picture,
        int rate,
        float seconds,
        float reach,
        float size
    )
    {
        // AddBurst supplies the look and the flight; emptying Bursts afterwards drops the single
        // emission, and Rate and Duration replace it. A rate of 46 for 4.5 seconds gives about 207
        // particles.
        var flow = Glitter.AddBurst(parent, picture, rate, reach, size);
        (flow.Bursts, flow.Rate, flow.Duration) = ([], rate, seconds);
        return flow;
    }
}
