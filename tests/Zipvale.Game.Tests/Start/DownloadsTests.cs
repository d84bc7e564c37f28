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

    [Fact]
    public void TheShowcasePausesIsCutOffAndResumesWhereItWas()
    {
        StartShowcase("Downloads");
        WaitForView("MAIN_MENU");
        Click("Refresh Manifest");
        PlayUntil(static () => ManifestManager.IsInitialized);
        Click("Download All");
        PlayUntil(static () => ManifestManager.UpdateProgress > 0.05f);
        Click("Pause");
        var progress = ManifestManager.UpdateProgress;
        Play(0.5f);
        Assert.Equal(progress, ManifestManager.UpdateProgress);
        Click("Resume");
        Click("Cut the connection");
        PlayUntil(static () => !AssetDownloader.Instance.IsDownloading);
        Assert.Contains("Large.txt", ManifestManager.OutdatedFiles);

        Click("Connect again");
        Click("Update");
        PlayUntil(static () => !AssetDownloader.Instance.IsDownloading);
        Assert.Empty(ManifestManager.OutdatedFiles);
        Assert.Contains(Logged, static line => line.Contains("Resuming Request: Large.txt"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheWindowTakesTheTouchesOnItAndItsButtonIsOnTheTitleOnly()
    {
        const string button = "Asset\nDownloader\nDebug Window";
        Application.IsDevelopmentBuild = true;
        try
        {
            StartGame();
            WaitForView("MAIN_MENU");
            Play(5);
            var onePlayer = new Vector2(0.44f * Screen.Width, 0.36f * Screen.Height);
            Click(button);
            Play();
            Tap(onePlayer);
            Play(2);
            Assert.Equal("MAIN_MENU", CurrentViewKey);

            Click("Hide");
            Play();
            Tap(onePlayer);
            WaitUntil(static () => CurrentViewKey != "MAIN_MENU" && !Flow.IsBusy);
            Assert.DoesNotContain(Gui.Items, static item => item.Text == button);
        }
        finally
        {
            Application.IsDevelopmentBuild = false;
        }
    }

    /// <summary>The connection moves with the game's time, and worker threads write what it brings.</summary>
    private static void PlayUntil(Func<bool> holds) =>
        Await(() =>
        {
            Play();
            return holds();
        });

    private static void Click(string text)
    {
        Play();
        var area = Gui.Items.First(item => item.Text == text).Area;
        Tap(new Vector2(area.X + area.Width / 2, Screen.Height - area.Y - area.Height / 2));
    }
}
