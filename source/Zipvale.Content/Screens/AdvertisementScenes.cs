using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>Only the menus' background: the dialog or the gate lies on it.</summary>
[SceneName("AdvertisementWarning")]
internal sealed class AdvertisementWarningScene : SceneRecipe
{
    protected override void Build() =>
        ScreenParts.AddBackground(
            new SceneObject("AdvertisementWarning", typeof(AdvertisementWarningView)).Transform,
            z: 0.9f
        );
}

/// <summary>Keeps the greeting on the screen while the ad loads. The game's flow does not lead here.</summary>
[SceneName("AdvertisementIntro")]
internal sealed class AdvertisementIntroScene : SceneRecipe
{
    protected override void Build() =>
        Greeting.Build(new SceneObject("AdvertisementIntro", typeof(AdvertisementIntroView)).Transform);
}

/// <summary>Only the menus' background: this gate passes without asking. The game's flow does not lead here.</summary>
[SceneName("AdvertisementAgeGate")]
internal sealed class AdvertisementAgeGateScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("AdvertisementAgeGate").Transform;
        ScreenParts.AddBackground(root, z: 0.9f);
        root.AddComponent<AdvertisementAgeGate>();
    }
}

/// <summary>For developers: the console of the ads, with the debug button that opens it.</summary>
[Resource(AdvertisementConsole.TemplatePath)]
internal sealed class AdvertisementConsoleTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var button = new SceneObject("Toggle", root.Transform).AddComponent<ToggleAdvertisementConsoleButton>();
        root.AddComponent<AdvertisementConsole>(console => console._toggleButton = button);
    }
}

/// <summary>The developers' menu of the network.</summary>
[Resource("Debug/TNWDebug")]
internal sealed class NetworkMenuTemplate : Template
{
    public override void Build(SceneObject root)
    {
        root.AddComponent<TNWDebug>();
        root.AddComponent<TNCloudStorageDebugButtons>();
    }
}
