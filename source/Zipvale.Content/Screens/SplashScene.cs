using System.Collections;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>Greets with the game's name, and reads the title screen's models meanwhile.</summary>
[SceneName("Splash")]
internal sealed class SplashScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("Splash", typeof(SplashView)).Transform;
        Greeting.Build(root);
        ScreenParts.AddPicture(root, "Backgrounds/Name", 572, 132).Transform.LocalPosition = new Vector3(0, -170, 0);
    }
}

internal sealed class SplashView : View
{
    private const float Seconds = 0.3f;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        var name = Transform.Find("Name")!;
        var size = name.LocalScale;
        name.LocalScale = Vector3.Zero;
        name.ScaleTo(size, 0.35f).SetEase(Ease.OutBack);
        TitleValley.Prepare();
        StartRoutine(GoOn());
    }

    private static IEnumerator GoOn()
    {
        yield return new WaitForUnscaledSeconds(Seconds);
        FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU");
    }
}
