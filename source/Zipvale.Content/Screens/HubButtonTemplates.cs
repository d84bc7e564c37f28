/*
 * Registers one button template under a path for each place where the button appears. The entries
 * differ only in their path and depth. When a factory runs, IconSparkle builds the root, a panel
 * below it, and on the panel a plate with the icon and the stars. The last steps of Build connect
 * the button to these parts, so they need all of them to exist.
 */
using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Content.Screens.ScreenParts;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Content.Screens;

/// <summary>The hub button: a white plate in the upper right corner that holds the icon of another game.</summary>
internal sealed class HubButtonTemplates : AssetGroup
{
    public override void Register()
    {
        // In menus the button lies below popups; in the pause, above the overlay that darkens the race.
        Register("", z: -0.6f);
        Register(MAIN_MENU_HUB_BUTTON_LOCATION, z: -0.6f);
        Register(CHARACTER_SELECT_HUB_BUTTON_LOCATION, z: -0.6f);
        Register(CARD_COLLECTION_HUB_BUTTON_LOCATION, z: -0.6f);
        Register(PAUSE_MENU_HUB_BUTTON_LOCATION, z: -50);
    }

    /// <summary>
    /// The location is put straight before "Icon_Sparkle", so it must bring any separator itself.
    /// The factory makes a new template on each call and keeps the depth given here.
    /// </summary>
    private static void Register(string location, float z) =>
        Resources.Register(
            $"Prefabs/TavroNetworkHubButton/{location}Icon_Sparkle",
            () => new IconSparkle(z).Make("HubButton")
        );

    private sealed class IconSparkle(float z) : Template
    {
        private const float IconSize = 84;

        public override void Build(SceneObject root)
        {
            root.Transform.LocalPosition = new Vector3(590, 292, z);
            var button = root.AddComponent<TavroNetworkHubButton>().HeldToSide();
            // The plate, the icon and the stars all hang from the panel, so moving it moves them
            // together while the root stays in place.
            var panel = AddGroup(root.Transform, "Panel").AddComponent<TavroNetworkHubButtonUIPanel>();
            (panel.HiddenPositionDiff, panel.ShouldHideOnStart) = (new Vector3(170, 0, 0), true);
            panel._tavroNetworkHubButton = button;

            var plate = AddButton<TavroNetworkHubButtonUI>(panel.Transform, "Hub", 0, 0, z: 0);
            // The icon is a child of the plate and lies 0.1 in front of it. The button and the
            // sparkle share its renderer, so a change to its material shows for both.
            var icon = AddQuad(plate.Transform, "Icon", IconMaterial(), IconSize, IconSize, -0.1f);
            (plate.IconObject, plate.IconObjectDownOffset) = (icon.Transform, new Vector3(0, -4, 0));

            var sparkle = root.AddComponent<TavroNetworkHubButtonUISparkle>();
            (sparkle._renderer, sparkle._sparkleEnabled) = (icon, true);
            sparkle._sparkleParticleSystem = AddStars(panel.Transform);

            (button._button, button._buttonCollider) = (plate, plate.GetComponent<BoxCollider>());
            (button._tavroNetworkHubButtonUIPanel, button._tavroNetworkHubButtonUIEffect) = (panel, sparkle);
            button._buttonRenderer = icon;
        }

        private static Material IconMaterial()
        {
            var material = new Material("Zipvale/HubButton");

            // Defaults for a first run, in which the icon may arrive before the server's mask and outline.
            material.SetTexture("_MaskTex", Resources.Load<Texture2D>("Textures/HubButtonMask"));
            // A single texel gives the same outline value over the whole icon.
            material.SetTexture("_OutlineTex", new Texture2D(1, 1));
            return material;
        }

        private static ParticleEmitter AddStars(Transform panel)
        {
            // The area of 116 reaches 16 beyond the icon's 84 on each side, and the stars lie in
            // front of the icon. A rate of 16 for 0.25 seconds gives about four stars, the last
            // gone after at most 0.8 seconds.
            var stars = Glitter.AddTwinkles(panel, new Vector2(116), rate: 16, z: -0.2f);
            (stars.Duration, stars.IsLooping, stars.Lifetime) = (0.25f, false, (0.35f, 0.55f));
            (stars.MinSize, stars.MaxSize) = (new Vector3(22), new Vector3(46));
            return stars;
        }
    }
}
