using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Races;

/// <summary>A test that plays the real race through its HUD.</summary>
public abstract class HudTest : PlayTest
{
    protected static RaceController Race => GameSceneServices.Instance!.RaceController;

    protected static GameUIService Hud => GameSceneServices.Instance!.GameUIService;

    protected static bool IsPaused => PauseManager.Instance.IsPaused;

    protected static bool IsMenuShown => Hud.PauseMenuController!.IsPauseUIActive;

    /// <summary>The id of the race's state, or null without a race.</summary>
    protected static string? RaceState =>
        GameSceneServices.Instance.OrNull()?.RaceController.RaceContext.CurrentRaceState.OrNull()?.StateId;

    /// <summary>Plays a showcase until its race runs and the pause button has stopped moving.</summary>
    protected void StartRacing(string showcase = "Race", QualityTier tier = QualityTier.High)
    {
        StartShowcase(showcase, tier);
        WaitForRacing();
    }

    protected void WaitForRacing()
    {
        WaitUntil(static () => RaceState == "RACING" && !IsPaused);
        Play(0.4f);
    }

    /// <summary>Opens the pause menu, and waits until its buttons have stopped moving.</summary>
    protected void Pause()
    {
        Tap("Pause");
        Play(0.4f);
        Assert.True(IsMenuShown);
    }

    /// <summary>Returns a list that records the inputs of a player from now on.</summary>
    protected static List<PlayerControls.ePlayerInput> Listen(PlayerRaceUI player)
    {
        var inputs = new List<PlayerControls.ePlayerInput>();
        player.PlayerControls.OnPlayerInput += inputs.Add;
        return inputs;
    }

    protected static void MakeBoostReady(PlayerRaceUI player)
    {
        player.PlayerControls.StartBoostTimer(0);
        Play(0.5f);
    }

    /// <summary>Presses the keys again and again until the condition holds.</summary>
    protected void DriveUntil(Func<bool> holds, params Key[] keys) =>
        WaitUntil(
            () =>
            {
                Array.ForEach(keys, Press);
                Play(0.15f);
                return holds();
            },
            seconds: 20
        );
}
