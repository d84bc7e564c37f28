using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Cameras;

/// <summary>Draws the default layer, behind the GUI, on a plain background colour.</summary>
[Resource("Prefabs/Cameras/MainCamera")]
internal sealed class MainCamera : Template
{
    public override void Build(SceneObject root)
    {
        root.Tag = "MainCamera";
        root.Transform.Position = new Vector3(0, 0, -1000);
        root.AddComponent<Camera>(static camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384);
            (camera.Near, camera.Far) = (1, 3000);
            (camera.ClearMode, camera.BackgroundColor) = (ClearMode.Color, Color.FromHex("3FA9F5"));
            camera.Depth = -10;
            camera.LayerMask = ~(
                1 << GameLayers.Gui
                | 1 << GameLayers.UI
                | 1 << GameLayers.Landscape
                | 1 << GameLayers.Train
                | 1 << GameLayers.PayoffTrain
                | 1 << GameLayers.Tints
                | 1 << GameLayers.Hub
            );
        });
        root.AddComponent<CameraSetup>(static setup => setup.AddToTouchManager = true);
        // On screens outside the supported aspect ratios, no other camera fills the bands at the edges.
        new SceneObject("Bands", root.Transform)
            .AddComponent<Camera>(static bands =>
            {
                (bands.ClearMode, bands.BackgroundColor) = (ClearMode.Color, Color.FromHex("17234D"));
                (bands.Depth, bands.LayerMask) = (-100, 0);
            })
            .AddComponent<BandsCamera>();
    }
}

/// <summary>Disabled together with the GUI camera, to keep the last frame on the screen.</summary>
internal sealed class BandsCamera : Component
{
    protected override void AfterFrameUpdate() =>
        GetComponent<Camera>()!.IsEnabled = CameraManager.Instance.GUICamera!.IsEnabled;
}

/// <summary>Draws flat screens and controls in front of the scene.</summary>
[Resource("Prefabs/Cameras/GUICamera")]
internal sealed class GUICamera : Template
{
    public override void Build(SceneObject root)
    {
        // This distance leaves room for the versus screen, and for cards that come forward to turn over.
        root.Transform.Position = new Vector3(0, 0, -1000);
        root.AddComponent<Camera>(static camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384);
            (camera.Near, camera.Far) = (1, 2000);
            (camera.ClearMode, camera.Depth) = (ClearMode.Depth, 10);
            camera.LayerMask = 1 << GameLayers.Gui | 1 << GameLayers.UI;
        });
        root.AddComponent<CameraSetup>(static setup => setup.AddToTouchManager = true);
    }
}

/// <summary>How the cameras fit the screen: always 768 units high, from 4:3 to 21:9.</summary>
internal sealed class CameraAssets : AssetGroup
{
    public override void Register()
    {
        Resources.Register(
            "Prefabs/Cameras/CameraAspect",
            static () =>
                DataAsset.Create<CameraAspect>(static aspect =>
                {
                    aspect._fitTo = CameraDimension.Height;
                    aspect._fixedCameraWidth = 1024;
                    aspect._screenSizeTallest = new Vector2(4, 3);
                    // Screens sold as 21:9 are a little wider, and the backgrounds have this shape too.
                    aspect._screenSizeWidest = new Vector2(64, 27);
                })
        );
        Resources.Register(SceneCameraSetup.Path, static () => DataAsset.Create<SceneCameraSetup>());
    }
}
