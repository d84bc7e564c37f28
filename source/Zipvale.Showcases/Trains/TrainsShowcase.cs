/*
 * Puts together two acts, the turntable and the line-up, and switches between them. Build starts
 * the services and managers, makes the one camera that both acts share, and then builds each act
 * with its own screen and touch window. The acts do not know each other: their buttons are joined
 * here, through Show. Build ends by showing the turntable, which also hides the line-up.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>
/// The trains come out of their tunnel one by one, onto a turntable in the sun. A button leads to their outlines, whose
/// names the child guesses.
/// </summary>
[SceneName("Showcase/Trains", About = "all trains on a turntable, and their outlines to guess")]
internal sealed class TrainsShowcase : SceneRecipe
{
    protected override void Build()
    {
        // The names are said in the player's language, or in English.
        DataAsset.Create<LocalizationInitializer>().Initialize();
        ShowcaseGame.Start();
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        AddAir();
        var eye = AddCamera();
        var turntable = AddTurntable(eye);
        var lineUp = AddLineUp(eye);
        // Joined after both acts exist, because each button needs the act it leads to as well as
        // its own.
        turntable._toLineUp.ButtonFiredResponse += () => Show(lineUp, turntable);
        lineUp._back.ButtonFiredResponse += () => Show(turntable, lineUp);
        Show(turntable, lineUp);
    }

    /// <summary>
    /// Leave comes first, so that the two acts are not active together. Enter then places the
    /// shared camera for the act that is shown.
    /// </summary>
    private static void Show(Act shown, Act hidden)
    {
        hidden.Leave();
        shown.Enter();
    }

    private static void AddAir()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (640, 3200);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(44, 38, 0);
        // The turntable's camera stands about 117 from the middle of the table, well within this
        // distance. The line-up's stands at least 620 from its trains, beyond it.
        sun.ShadowDistance = 420;
    }

    private static Camera AddCamera()
    {
        // The mask has a single bit, so this camera draws the landscape layer and nothing else.
        // Objects added to an act later have to be put on that layer to be seen.
        var camera = new SceneObject("Eye").AddComponent<Camera>(static camera =>
        {
            (camera.Near, camera.Far) = (4, 5000);
            (camera.Depth, camera.LayerMask) = (0, 1 << GameLayers.Landscape);
        });
        camera.AddComponent<ManagedCamera>(static managed => managed.CameraName = "TrainsCamera");
        return camera;
    }

    private static Turntable AddTurntable(Camera eye)
    {
        var land = new SceneObject("Land").Transform;
        var disc = TurntableLand.Build(land);
        var screen = ScreenParts.AddGroup(null, "TurntableScreen");
        var name = ScreenParts.AddSprite(screen, "TrainNames/VorenName", "VOREN", 0, -306);
        name.AddComponent<BoxCollider>(static box => box.Size = new Vector3(480, 130, 0));
        var right = ScreenParts.AddButton<UIButton>(screen, "Right", 596, 10).HeldToSide();
        var left = ScreenParts.AddButton<UIButton>(screen, "Left", -596, 10).HeldToSide();
        var whistle = ScreenParts.AddButton<UIButton>(screen, "Whistle", -530, -246).HeldToSide();
        var (boost, icon) = AddBoost(screen);
        var lineUp = ScreenParts.AddButton<UIButton>(screen, "Outlines", 572, 284).HeldToSide();
        // The fields are set in the callback because the turntable's OnCreate already subscribes
        // to the buttons and the window, and calls the first train. A field left out here would
        // still be null then.
        return land.AddComponent<Turntable>(turntable =>
        {
            (turntable._eye, turntable._screen, turntable._disc) = (eye, screen, disc);
            (turntable._name, turntable._boostIcon) = (name, icon);
            (turntable._next, turntable._previous) = (right, left);
            (turntable._whistle, turntable._boost, turntable._toLineUp) = (whistle, boost, lineUp);
            turntable._window = AddWindow(screen);
        });
    }

    /// <summary>Adds the boost button as it looks in a race, in the lower right corner.</summary>
    private static (UIButton Button, TavroSprite Icon) AddBoost(Transform screen)
    {
        // Smaller z is nearer to the viewer: the screen at 1 lies behind the button at 0, and the
        // ring at -3 in front of the icon at -1.
        var place = ScreenParts.AddGroup(screen, "Boost", 530, -230).HeldToSide();
        ScreenParts.AddSprite(place, "Race", "BoostScreen", z: 1);
        ScreenParts.AddSprite(place, "Race", "BoostRing", z: -3);
        var button = ScreenParts.AddButton<UIButton>(
            place,
            "BoostButton",
            0,
            0,
            static button => button.ButtonDownSpriteName = "BoostButton_Down",
            "Race"
        );
        // A child of the button, with an offset for when it is pressed, so that it goes down with
        // it. The star is just a start, as the turntable sets the icon anew for each train it
        // calls.
        var icon = ScreenParts.AddSprite(button.Transform, "Race", "ShootingStarIcon", 0, 4, -1);
        (button.IconObject, button.IconObjectDownOffset) = (icon.Transform, new Vector3(0, -9, 0));
        return (button, icon);
    }

    private static LineUp AddLineUp(Camera eye)
    {
        var screen = ScreenParts.AddGroup(null, "LineUpScreen");
        var back = ScreenParts.AddButton<UIButton>(screen, "Back", -588, 290).HeldToSide();
        var theatre = new SceneObject("Theatre").Transform;
        // The act sits on the root of the theatre and builds its scenery below it, so that leaving
        // hides the scenery along with the screen.
        return theatre.AddComponent<LineUp>(lineUp =>
            (lineUp._eye, lineUp._screen, lineUp._back, lineUp._window) = (eye, screen, back, AddWindow(screen))
        );
    }

    /// <summary>Adds an area behind all buttons that takes the touches for the trains.</summary>
    private static TouchHandlerBehaviour AddWindow(Transform screen)
    {
        // A child of the act's screen, so it is switched off with it and a hidden act gets no
        // touches. At 1820 wide it reaches far beyond the side buttons, which are placed near 596.
        var window = ScreenParts.AddGroup(screen, "Window", z: 50);
        window.AddComponent<BoxCollider>(static box => box.Size = new Vector3(1820, 768, 0));
        return window.AddComponent<TouchHandlerBehaviour>();
    }
}
