/*
 * Tests downloading through the debug window and the downloads showcase, by tapping GUI items by
 * their text. Transfers involve worker threads, so the tests wait for conditions on the manifest
 * and the downloader instead of counting frames. They cover a full download and a removal, a pause
 * and a broken connection, and how the window shares touches with the game behind it.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Start;

public sealed class DownloadsTests : PlayTest
{
    [Fact]
    public void TheDebugWindowDownloadsAllOfTheDevelopmentServerAndRemovesAFile()
    {
        // The server exists before the game starts and is disposed of when the test ends, even by
        // a failure.
        using var server = new TestServer();
        StartGame();
        Play(1);
        Application.IsDevelopmentBuild = true;
        DebugWindow.Instance.Show();
        TapGui("Refresh Manifest");
        Await(static () => ManifestManager.IsInitialized);
        TapGui("Download All");
        Await(static () => !AssetDownloader.Instance.IsDownloading);
        Assert.NotEmpty(ManifestManager.ServerManifest!);
        Assert.All(ManifestManager.ServerManifest!, static path => Assert.True(Files.Exists(path), path));
        TapGui("Console");
        TapGui("Local Manifest");
        TapGui("Server Manifest");
        // The labels include their colour tags. Removal takes two taps, since the item asks for
        // confirmation under a new label.
        TapGui("<color=red>Remove from Local Manifest</color>");
        TapGui("<color=red><b>Confirm Remove?</b></color>");
        Assert.False(Files.Exists(ManifestManager.ServerManifest!.First()));
    }

    [Fact]
    public void TheShowcasePausesIsCutOffAndResumesWhereItWas()
    {
        StartShowcase("Downloads");
        WaitForView("MAIN_MENU");
        TapGui("Refresh Manifest");
        PlayUntil(static () => ManifestManager.IsInitialized);
        TapGui("Download All");
        // Waits until some data has arrived, so that the pause falls in the middle of the
        // transfer.
        PlayUntil(static () => ManifestManager.UpdateProgress > 0.05f);
        TapGui("Pause");
        var progress = ManifestManager.UpdateProgress;
        Play(0.5f);
        // Exact equality is meant: a paused download may not advance at all.
        Assert.Equal(progress, ManifestManager.UpdateProgress);
        TapGui("Resume");
        TapGui("Cut the connection");
        PlayUntil(static () => !AssetDownloader.Instance.IsDownloading);
        Assert.Contains("Large.txt", ManifestManager.OutdatedFiles);

        TapGui("Connect again");
        TapGui("Update");
        PlayUntil(static () => !AssetDownloader.Instance.IsDownloading);
        Assert.Empty(ManifestManager.OutdatedFiles);
        // The log tells a resumed request from one that began again, which the empty list of
        // outdated files cannot.
        Assert.Contains(Logged, static line => line.Contains("Resuming Request: Large.txt"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheWindowTakesTheTouchesOnItAndItsButtonIsOnTheTitleOnly()
    {
        const string button = "Asset\nDownloader\nDebug Window";
        Application.IsDevelopmentBuild = true;
        StartGame();
        WaitForView("MAIN_MENU");
        Play(5);
        var onePlayer = new Vector2(0.44f * Screen.Width, 0.36f * Screen.Height);
        TapGui(button);
        Play();
        // The same point is tapped twice. With the window open the view must stay; once it is
        // hidden the view must change, which proves that the first tap would have hit something.
        Tap(onePlayer);
        Play(2);
        Assert.Equal("MAIN_MENU", CurrentViewKey);

        TapGui("Hide");
        Play();
        Tap(onePlayer);
        // The flow must have finished its change before the GUI items of the new view are
        // examined.
        WaitUntil(static () => CurrentViewKey != "MAIN_MENU" && !Flow.IsBusy);
        Assert.DoesNotContain(Gui.Items, static item => item.Text == button);
    }

    /// <summary>
    /// Plays until the condition holds. The connection advances with game time, but worker threads write the data.
    /// </summary>
    private static void PlayUntil(Func<bool> holds) =>
        Await(() =>
        {
            Play();
            return holds();
        });
}
