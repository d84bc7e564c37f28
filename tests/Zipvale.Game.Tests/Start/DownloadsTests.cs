using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Start;

public sealed class DownloadsTests : PlayTest
{
    [Fact]
    public void TheDebugWindowDownloadsAllOfTheDevelopmentServerAndRemovesAFile()
    {
        using var server = new TestServer();
        StartGame();
        Play(1);
        Application.IsDevelopmentBuild = true;
        try
        {
            DebugWindow.Instance.Show();
            Click("Refresh Manifest");
            Await(static () => ManifestManager.IsInitialized);
            Click("Download All");
            Await(static () => !AssetDownloader.Instance.IsDownloading);
            Assert.NotEmpty(ManifestManager.ServerManifest!);
            Assert.All(ManifestManager.ServerManifest!, static path => Assert.True(Files.Exists(path), path));
            Click("Console");
            Click("Local Manifest");
            Click("Server Manifest");
            Click("<color=red>Remove from Local Manifest</color>");
            Click("<color=red><b>Confirm Remove?</b></color>");
            Assert.False(Files.Exists(ManifestManager.ServerManifest!.First()));
        }
        finally
        {
            Application.IsDevelopmentBuild = false;
        }
    }

    private static void Click(string text)
    {
        Play();
        var area = Gui.Items.First(item => item.Text == text).Area;
        Tap(new Vector2(area.X + area.Width / 2, Screen.Height - area.Y - area.Height / 2));
    }
}
