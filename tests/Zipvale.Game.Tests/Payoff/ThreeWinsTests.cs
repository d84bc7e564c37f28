/*
 * Plays three won races in a row and checks how the saved pieces, wheel and boost grow. Win drives
 * a race with a fixed dice seed to the card evolution view, and QuitGame after the first two wins
 * makes the next start rely on what was saved.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests;

public sealed class ThreeWinsTests : PlayTest
{
    [Fact]
    public void ThreeWonRacesMakeACog()
    {
        Win(QualityTier.High);
        Assert.Equal((2, 2, 0), Progress);
        WaitForView(MISSION_SELECTION_VIEW_KEY);
        Assert.Null(Ambience.Current);
        QuitGame();

        Win(QualityTier.Low);
        WaitForView(MISSION_SELECTION_VIEW_KEY);
        Assert.Equal((4, 4, 0), Progress);
        Assert.Null(Scenes.FindComponent<PayoffTrainCamera>());
        QuitGame();

        Win(QualityTier.Mid);
        Play(14);
        Tap("RowBoost");
        // Choosing the boost saves nothing yet; Confirm then stores 6 pieces, the wheel back at 0
        // and one boost.
        Assert.Equal((4, 4, 0), Progress);
        Tap("Confirm");
        Assert.Equal((6, 0, 1), Progress);
        WaitForView(MISSION_SELECTION_VIEW_KEY);
        Assert.Equal(false, Flow.CurrentView!.GetParameter(CardEvolutionSceneView.SHOULD_EVOLVE_CARD));
        Assert.Empty(Errors);
    }

    private static (int Pieces, int Wheel, int Boost) Progress =>
        (Saved("COG_PIECES_COLLECTED"), Saved("COG_PROGRESSION"), Saved("CURRENT_BOOST_STAT"));

    private static int Saved(string key) => SaveManager.Instance.Load("Voren_" + key, 0);

    private void Win(QualityTier tier)
    {
        Dice.Seed(1);
        StartShowcase("Race", tier);
        // A round is ten frames, a sixth of a second, so 900 rounds give up after 150 seconds and
        // WaitForView fails.
        for (var taps = 0; taps < 900 && CurrentViewKey != CARD_EVOLUTION_VIEW_KEY; taps++)
        {
            Press(Key.Space);
            Press(Key.Up);
            Play(0.1f);
        }

        WaitForView(CARD_EVOLUTION_VIEW_KEY, seconds: 1);
    }
}
