using Zipvale.Content.Films;
using Zipvale.Content.Screens.Landing;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>The maker's film, played at every start. The title screen's models load meanwhile.</summary>
[SceneName("Splash")]
internal sealed class SplashScene : SceneRecipe
{
    public const string AfterTheFilms = "AFTER_THE_FILMS";

    protected override void Build()
    {
        var isIntroSeen =
            Preferences.GetInt(VideoResource.ViewCountKeyOf(VideoPlayerViewTelemetry.GameIntroVideoName)) > 0;
        var root = new SceneObject("Splash");
        root.AddComponent<VideoView>(view =>
        {
            view._resourceReference = new AssetReference<VideoResource>(Videos.Splash);
            view.FlowActionOnClosed = isIntroSeen ? AfterTheFilms : "GO_TO_INTRO";
        });
        Greeting.Build(root.Transform);
        TitleValley.Prepare();
        LandingPictures.Prepare();
    }
}

/// <summary>
/// The game's film, played at each start until a player has once watched it to the end. It begins white, because the
/// splash fades to white.
/// </summary>
[SceneName("Intro")]
internal sealed class IntroScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("Intro");
        root.AddComponent<VideoView>(static view =>
        {
            view._resourceReference = new AssetReference<VideoResource>(Videos.Intro);
            view.FlowActionOnClosed = SplashScene.AfterTheFilms;
        });
        ScreenParts.AddCover(root.Transform, "White", Color.White, 1);
    }
}
