/*
 * Plays at random with four screens and checks that they recover. Each visit opens the screen by
 * Enter, calls Fidget once per step for a random time, and then lifts the fingers with LetGo.
 * After a pause, each carousel checked must rest with its middle card centred and lit, and Escape
 * must lead out of the screen. The fingers' positions are kept between the steps, so that a touch
 * can last over many of them.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Selection;

/// <summary>Uses the screens with carousels at random, with three fingers and the Escape key.</summary>
public sealed class WildMenuTests : MenuTest
{
    private const int Visits = 6;

    /// <summary>
    /// The fixed seed gives the same moves in each run, so a failure can be repeated.
    /// </summary>
    private readonly Random _random = new(5);
    /// <summary>
    /// Null means that the finger is up. Otherwise this is where it last touched.
    /// </summary>
    private readonly Vector2?[] _fingers = new Vector2?[3];

    [Theory]
    [InlineData("PLAYER_SELECTION")]
    [InlineData("TWO_PLAYER_SELECTION")]
    [InlineData("TRACK_SELECTION")]
    [InlineData("CARD_COLLECTION")]
    public void CardsComeToRestAndTheScreenCanBeLeft(string view)
    {
        StartGame();
        WaitForView("MAIN_MENU");
        var voren = Services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;
        (voren.CurrentBoostStat, voren.CogPiecesCollected) = (3, 18);
        // The boost of 3 is saved up front. After each visit the three stats must still add up to
        // 3, whatever was tapped.
        voren.SaveAll();

        for (var visit = 0; visit < Visits; visit++)
        {
            Enter(view);
            // Up to 899 steps, possibly none. The loop stops early when a random touch or Escape
            // has led to another view.
            for (var left = _random.Next(900); left > 0 && CurrentViewKey == view; left--)
            {
                Fidget();
                Play();
            }

            // Must come before the pause, as a finger left down could hold the cards or keep an
            // arrow going.
            LetGo();
            Play(6);
            foreach (
                var carousel in Scenes.FindComponents<ZVLBaseScrollController>().Where(static one => one._isGenieEffect)
            )
            {
                var middle = carousel.GetRow(carousel.CurrentScrollItemIndex).Cards.Position;
                Assert.Equal(carousel.Transform.Position.X, middle.X, 0.1);
                Assert.Equal(carousel.Transform.Position.Y, middle.Y, 0.1);
                Assert.Equal([carousel.CurrentScrollItemIndex], FindLitRows(carousel));
            }

            // Allows three presses with a second between them, since an early one may close
            // something on top of the screen. If the view was already left, none is needed.
            for (var presses = 0; CurrentViewKey == view; presses++)
            {
                Assert.True(presses < 3, "Escape does not leave the screen.");
                Press(Key.Escape);
                Play(1);
            }

            WaitUntil(static () => !Flow.IsBusy);
            Assert.Equal(3, voren.CurrentStartingSpeedStat + voren.CurrentAccelerationStat + voren.CurrentBoostStat);
        }

        Assert.Empty(Errors);
    }

    private void Enter(string view)
    {
        // The mode is set first, because setting it clears the chosen trains.
        Status.GameMode = view == "CARD_COLLECTION" ? eGameModes.CARD_COLLECTION : eGameModes.TWO_PLAYERS;
        (Status.TrainData1, Status.TrainData2) = (Status.TrainCollection.Trains[0], Status.TrainCollection.Trains[1]);
        Flow.TriggerAction(GameConstants.GO_TO_PREFIX + view);
        WaitForView(view);
    }

    private void Fidget()
    {
        var finger = _random.Next(_fingers.Length);
        // One draw decides for the chosen finger. Zero, one in a thousand, presses Escape. A
        // lifted finger goes down for 1 to 149. A held one lifts for 1 to 299 and moves for 300 to
        // 599. Any other number does nothing in this step.
        switch (_fingers[finger], _random.Next(1000))
        {
            case (_, 0):
                Press(Key.Escape);
                break;
            case (null, < 150):
                // Leaves out the button on the right that leads on, because it would load a map or a race.
                var at = new Vector2(_random.Next(Screen.Width - 250), _random.Next(Screen.Height));
                FingerDown(at.X, at.Y, finger);
                _fingers[finger] = at;
                break;
            case ({ } held, < 300):
                FingerUp(held.X, held.Y, finger);
                _fingers[finger] = null;
                break;
            case ({ } held, < 600):
                held += new Vector2(_random.Next(-90, 90), _random.Next(-90, 90));
                FingerMove(held.X, held.Y, finger);
                // The pattern gave a copy of the position, so the moved one has to be stored for
                // the next step.
                _fingers[finger] = held;
                break;
        }
    }

    private void LetGo()
    {
        for (var finger = 0; finger < _fingers.Length; finger++)
        {
            if (_fingers[finger] is { } held)
            {
                FingerUp(held.X, held.Y, finger);
            }

            _fingers[finger] = null;
        }
    }
}
