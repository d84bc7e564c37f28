/*
 * Makes two kinds of template for the mission map: the icon of a rival and the badges with its
 * stars. RivalIconTemplate stacks its sprites by depth under one visual container and gives each
 * to RivalMissionIcon, which is left to decide what is shown. StarBadges registers a small
 * template for each star path of that same class. Both use the shader named by RampShader, the
 * icon for its frame and the badge for its sprite.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Missions;

/// <summary>A rival on the map: its face on a pin, the pieces to be won above and its stars below.</summary>
[Resource(MissionMap.RIVAL_MISSION_ICON_TEMPLATE_PATH)]
internal sealed class RivalIconTemplate : Template
{
    public const string RampShader = "Zipvale/SpriteRamp";

    public override void Build(SceneObject root)
    {
        root.Layer = GameLayers.Gui;
        var icon = root.AddComponent<RivalMissionIcon>();
        var visual = icon._visualContainer = AddGroup(root.Transform, "Visual");
        icon._tapPulseHint = HintParts.AddTapHint(visual, 380, z: 6);
        icon._onTappedPulseHint = HintParts.AddTapHint(visual, 440, z: 6, hasStars: true);
        // The z values set the order from back to front: hints 6, shadow 5, pin 4, face 3, frame
        // 2, rainbow 1, then checkmark -1, reward -2 and touch area -3. A new sprite needs a z
        // that fits into this row.
        AddSprite(visual, "Markers", "MapMarkerShadow", 0, -140, 5);
        AddSprite(visual, "Markers", "MapMarkerPin", 0, -112, 4);
        icon._rivalIcon = AddSprite(visual, "Markers", "MapMarkerIcon_Voren", z: 3);
        icon._frameSprite = AddSprite(visual, "Markers", "MapMarkerFrame", z: 2).WithShader(RampShader);
        icon._iconBorderRenderer = AddSprite(visual, "Markers", "MapMarkerFrameRainbow", z: 1)
            .WithShader(GameConstants.ShaderRelated.ZVL_SPRITE_SHADER_PATH)
            .MeshRenderer!;
        icon._iconBorderRenderer.IsEnabled = false;
        // Taken after WithShader, so that the icon holds the material the rainbow frame is really
        // drawn with. The frame itself stays off until its renderer is enabled.
        icon._rainbowMat = icon._iconBorderRenderer.SharedMaterial!;
        icon._mapMarkerContainer = AddGroup(visual, "Badge", 0, -92);
        icon._checkmark = AddSprite(visual, "Markers", "Checkmark", z: -1, scale: 1.12f).Transform;

        icon._cogRewardAnchorParent = AddGroup(visual, "RewardPlace", 0, 124, -2);
        // The parent keeps the place above the pin, while this inner group starts at its origin
        // and can be moved and put back to zero. The cog pieces and the sparkles are its children
        // and go with it.
        var reward = icon._cogRewardAnchor = AddGroup(icon._cogRewardAnchorParent, "Reward");
        icon._leftCogReward = AddSprite(reward, "Cogs", "CogPiece", -36, 0, scale: 0.4f).Transform;
        icon._rightCogReward = AddSprite(reward, "Cogs", "CogPiece", 36, 0, scale: 0.4f).Transform;
        icon._rewardParticles = Sparks.Add(
            reward,
            "Sparkles",
            new Vector3(0, 0, -40),
            static sparkles =>
            {
                // The sparkles stand still in a box around the pieces and fade in and out. At 3 a
                // second for 0.7 seconds about two are alive at a time, well below the limit of 6.
                // They are not in world space, so they follow the reward.
                sparkles.ShowEffect("Sparkle");
                (sparkles.PlaysOnActivation, sparkles.IsInWorld, sparkles.MaxParticles) = (true, false, 6);
                (sparkles.Shape, sparkles.BoxSize) = (EmitterShape.Box, new Vector3(150, 60, 0));
                (sparkles.Rate, sparkles.Lifetime, sparkles.Speed) = (3, 0.7f, 0);
                (sparkles.MinSize, sparkles.MaxSize) = (new Vector3(22), new Vector3(38));
                sparkles.ColorOverLife = new Gradient(Color.White.WithAlpha(0), Color.White, Color.White.WithAlpha(0));
            }
        );

        // One box of its own takes the touches for the whole pin, so the hit area does not depend
        // on which sprites are visible. It is the nearest part of the icon.
        var touch = AddGroup(visual, "Rival", z: -3);
        touch.AddComponent<BoxCollider>(static box => box.Size = new Vector3(220, 280, 0));
        icon._button = touch.AddComponent<UIButton>(static button => button.ButtonDownSFX = Sound("Button_Down"));
    }
}

/// <summary>The badges with one to six stars.</summary>
internal sealed class StarBadges : AssetGroup
{
    public override void Register()
    {
        foreach (var path in RivalMissionIcon.LEVEL_TO_STARS_TEMPLATE_DICTIONARY.Values)
        {
            var name = Path.GetFileName(path);
            // The sprite's name is the file name without its first four characters, so each path
            // must end in "Icon" followed by the name of a sprite in the "Markers" atlas. The
            // object itself keeps the full name.
            Resources.Register(path, () => new Badge(name["Icon".Length..]).Make(name));
        }
    }

    private sealed class Badge(string sprite) : Template
    {
        public override void Build(SceneObject root) =>
            root.AddComponent<MissionStarsContainer>(badge =>
                badge._starsContainerSprite = AddSprite(root.Transform, "Markers", sprite)
                    .WithShader(RivalIconTemplate.RampShader)
            );
    }
}
