using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Start;

/// <summary>
/// The first visible screen. It has a camera of its own, because the game's cameras do not exist yet.
/// </summary>
[Resource(Path)]
internal sealed class StartupScreen : Template
{
    public const string Path = "Prefabs/StartUp/InitializationScreen";

    public override void Build(SceneObject root)
    {
        var content = new SceneObject("Content", root.Transform);
        Greeting.Build(content.Transform);
        var camera = new SceneObject("Camera", content.Transform);
        camera.Transform.LocalPosition = new Vector3(0, 0, -100);
        camera.AddComponent<Camera>(static camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384);
            (camera.ClearMode, camera.Depth) = (ClearMode.Color, 20);
            camera.LayerMask = 1 << GameLayers.Gui;
        });
        root.AddComponent<GreetingScreen>(screen => screen._root = content);
    }
}

/// <summary>Once it is visible, starts to preload fonts and pictures of the next screens on a worker thread.</summary>
internal sealed class GreetingScreen : InitializationScreen
{
    protected override void Start()
    {
        base.Start();
        Font.PrepareDefault();
        foreach (var atlas in (string[])["Buttons", "Effects"])
        {
            ScreenParts.Atlas(atlas).Prepare();
        }
    }
}
