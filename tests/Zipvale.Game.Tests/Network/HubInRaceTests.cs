/*
 * Plays a real versus race against a pretend server to check that the hub neither costs the race
 * anything nor ends its pause. The single test goes from the running race to the pause, opens and
 * closes the hub there, and then plays on to the finish. Each stage relies on the state that the
 * one before has left.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Races;
using Zipvale.Showcases;

namespace Zipvale.Game.Tests.Network;

public sealed class HubInRaceTests : RealRaceTest
{
    private static TavroNetworkHubMoreTavro? HubScreen => TavroNetworkHubAdService.MoreTavroAdService?.MoreTavroHub;

    private static bool IsShowing => TavroNetworkHubAdService.MoreTavroHubIsShowing();

    [Fact]
    public void NoHubIsBuiltWhileTheTrainsRunAndThatOfThePauseLeavesTheRacePaused()
    {
        using var server = new PretendServer();
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);
        PlayUntil(static () => TavroNetworkHubButtonManager.Instance.Configuration != null);
        // The configuration has arrived, so a hub could be built from now on. Three more seconds
        // give it the chance.
        Play(3);
        Assert.Null(HubScreen);

        Tap("Pause");
        PlayUntil(static () => TavroNetworkHubButtonManager.Instance.IsTavroNetworkHubButtonVisible());
        Play(1);
        TavroNetworkHubButtonManager.Instance.OpenTavroNetworkHub();
        PlayUntil(static () => IsShowing);
        Press(Key.Escape);
        Play(1);
        Assert.False(IsShowing);
        Assert.True(PauseManager.Instance.IsPaused);

        // Compared by reference after the finish, so a hub built or replaced during the rest of
        // the race would be noticed.
        var cached = HubScreen;
        Tap("Play");
        Play(8);
        CrossLine(Rival);
        Play(1);
        Assert.False(PauseManager.Instance.IsPaused);
        Assert.Same(cached, HubScreen);
        Assert.True(AudioManager.Instance.IsPlayingMusic);
        Assert.Empty(Errors);
    }

    private static void PlayUntil(Func<bool> holds) => HubTest.PlayUntil(holds);
}
