using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>The real debug window over the title, with the development server's files on a slow connection.</summary>
[SceneName("Showcase/Downloads", About = "the downloads' debug window: refresh, download, pause, cut, resume, remove")]
internal sealed class DownloadsShowcase : GameShowcase
{
    protected override bool IsServed => true;

    protected override void Open()
    {
        // The window exists in debug builds only.
        if (!Application.IsDevelopmentBuild)
        {
            Application.IsDevelopmentBuild = true;
            Application.WorldEmptied += EndDevelopment;
        }

        DebugWindow.Instance.Show();
        var connection = new SceneObject("Connection").AddComponent<SlowConnection>();
        connection.SceneObject.KeepAcrossScenes();
        Server!.Wire = connection.Carry;
        FlowManager.Instance.Launch(null, null, GameConstants.MAIN_MENU_VIEW_KEY, useLoading: false);
    }

    private static void EndDevelopment()
    {
        Application.WorldEmptied -= EndDevelopment;
        Application.IsDevelopmentBuild = false;
    }
}
