/*
 * Plays races with fingers and keys, and checks which inputs reach each player and where the
 * controls stand. Most tests start a race, let Listen collect a player's inputs in a list, send
 * touches or keys and compare the list, so Listen has to come before the input it should record.
 * The tests of the other hand work through the pause menu, and the last one drives a race for two
 * to its end.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.PlayerControls.ePlayerInput;

namespace Zipvale.Game.Tests.Races;

public sealed class ControlsTests : HudTest
{
    [Fact]
    public void TenFingersCountEachForItsOwnTrainBesideRestingPalms()
    {
        StartRacing("RaceForTwo");
        var (left, right) = (Listen(Hud.PlayerOneRaceUI), Listen(Hud.PlayerTwoRaceUI));
        Vector2[] buttons = [ScreenPointOf(Find("LeftControls/Go")!), ScreenPointOf(Find("RightControls/Go")!)];
        // Fingers 10 and 11 are the resting palms. The first lies on the left button itself and
        // never lifts, so the left train must still get 5 taps and not 6.
        FingerDown(buttons[0].X, buttons[0].Y, 10);
        FingerDown(Screen.Width / 3f, Screen.Height / 2f, 11);
        Play();

        // All ten fingers touch down together. Then each moves a little and lifts, one after the other.
        for (var finger = 0; finger < 10; finger++)
        {
            // Even fingers go to the left button and odd ones to the right, which makes five for
            // each train.
            FingerDown(buttons[finger % 2].X, buttons[finger % 2].Y, finger);
        }

        Play();
        for (var finger = 0; finger < 10; finger++)
        {
            // A shift of three pixels before lifting must not spoil the tap.
            FingerMove(buttons[finger % 2].X + 3, buttons[finger % 2].Y, finger);
            Play();
            FingerUp(buttons[finger % 2].X + 3, buttons[finger % 2].Y, finger);
            Play();
        }

        Assert.Equal(Enumerable.Repeat(TAP, 5), left);
        Assert.Equal(Enumerable.Repeat(TAP, 5), right);
        Assert.Null(Find("KeyCap"));
        Pause();
    }

    [Fact]
    public void TwoChildrenShareTheKeyboard()
    {
        StartRacing("RaceForTwo");
        MakeBoostReady(Hud.PlayerTwoRaceUI);
        var (left, right) = (Listen(Hud.PlayerOneRaceUI), Listen(Hud.PlayerTwoRaceUI));

        KeyDown(Key.A);
        Play(0.3f);
        Assert.Equal("Go_Press", Find("LeftControls/Go")!.GetComponent<TavroSprite>()!.CurrentSprite);
        // A stays down during all six presses, so it gives the left child one tap without blocking
        // the other. The right child gets two taps and the boost made ready above; the remaining
        // three presses must add nothing.
        Array.ForEach([Key.L, Key.L, Key.Space, Key.Up, Key.W, Key.I], Press);
        KeyUp(Key.A);
        Play();

        Assert.Equal([TAP], left);
        Assert.Equal([TAP, TAP, BOOST], right);
        Assert.NotNull(Find("LeftControls/KeyCap"));
    }

    [Fact]
    public void AChildAloneHasAllKeysAndOnlyTheButtonInSightAnswers()
    {
        StartRacing();
        var (child, controls) = (Listen(Hud.PlayerOneRaceUI), Hud.PlayerOneRaceUI.PlayerControls);

        // Resuming enables the jump button, even while it is off the screen.
        Press(Key.Escape);
        Play(0.4f);
        Tap("Play");
        WaitForRacing();
        // Alone, the child may use either side's key or Space for the same tap.
        Array.ForEach([Key.A, Key.L, Key.Space], Press);
        controls.AccelerationButtonPanel.Hide(playSFX: false, triggerCallback: true);
        controls.ToggleEventPanel(true);
        // Space was a tap a moment ago. With the acceleration panel hidden and the event panel
        // shown, the same key must give EVENT.
        Press(Key.Space);

        Assert.Equal([TAP, TAP, TAP, EVENT], child);
        // No key caps appear here although keys were used, unlike in the race for two.
        Assert.Null(Find("KeyCap"));
    }

    [Fact]
    public void AMeterThatChangesSidesDuringABoostKeepsItsColour()
    {
        StartRacing();
        var meter = Hud.PlayerOneRaceUI.BoostMeter!;
        meter.StartMeter(4);
        Pause();

        Tap("Lefty");

        var colour = meter._colorSprites[0].MeshRenderer!.SharedMaterial!;
        // The colour is clipped between two horizontal positions kept in the material. They must
        // move along with the meter, or its new X would lie outside them. Either may be the lower
        // one, hence Min and Max below.
        float[] sides =
        [
            colour.GetFloat(GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_TOP_HORIZONTAL),
            colour.GetFloat(GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_BOTTOM_HORIZONTAL),
        ];
        Assert.True(meter.Transform.Position.X < 0);
        Assert.InRange(meter.Transform.Position.X, sides.Min(), sides.Max());
    }

    [Fact]
    public void TheOtherHandMirrorsTheControlsOnceAndIsRemembered()
    {
        StartRacing();
        var go = Find("Go")!;
        var place = go.Transform.Position.X;
        Pause();

        Tap("Lefty");
        // A second switch would bring the controls back to where they began, so this tap has to go
        // unheeded.
        Tap("Lefty");
        Play(1.2f);
        Assert.Equal("Righty_Up", Hud.PauseMenuController!.PauseSwitchControlsButtonSP!.Sprite!.CurrentSprite);
        Tap("Play");
        WaitForRacing();
        AssertMirrored();

        // The place measured before the switch remains the reference, so the mirrored side must
        // come from what was saved.
        QuitGame();
        StartRacing();
        AssertMirrored();

        // Each call listens with a new list, so exactly one tap is expected after the resume and
        // again after the restart.
        void AssertMirrored()
        {
            var button = Hud.PlayerOneRaceUI.PlayerControls._tapButton;
            var inputs = Listen(Hud.PlayerOneRaceUI);
            Tap(button.SceneObject);
            Assert.Equal([TAP], inputs);
            Assert.Equal(-place, button.Transform.Position.X, 0.01f);
            // The button moves from X to -X, but by its position alone: a negative scale would
            // mirror its picture too.
            Assert.True(button.Transform.LocalToWorld.M11 > 0, "The arrows still point forwards.");
            Assert.True(Hud.PlayerOneRaceUI.BoostMeter!.Transform.Position.X < 0);
            Assert.True(Find("Pause")!.Transform.Position.X > 0);
            Assert.True(Find("Medal")!.Transform.Position.X > 0);
        }
    }

    [Fact]
    public void ARaceOfTwoShowsWhoLeadsChangesNoProgressAndEndsAtTheTrains()
    {
        StartRacing("RaceForTwo");
        var progress = Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.PELDOR)!;

        // Only L is pressed, so the right train pulls ahead and the sign for the first must stand
        // on its side, larger than the other.
        DriveUntil(static () => Race.TrainControllerRight!.TotalDistance > 1500, Key.L);
        Assert.Equal(RaceMeter.eCurrentRaceLeaders.RIGHT_TRAIN, Hud.RaceMeter.CurrentRaceLeader);
        Assert.True(Find("First_EN")!.Transform.Position.X > 0 && Find("Second_EN")!.Transform.Position.X < 0);
        Assert.True(Find("First_EN")!.Transform.WorldScale.X > Find("Second_EN")!.Transform.WorldScale.X);
        DriveUntil(static () => RaceState == "END", Key.L);
        WaitForView("TWO_PLAYER_SELECTION");

        Assert.Equal((0, 0), (progress.CogPiecesCollected, progress.CogWheelProgression));
        // With a train still awaiting its payoff, the race would have counted as one for progress.
        Assert.Equal(GameEnums.eTrainIDs.NONE, Services.GameStatusService.TrainAwaitingPayoff);
        Assert.Empty(Errors);
    }
}
