/*
 * Plays the title screen as a user would: its buttons, its intro, its voice lines and the greeting
 * for returning players. OpenTitle starts the game and waits for the intro to end, and the tests
 * then tap, wait and read the current view. Saved preferences decide who is greeted, so they are
 * set before the title is opened. QuitGame followed by a new start checks what is remembered from
 * one start to the next.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Screens;

public sealed class TitleTests : PlayTest
{
    /// <summary>
    /// Taps count only after this time, so OpenTitle waits for it.
    /// </summary>
    private const float IntroSeconds = 2.2f;

    [Theory]
    [InlineData("OnePlayer", "PLAYER_SELECTION", eGameModes.SINGLE_PLAYER, QualityTier.High)]
    [InlineData("OnePlayer", "PLAYER_SELECTION", eGameModes.SINGLE_PLAYER, QualityTier.Low)]
    [InlineData("TwoPlayers", "TWO_PLAYER_SELECTION", eGameModes.TWO_PLAYERS, QualityTier.High)]
    [InlineData("Collection", "CARD_COLLECTION", eGameModes.CARD_COLLECTION, QualityTier.Low)]
    public void AButtonLeadsOnWhateverElseIsPressedOnTheWay(
        string button,
        string view,
        eGameModes mode,
        QualityTier tier
    )
    {
        OpenTitle(tier);
        var (other, settings) = (ScreenPointOf(Find("TwoPlayers")!), ScreenPointOf(Find("Settings")!));
        // Another button is held down by a second finger during the tap. In the row for TwoPlayers
        // that is the tested button itself, so it is held with finger 0.
        FingerDown(other.X, other.Y, finger: button == "TwoPlayers" ? 0 : 1);
        FingerDown(settings.X, settings.Y, finger: 2);
        Play();
        Tap(button);
        FingerUp(other.X, other.Y, finger: 1);
        FingerUp(settings.X, settings.Y, finger: 2);
        // Escape comes while the change of screen is under way and must not turn it back.
        Press(Key.Escape);

        WaitForView(view, seconds: 3);
        var parameters = Flow.CurrentView!.Parameters!;
        Assert.Equal(mode, Services.GameStatusService.GameMode);
        // On the low tier the way leads through a buffer screen, which leaves the view it came
        // from in the parameters. On the high tier the entry is missing and reads as null.
        Assert.Equal(tier == QualityTier.Low ? "MAIN_MENU" : null, parameters.GetValueOrDefault("BUFFER_FROM"));
        Assert.Equal(
            parameters.GetValueOrDefault("BUFFER_FROM"),
            parameters.GetValueOrDefault("LAST_ACTIVE_SCENE_BEFORE_BUFFER")
        );
        Assert.True(CameraManager.Instance.GUICamera!.IsEnabled);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheIntroBlocksTouchesAndPlaysOnceARun()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        // The tap at 1.6 seconds falls within the intro of 2.2. The 2 seconds after it run past
        // the end, so a tap that was merely postponed would show.
        Play(1.6f);
        Tap("OnePlayer");
        Play(2);
        Assert.Equal("MAIN_MENU", CurrentViewKey);

        Tap("Collection");
        WaitForView("CARD_COLLECTION");
        Flow.TriggerAction("GO_TO_MAIN_MENU");
        WaitForView("MAIN_MENU");
        // No wait comes before this tap: on the second visit the intro must not play and block it.
        Tap("OnePlayer");
        WaitForView("PLAYER_SELECTION", seconds: 2);
    }

    [Theory]
    [InlineData(true, "COLLECTION_NEW_CARDS")]
    [InlineData(false, "TITLESCREEN_HINT")]
    public void AChildWhoWaitsIsToldOfNewCardsOrElseHowToBegin(bool hasNewCards, string line)
    {
        foreach (var name in GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Values)
        {
            // A 0 marks the card of a character as not yet turned over, which makes it new. With 1
            // for each name there is nothing to announce, and the hint is spoken.
            Preferences.SetInt(name + "_CARD_HAS_FLIPPED", hasNewCards ? 0 : 1);
        }

        OpenTitle(QualityTier.High);
        Play(17);
        Assert.Equal(line, CustomVOController.CurrentVoiceOver);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AReturningPlayerIsGreetedOnceUntilATapAnywhereOrForSomeSeconds(bool isTapped)
    {
        Preferences.SetInt("Voren_COG_PIECES_COLLECTED", 14);
        OpenTitle(QualityTier.High);
        WaitForView("RETURNING_USERS_POPUP", seconds: 1);
        Play(1);
        if (isTapped)
        {
            // The point is 5 pixels from two edges of the screen, to show that the tap need not
            // hit a button.
            Tap(new Vector2(5, Screen.Height - 5));
        }

        // A tap closes the greeting within half a second. Without one it has to close by itself
        // within 4.
        WaitForView("MAIN_MENU", seconds: isTapped ? 0.5f : 4);
        Tap("OnePlayer");
        WaitForView("PLAYER_SELECTION");
        QuitGame();

        OpenTitle(QualityTier.High);
        Play(1);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
        Assert.Empty(Errors);
    }

    [Fact]
    public void AGreetingThatIsCoveredStaysAndClosesNothingElse()
    {
        Preferences.SetInt("Voren_COG_PIECES_COLLECTED", 14);
        OpenTitle(QualityTier.High);
        WaitForView("RETURNING_USERS_POPUP", seconds: 1);
        new DialogBuilder { MessageText = "Hello" }.ShowDialog();
        WaitForView("DIALOG_PROMPT");
        // Six seconds are more than the greeting stays when it is left alone, so a timer that ran
        // on would close the dialog on top.
        Play(6);
        Assert.Equal("DIALOG_PROMPT", CurrentViewKey);

        Press(Key.Escape);
        WaitForView("RETURNING_USERS_POPUP", seconds: 1);
        WaitForView("MAIN_MENU", seconds: 4);
    }

    [Fact]
    public void ANewPlayerIsNotGreetedNeitherNowNorAfterTheFirstWin()
    {
        OpenTitle(QualityTier.High);
        Play(1);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
        // Two pieces, unlike the 14 of the other tests, are too few for a greeting at the next
        // start.
        Preferences.SetInt("Voren_COG_PIECES_COLLECTED", 2);
        QuitGame();

        OpenTitle(QualityTier.High);
        Play(1);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
    }

    private void OpenTitle(QualityTier tier)
    {
        StartGame(tier);
        WaitForView("MAIN_MENU");
        Play(IntroSeconds);
    }
}
