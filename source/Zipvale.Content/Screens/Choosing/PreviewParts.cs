using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>
/// Trains in menus. Their cameras draw them in front of the background and behind the controls. A stage is
/// measured in the units of a race, in which an engine is about 26 long and 25 high.
/// </summary>
internal static class PreviewParts
{
    /// <summary>The scale of a stage. It matches the wheels' speed of 150 to the track's speed of 60.</summary>
    private const float StageScale = 2.5f;

    /// <summary>Converts the game's camera distances, such as 39, to distances on the stage.</summary>
    private const float RigScale = 3.4f;

    /// <summary>Delays loading only until the next update, because players do not flick through trains here.</summary>
    private const float NoDelay = 0.001f;

    /// <summary>Adds a warm sun from the upper left, and the ambient light.</summary>
    public static AmbientLightController AddStageLight(Transform screen)
    {
        var light = AddGroup(screen, "Light");
        light.AddComponent<Atmosphere>(static air => (air.FogStart, air.FogEnd) = (2000, 4000));
        light.LocalEulerAngles = new Vector3(42, 18, 0);
        light.AddComponent<Light>(static sun => (sun.ShadowDistance, sun.ShadowStrength) = (620, 0.85f));
        return light.AddComponent<AmbientLightController>(static ambient =>
            (ambient._skyColor, ambient._equatorColor, ambient._groundColor) = (
                Color.FromHex("8CA6C9"),
                Color.FromHex("8A8FA6"),
                Color.FromHex("77708F")
            )
        );
    }

    /// <summary>
    /// A train that rolls towards the viewer's right on an endless track, on the left of the screen. The screen's
    /// background must be on <see cref="GameLayers.Default"/>, or it covers the train.
    /// </summary>
    public static CharacterSelectionPreview AddRollingTrain(Transform screen)
    {
        var area = new Vector2(ScreenShapes.ByShape(520, 380), 440);
        var preview = Add<CharacterSelectionPreview>(screen, ScreenShapes.ByShape(-270, -290), area, out var stage);

        // Moves the camera instead of its viewport, so that a leaving train can drive across the whole screen.
        var camera = preview._camera;
        camera.FieldOfView = ScreenShapes.ByShape(22, 29);
        camera.Transform.LocalPosition += new Vector3(ScreenShapes.ByShape(18.5f, 22.5f), 0, 0) / RigScale;

        var lane = AddGroup(stage, "Lane");
        lane.LocalEulerAngles = new Vector3(0, 139, 0);
        preview._rotationAnchor = AddGroup(lane, "Stand", z: 14);
        var conveyor = AddGroup(lane, "Conveyor");
        conveyor.LocalEulerAngles = new Vector3(0, 90, 0);
        preview._trackController = conveyor.AddComponent<CharacterPreviewTrackController>(track =>
        {
            track._tracks = PreviewTrack.AddPieces(conveyor, 6);
            (track._startAnchor, track._endAnchor) = (Along("Start", -70), Along("End", 100));
            track._tracksFrontFadeStartAnchor = Along("FrontFadeStart", -17);
            track._tracksFrontFadeEndAnchor = Along("FrontFadeEnd", -33);
            track._tracksBackFadeStartAnchor = Along("BackFadeStart", 30);
            track._tracksBackFadeEndAnchor = Along("BackFadeEnd", 76);
            track._trainAppearanceAnchor = AddGroup(lane, "Appearance", z: -56);
            track._trainDisappearanceAnchor = AddGroup(lane, "Disappearance", z: 190);
        });
        stage.SceneObject.SetLayerOfTree(GameLayers.Train);
        return preview;

        Transform Along(string name, float x) => AddGroup(conveyor, name, x);
    }

    /// <summary>Adds a train that turns slowly by itself, and that a finger can turn.</summary>
    /// <param name="viewportOffset">The train's distance from the middle, as a share of the screen's width.</param>
    /// <param name="heading">Degrees by which the train at first faces further to the right than by default.</param>
    public static CharacterPreview AddTurningTrain(
        Transform screen,
        float viewportOffset,
        Vector2 touchArea,
        float fieldOfView,
        float heading = 0
    )
    {
        var x = viewportOffset * 768 * Screen.Width / Screen.Height;
        var preview = Add<CharacterPreview>(screen, x, touchArea, out var stage);
        (preview._cameraViewPortXOffset, preview._camera.FieldOfView) = (viewportOffset, fieldOfView);
        preview._delayBeforeStartingTrainLoading = NoDelay;

        var table = AddGroup(stage, "Table");
        table.LocalEulerAngles = new Vector3(0, -heading, 0);
        preview._rotationAnchor = AddGroup(table, "Stand");
        preview._circleRadiusAnchor = AddGroup(stage, "Circle", z: -22);
        preview._circleRadiusAnchor.LocalEulerAngles = new Vector3(0, 180, 0);
        stage.SceneObject.SetLayerOfTree(GameLayers.Train);
        return preview;
    }

    private static T Add<T>(Transform screen, float x, Vector2 touchArea, out Transform stage)
        where T : CharacterPreview, new()
    {
        var holder = AddGroup(screen, "Train", x);
        holder.AddComponent<BoxCollider>(box =>
            (box.Center, box.Size) = (new Vector3(0, 10, 0), new Vector3(touchArea, 0))
        );
        stage = AddGroup(holder, "Stage");
        stage.LocalScale = new Vector3(StageScale);

        var rig = AddGroup(stage, "Rig", y: 11);
        (rig.LocalEulerAngles, rig.LocalScale) = (new Vector3(14, 0, 0), new Vector3(RigScale));
        var camera = AddGroup(rig, "Camera", z: -39)
            .AddComponent<Camera>(static camera =>
            {
                (camera.Depth, camera.ClearMode, camera.LayerMask) = (0, ClearMode.Depth, 1 << GameLayers.Train);
                (camera.Near, camera.Far) = (30, 640);
            });
        return holder.AddComponent<T>(preview => preview._camera = camera);
    }
}
