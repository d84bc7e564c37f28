using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Payoff;

/// <summary>The rig that shows the winner over everything else, left of the middle, where its card will be.</summary>
[Resource(PayoffTrainCamera.TemplatePath)]
internal sealed class PayoffCameraTemplate : Template
{
    private const float FieldOfView = 34;
    private const float BackdropDistance = 160;

    public override void Build(SceneObject root)
    {
        var rig = root.AddComponent<PayoffTrainCamera>();
        root.AddComponent<Preloader>();
        // The middle of the standing train is at the stage's origin.
        var stage = AddGroup(root.Transform, "Stage", -200, -125, -500);
        rig._movementEndAnchor = AddGroup(stage, "End", 10, 0, -10);
        rig._trainVisualAnchor = AddGroup(stage, "Train", -62, 0, 0);
        // Undoes the scale that the rig gives its train, because steam and sparks are made for the size of the race.
        rig._trainVisualAnchor.LocalScale = Vector3.One / PayoffTrainCamera.TRAIN_SCALE;

        var eye = AddGroup(stage, "Camera", 19, 23, -82).OnNarrowScreens(1, 13, 23);
        eye.LocalEulerAngles = new Vector3(7, 0, 0);
        rig._camera = eye.AddComponent<Camera>(static camera =>
        {
            (camera.FieldOfView, camera.Near, camera.Far) = (FieldOfView, 10, BackdropDistance + 40);
            (camera.ClearMode, camera.Depth, camera.DrawsShadows) = (ClearMode.Depth, 20, false);
            camera.LayerMask = 1 << GameLayers.PayoffTrain;
        });
        rig._light = AddGroup(stage, "Light").AddComponent<Light>(static light => light.ShadowStrength = 0);
        rig._light.Transform.LocalEulerAngles = new Vector3(35, -20, 0);
        // Keeps out the haze of the race, and gives ambient light if there was no race.
        stage.AddComponent<Atmosphere>(static air => (air.FogStart, air.FogEnd) = (1000, 2000));

        // The backdrop's children are placed in layout units, as on a flat screen.
        var backdrop = AddGroup(eye, "Backdrop", z: BackdropDistance);
        var unit = BackdropDistance * MathF.Tan(float.DegreesToRadians(FieldOfView / 2)) / 384;
        backdrop.LocalScale = new Vector3(unit, unit, 1);
        rig._whiteScreenController = HintParts.AddWhiteScreen(backdrop, 0);
        var cogs = AddGroup(backdrop, "Cogs", 300, -20, -2);
        rig._spinningCogsContainer = cogs.SceneObject;
        rig._spinningCog1 = AddCog(-92, 70, 0);
        rig._spinningCog2 = AddCog(10, 0, 15);
        rig._spinningCog3 = AddCog(112, -70, -11);
        cogs.SceneObject.SetActive(false);
        root.SetLayerOfTree(GameLayers.PayoffTrain);

        Transform AddCog(float x, float y, float angle)
        {
            var cog = AddSprite(cogs, "Cogs", "Cog", x, y, scale: 0.6f).Transform;
            cog.LocalEulerAngles = new Vector3(0, 0, angle);
            return cog;
        }
    }

    /// <summary>Preloads the next scene's pictures during the train's glide.</summary>
    private sealed class Preloader : Component
    {
        protected override void OnCreate() => PayoffScene.Prepare();
    }
}
