/*
 * Drives one train through its movement states on a real track and checks speed, sound, buttons
 * and timers. Each test makes a TestRace, sets a state through SetState or SetCurrentState,
 * presses buttons through Press, lets time pass with Frame or Frames, and reads the result back
 * from the train, the HUD or the audio manager. A frame without a given length lasts 0.1 seconds,
 * so the frame counts in the tests are tenths of a second. Rev plays the countdown, and the caller
 * must then set INITIAL_BOOST itself to give the green light.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.PlayerControls.ePlayerInput;

namespace Zipvale.Game.Tests.Trains;

public sealed class DrivingTests : GameTest
{
    /// <summary>The inputs are random, and some frames are very late.</summary>
    [Fact]
    public void Fifty_laps_at_random_keep_train_and_wagon_together_on_their_lane()
    {
        var race = new TestRace();
        var train = race.Train;
        var lane = train.RaceLane!;
        var wagon = Assert.Single(train.Wagons);
        // The distance at rest on the start line is the yardstick for every later frame. The range
        // check below guards it, because a wagon that was never placed would otherwise make the
        // loop's comparison meaningless.
        var coupling = Vector3.Distance(train.Transform.Position, wagon.Transform.Position);
        Assert.InRange(coupling, 20, 40);
        train.SetState(eTrainStateID.TAP);
        // Laps rises by one each time the lap event of the track is triggered, so the loop has no
        // frame limit: a train that stopped for good would hang here rather than fail.
        while (race.Laps < 50)
        {
            if (Dice.Value < 0.2f)
            {
                // TAP fills four of the five places, so a frame brings a tap with a chance of 0.2
                // × 0.8 = 0.16 and a trick with 0.04.
                race.Press(Dice.Pick<PlayerControls.ePlayerInput>([TAP, TAP, TAP, TAP, EVENT]));
            }

            // The second die is thrown only while the boost is ready. A ready boost is therefore
            // used after about ten frames on average, at any point of the track.
            if (race.Hud.PlayerControls.IsBoostReady && Dice.Value < 0.1f)
            {
                race.Press(BOOST);
            }

            // One frame in fifty lasts between 0.2 and 3 seconds, long enough to run far past an
            // event or the end of a track path in a single step.
            Frame(Dice.Value < 0.02f ? Dice.Range(0.2f, 3f) : Dice.Range(0.01f, 0.06f));

            Assert.True(
                float.IsFinite(train.CurrentVelocity) && train.CurrentVelocity >= 0,
                $"{train.CurrentVelocity}"
            );
            foreach (var vehicle in (VehicleBase[])[train.Vehicle!, wagon])
            {
                // Both vehicles are checked on their own, since the engine can already be on the
                // next path while the wagon is still on the one before.
                Assert.Contains(vehicle.CurrentTrackPath!, lane.AllTrackPaths);
                Assert.True(vehicle.IsTowardEnd, "turned round");
            }

            // A bend or the top of a jump brings the two a little nearer to each other.
            Assert.InRange(
                Vector3.Distance(train.Transform.Position, wagon.Transform.Position),
                coupling - 2.5f,
                coupling + 0.5f
            );
        }

        // Errors that the game only logs would not stop the loop, so they are looked for once at
        // the end.
        Assert.Empty(Logged);
    }

    [Fact]
    public void Revving_in_the_countdown_decides_the_first_boost()
    {
        // Twelve taps in the last 1.2 seconds of the countdown earn a first boost of speed 6. It
        // still holds after 60 × 0.02 = 1.2 seconds and has given way to TAP after 3.2 seconds.
        var race = new TestRace();
        Rev(race, taps: 12);
        Assert.Equal(6, race.Train.EngineRacingStats.InitialBoostResultVelocity);
        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Frames(60, 0.02f);
        Assert.Equal("INITIAL_BOOST", race.State);
        Assert.Equal(6, race.Train.CurrentVelocity, 0.01f);
        Frames(100, 0.02f);
        Assert.Equal("TAP", race.State);
    }

    /// <summary>
    /// With no taps the earned speed is 0, and INITIAL_BOOST hands over to TAP within the same
    /// SetState call: no frame runs before the check.
    /// </summary>
    [Fact]
    public void Who_never_revs_starts_from_rest()
    {
        var race = new TestRace();
        Rev(race, taps: 0);
        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Assert.Equal("TAP", race.State);
        Assert.Equal(0, race.Train.CurrentVelocity);
    }

    [Fact]
    public void Rings_on_the_go_button_wait_for_the_first_tap_even_if_the_boost_comes_first()
    {
        var race = new TestRace();
        var rings = race.Hud.PlayerControls.TapPulseHint!._pulseHintCircles;
        Rev(race, taps: 0);
        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Assert.True(IsPulsing(20));
        race.Train.SetState(eTrainStateID.BOOST);
        // The 1.1 seconds let a pulse that has already begun run out, so that the next check sees
        // only new ones. The same wait follows the tap below.
        Frames(11);
        Assert.False(IsPulsing(5));
        race.Train.SetState(eTrainStateID.TAP);
        Assert.True(IsPulsing(20));
        race.Press(TAP);
        Frames(11);
        Assert.False(IsPulsing(30));
        // Entering TAP a second time must not bring the rings back, because the first tap has been
        // made by now.
        race.Train.SetState(eTrainStateID.TAP);
        Assert.False(IsPulsing(30));

        // A ring can be hidden between two pulses, so one look is not enough. The result is true
        // if any ring was active in any of the frames, and all the frames are played in either
        // case.
        bool IsPulsing(int frames)
        {
            var isPulsing = false;
            for (var i = 0; i < frames; i++)
            {
                Frame();
                isPulsing |= rings.Exists(static ring => ring._pulseAnimationAnchor.SceneObject.IsActiveSelf);
            }

            return isPulsing;
        }
    }

    /// <summary>
    /// The times are bracketed from both sides: not ready after 4.9 seconds, ready after 5.1. The
    /// boost still runs at 1.5 seconds and is over at 2.1, and the next one is not ready 11.8
    /// seconds later but is after 12.1.
    /// </summary>
    [Fact]
    public void A_boost_is_ready_after_five_seconds_and_then_again_twelve_after_its_end()
    {
        var race = new TestRace();
        Rev(race, taps: 0);
        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Frames(49);
        Assert.False(race.Hud.PlayerControls.IsBoostReady);
        Frames(2);
        Assert.True(race.Hud.PlayerControls.IsBoostReady);
        race.Press(BOOST);
        Assert.Equal("BOOST", race.State);
        Frames(15);
        Assert.Equal(6, race.Train.CurrentVelocity, 0.001f);
        Frames(6);
        Assert.Equal("TAP", race.State);
        Frames(118);
        Assert.False(race.Hud.PlayerControls.IsBoostReady);
        Frames(3);
        Assert.True(race.Hud.PlayerControls.IsBoostReady);
    }

    /// <summary>
    /// Landing uses the same INITIAL_BOOST state as the start of the race. A trick leaves a speed
    /// of 6 to be spent there; without one the speed is 0 and the state passes straight on to TAP.
    /// </summary>
    [Theory]
    [InlineData(true, "INITIAL_BOOST", 6)]
    [InlineData(false, "TAP", 0)]
    public void A_trick_in_the_air_is_rewarded_at_the_landing(bool withTrick, string state, float boost)
    {
        var race = new TestRace();
        race.Train.SetState(eTrainStateID.AUTOPILOT);
        if (withTrick)
        {
            race.Press(EVENT);
            // The stunt is read from the body of the first wagon, which shows that the button
            // reached it before the landing is tried.
            var body = race.Train.Wagons[0].TrainVisual!.TrainAnimationController!.BodyAnimationController!;
            Assert.NotEqual(TrainBodyAnimationController.eStuntType.NONE, body.CurrentStuntType);
        }

        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Assert.Equal(state, race.State);
        Assert.Equal(boost, race.Train.EngineRacingStats.InitialBoostResultVelocity);
    }

    /// <summary>
    /// Replaces built-in states with classes of the test's own that carry the same ids. The game
    /// must recognise a state by its id and not by its class, or the end of the jump and IsRacing
    /// would miss them.
    /// </summary>
    [Fact]
    public void OwnStatesCountAsWhatTheirIdsSay()
    {
        var race = new TestRace();
        var machine = race.Train.TrainMovementContext;
        // The built-in state has to go first, otherwise two states would share the id and the
        // lookup could find the wrong one.
        machine.States.RemoveAll(static state => state.StateId == eTrainStateID.AUTOPILOT);
        machine.States.Add(race.Train.AddComponent<OwnAutopilot>());
        // The new state joined the list late, so the contexts are assigned again before it is
        // entered.
        machine.AssignContextToAllStates();
        race.Train.SetState(eTrainStateID.AUTOPILOT);
        var jump = Scenes.FindComponents<AutopilotStateTrackAttachedEventComponent>()[0];
        // The end of the jump is reported by hand with the train's own vehicle, which saves
        // driving there.
        jump.OnEndTrackAttachedEventTriggered(jump.TrackAttachedEvent!, race.Train.Vehicle!);
        Assert.Equal("TAP", race.State);

        var rules = GameSceneServices.Instance!.RaceController;
        rules.RaceContext.States.Add(rules.AddComponent<OwnRacing>());
        rules.SetRaceState(eRaceStateId.RACING);
        Assert.True(rules.IsRacing);
    }

    [Theory]
    [InlineData("INIT", TAP, "INIT")]
    [InlineData("RACE_START", BOOST, "RACE_START")]
    [InlineData("INITIAL_BOOST", BOOST, "BOOST")]
    [InlineData("TAP", BOOST, "BOOST")]
    [InlineData("TAP", EVENT, "TAP")]
    [InlineData("BOOST", BOOST, "BOOST")]
    [InlineData("AUTOPILOT", BOOST, "AUTOPILOT")]
    [InlineData("END", BOOST, "END")]
    [InlineData("END_AUTOPILOT", BOOST, "END_AUTOPILOT")]
    public void Buttons_do_only_what_the_state_allows(string before, PlayerControls.ePlayerInput input, string after)
    {
        var race = new TestRace();
        // A speed above zero keeps INITIAL_BOOST from passing on to TAP at once, so that row
        // really starts in the state it names.
        race.Train.EngineRacingStats.InitialBoostResultVelocity = 6;
        race.Train.TrainMovementContext.SetCurrentState(before);
        // No frame runs between the change of state and the check, so the press alone must bring
        // about the new state.
        race.Press(input);
        Assert.Equal(after, race.State);
    }

    /// <summary>
    /// Follows one slow-motion event through three cases: it starts for the single player, goes on
    /// when another vehicle leaves it, and ends when the train's own vehicle does. With two players
    /// the same trigger must leave the time scale at 1.
    /// </summary>
    [Fact]
    public void Slow_motion_is_only_for_a_child_alone_and_the_rival_cannot_end_it()
    {
        var race = new TestRace();
        var slow = race.Train.RaceLane!.GetTrackAttachedEventComponent<TimeScaleTrackAttachedEventComponent>()!;
        race.Train.CurrentVelocity = 5.25f;
        race.Train.TriggerTrackAttachedEvents([slow.TrackAttachedEvent!]);
        Assert.Equal(0.2f, Time.Scale, 0.001f);
        slow.OnEndTrackAttachedEventTriggered(
            slow.TrackAttachedEvent!,
            new SceneObject("Rival").AddComponent<VehicleBase>()
        );
        Assert.Equal(0.2f, Time.Scale, 0.001f);
        slow.OnEndTrackAttachedEventTriggered(slow.TrackAttachedEvent!, race.Train.Vehicle!);
        Assert.Equal(1, Time.Scale);

        Services.GameStatusService.GameMode = GameEnums.eGameModes.TWO_PLAYERS;
        race.Train.TriggerTrackAttachedEvents([slow.TrackAttachedEvent!]);
        Assert.Equal(1, Time.Scale);
    }

    /// <summary>A small child taps now and then: each time the train starts, and stops again.</summary>
    [Fact]
    public void A_train_that_stops_again_and_again_is_heard_every_time()
    {
        var race = new TestRace();
        race.Train.SetState(eTrainStateID.TAP);
        var sounds = race.Train.TrainMovementContext.TrainMovementSFXController.SceneObject;
        // Room for a fiftieth of a second, the length of one frame in Listen, with two values for
        // each sample step. At 48,000 steps per second that is 960 × 2 = 1,920 values.
        var heard = new float[Mixer.Frequency / 50 * 2];
        for (var tap = 0; tap < 40; tap++)
        {
            race.Press(TAP);
            // The loop must be heard 0.2 seconds after the tap, and the train must stand again
            // after 1.8 seconds more. Every round thus begins from rest, and a sound that fails to
            // start again shows up with the number of its tap.
            Listen(frames: 10);
            Assert.True(
                AudioManager3D.Instance.IsLooping3DSFXPlaying(GameConstants.TRAIN_NORMAL_SPEED_LOOPING_SFX, sounds),
                $"silent at tap {tap}"
            );
            Listen(frames: 90);
            Assert.Equal(0, race.Train.CurrentVelocity);
        }

        void Listen(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // Each game frame is followed by as much rendered sound, which keeps the mixer's
                // time in step with the game's.
                Frame(0.02f);
                Mixer.Render(heard);
            }
        }
    }

    /// <summary>A race that is restarted before its countdown places the trains twice.</summary>
    [Fact]
    public void The_idling_engine_falls_silent_at_the_green_light_however_often_the_train_was_placed()
    {
        var race = new TestRace();
        // TestRace has already placed the train and set INIT once, so this is the second time. An
        // idle loop started twice but stopped once would still be heard after the green light.
        race.Train.SetState(eTrainStateID.INIT);
        race.Train.SetState(eTrainStateID.RACE_START);
        Assert.True(IsIdling());
        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Assert.False(IsIdling());

        bool IsIdling() =>
            AudioManager3D.Instance.IsLooping3DSFXPlaying(
                GameConstants.TRAIN_IDLE_LOOPING_SFX.TagName,
                race.Train.TrainMovementContext.SceneObject
            );
    }

    [Fact]
    public void A_boost_that_waits_through_a_jump_without_a_trick_is_timed_as_one_wait()
    {
        var race = new TestRace();
        var stats = race.Train.EngineRacingStats;
        race.Train.SetState(eTrainStateID.TAP);
        // The boost is ready after 0.1 seconds, so about 1.1 of the 1.2 seconds that follow count
        // as waiting.
        race.Hud.PlayerControls.StartBoostTimer(0.1f);
        Frames(12);
        race.Train.SetState(eTrainStateID.AUTOPILOT);
        var waited = stats.BoostDelayTimeElapsed;
        Assert.InRange(waited, 0.9f, 1.21f);
        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        Assert.Equal("TAP", race.State);
        Frames(5);
        // The second stay in TAP adds its 0.5 seconds to the first, for example 1.1 + 0.5 = 1.6. A
        // timer that began anew at the landing would give only 0.5.
        race.Train.SetState(eTrainStateID.AUTOPILOT);
        Assert.Equal(waited + 0.5f, stats.BoostDelayTimeElapsed, 0.01f);
    }

    [Theory]
    [InlineData("TAP")]
    [InlineData("BOOST")]
    [InlineData("AUTOPILOT")]
    public void A_restart_leaves_nothing_of_the_race_before(string state)
    {
        var race = new TestRace();
        race.Train.EngineRacingStats.AutopilotStateMinVelocity = 4;
        // A boost is left waiting for over a second first, so there is a delay time that the
        // restart has to clear.
        race.Train.SetState(eTrainStateID.TAP);
        race.Hud.PlayerControls.StartBoostTimer(0.1f);
        Frames(12);
        race.Train.TrainMovementContext.SetCurrentState(state);
        Frames(5);
        race.Train.Reset();
        // These frames reveal anything that still drives the train: a speed or a state left over
        // would add distance before the check.
        Frames(5);
        Assert.Equal((0, 0), (race.Train.CurrentVelocity, race.Train.TotalDistance));
        // The delay time is checked only after INIT, the state in which a new race begins.
        race.Train.SetState(eTrainStateID.INIT);
        Assert.Equal(0, race.Train.EngineRacingStats.BoostDelayTimeElapsed);
    }

    /// <summary>The button does nothing in the air, so it must not look used.</summary>
    [Fact]
    public void A_boost_button_that_is_pressed_in_the_air_glows_on()
    {
        var race = new TestRace();
        var icon = race.Hud.PlayerControls.BoostSequenceManager._boostButtonIcon;
        race.Train.SetState(eTrainStateID.AUTOPILOT);
        race.Hud.PlayerControls.StartBoostTimer(0.1f);
        Frames(2);
        // The real key is used here instead of Press, so that the whole way from the keyboard to
        // the icon is covered.
        KeyDown(Key.Up);
        Frame();
        KeyUp(Key.Up);
        Frame();
        var pictures = new HashSet<int>();
        for (var i = 0; i < 13; i++)
        {
            Frame();
            pictures.Add(icon.SpriteId);
        }

        // A glowing icon runs through four pictures, and the set keeps each one once. An icon that
        // stood still would leave a single entry.
        Assert.Equal(4, pictures.Count);
    }

    /// <summary>
    /// Plays a countdown of 41 frames, or 4.1 seconds, with one tap in each of the last frames.
    /// With 12 taps the presses fall on i = 29 to 40; with 0 the condition is never met. The train
    /// is left in RACE_START.
    /// </summary>
    private static void Rev(TestRace race, int taps)
    {
        race.Train.SetState(eTrainStateID.RACE_START);
        for (var i = 0; i < 41; i++)
        {
            if (i >= 41 - taps)
            {
                race.Press(TAP);
            }

            Frame();
        }
    }

    /// <summary>
    /// Sets nothing but the id; all behaviour comes from the base class.
    /// </summary>
    private sealed class OwnAutopilot : BasicTrainState
    {
        public OwnAutopilot() => _trainStateID = eTrainStateID.AUTOPILOT;
    }

    private sealed class OwnRacing : RaceBaseState
    {
        public OwnRacing() => _raceStateId = eRaceStateId.RACING;
    }
}
