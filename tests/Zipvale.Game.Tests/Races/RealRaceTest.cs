using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Races;

/// <summary>A test in the real race scene, entered through the versus screen.</summary>
public abstract class RealRaceTest : PlayTest
{
    protected static RaceController Race => GameSceneServices.Instance!.RaceController;

    protected static GameStatusService Run => Services.GameStatusService;

    protected static string? Phase =>
        GameSceneServices.Instance.OrNull()?.RaceController.RaceContext.CurrentRaceState?.StateId;

    /// <summary>The first player's train.</summary>
    protected static TrainController Child =>
        Run.TrainsOnTracksSwitched ? Race.TrainControllerRight! : Race.TrainControllerLeft!;

    protected static TrainController Rival => Child.GetOpponentTrainController()!;

    protected static CharacterData Progress =>
        Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.VOREN)!;

    protected static string? StateOf(TrainController train) => train.TrainMovementContext.CurrentTrainState?.StateId;

    /// <summary>Plays until the versus screen shows. The race is not loading yet, so the run can be changed.</summary>
    protected void OpenVersusScreen(string showcase = "Race", QualityTier tier = QualityTier.High)
    {
        StartShowcase(showcase, tier);
        WaitUntil(() => Find("VS") != null);
    }

    /// <summary>Plays until two children race, on the track and with the trains of a single-player showcase.</summary>
    protected void StartRaceForTwo(string showcase, QualityTier tier)
    {
        OpenVersusScreen(showcase, tier);
        var choices = (Run.TrainData1, Run.TrainData2, Run.TrackData);
        Run.GameMode = GameEnums.eGameModes.TWO_PLAYERS;
        (Run.TrainData1, Run.TrainData2, Run.TrackData) = choices;
        WaitForPhase(eRaceStateId.RACING);
    }

    protected void WaitForPhase(eRaceStateId phase, float seconds = 60) =>
        WaitUntil(() => Phase == phase, seconds, phase);

    /// <summary>Taps evenly, and presses the boost every few seconds, until the condition holds.</summary>
    protected void DriveUntil(Func<bool> holds, float tapsPerSecond, float boostEvery = 4)
    {
        var (start, taps, boosts) = (Time.UnscaledNow, 0, 1);
        while (!holds())
        {
            var elapsed = Time.UnscaledNow - start;
            Assert.True(
                elapsed < 600,
                $"The race does not end; it is at {Phase}.\n{string.Join('\n', Errors.Take(5))}"
            );
            if (elapsed * tapsPerSecond >= taps)
            {
                taps++;
                Press(Key.Space);
            }
            else if (elapsed >= boosts * boostEvery)
            {
                boosts++;
                Press(Key.Up);
            }
            else
            {
                Play();
            }
        }
    }

    /// <summary>Completes a lap of the train at once, without driving.</summary>
    protected static void CrossLine(TrainController train) => Race.OnLapCompleted(train.Vehicle!);

    protected static bool Saved(string key) => SaveManager.Instance.Load(key, false);
}
