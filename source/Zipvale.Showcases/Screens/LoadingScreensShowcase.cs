/*
 * Alternates two loading screens over a changing picture, to show how each one covers the switch.
 * Stage copies both screens and draws the first picture when it is created; after that, a touch
 * shows one screen, replaces the picture behind it and hides the screen again. The counter
 * _changes selects both the screen and the background.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Shows the game's loading screens in turn, each while the picture behind it changes.</summary>
[SceneName("Showcase/LoadingScreens", About = "a touch changes the picture behind the next loading screen")]
internal sealed class LoadingScreensShowcase : SceneRecipe
{
    protected override void Build()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(static camera =>
            (camera.IsOrthographic, camera.OrthographicSize, camera.ClearMode) = (true, 384, ClearMode.Color)
        );
        camera.Transform.Position = new Vector3(0, 0, -200);
        new SceneObject("Stage").AddComponent<Stage>();
    }

    private sealed class Stage : Component
    {
        private const float Depth = -75;
        private static readonly string[] s_backgrounds = ["Menu", "MenuRed", "MenuViolet"];

        private readonly List<LoadingScreen> _screens = [];
        private SceneObject? _picture;
        private int _changes;

        protected override void OnCreate()
        {
            base.OnCreate();
            foreach (var name in (string[])["Cogs", "KeptPicture"])
            {
                var screen = SceneObject.Copy(Resources.Require<LoadingScreen>("Prefabs/Loading/" + name), Transform);
                // The camera stands at z = -200, so this depth puts the screens nearer to it than
                // the stage's origin.
                screen.Transform.LocalPosition = new Vector3(0, 0, Depth);
                _screens.Add(screen);
            }

            Change();
        }

        protected override void Update()
        {
            base.Update();
            // Touches are ignored while either screen is busy, so two changes can't overlap.
            if (Input.MouseWentDown() && !_screens.Exists(static screen => screen.IsBusy))
            {
                // OnCreate has already raised the counter to 1, so the first touch uses
                // KeptPicture and the second Cogs.
                ChangeBehind(_screens[_changes % _screens.Count]);
            }
        }

        private void ChangeBehind(LoadingScreen screen) =>
            screen.Show(
                () =>
                {
                    Change();
                    // The new picture stays covered for half a second before the screen starts to
                    // hide.
                    DelayCall.BySeconds(0.5f, () => screen.Hide(null));
                },
                null
            );

        private void Change()
        {
            Destroy(_picture);
            _picture = new SceneObject("Picture", Transform);
            // With three backgrounds and two screens, the pairs repeat after six changes. The
            // counter goes up only at the end, so the first picture is Menu.
            ScreenParts.AddBackground(_picture.Transform, s_backgrounds[_changes % s_backgrounds.Length]);
            var gear = ScreenParts.AddSprite(_picture.Transform, "Cogs", "Wheel", 0, 0);
            gear.AddComponent<Turning>(static turning => turning._degreesASecond = 90);
            _changes++;
        }
    }
}
