/*
 * Runs a race between two trains from the start line to the saved result. InitRace fixes the sides
 * and enters INIT; after that, crossings of the finish line arrive in OnLapCompleted, which counts
 * laps and hands a finished train to Finish. Finish either notes a computer as the winner and lets
 * the race go on, or calls OnRaceWon, which sets the loser, saves progress and enters END.
 * RaceEndState then plays the finish and calls OnRaceOver. Winner and Loser carry the phase:
 * Winner alone means that the child is still driving, both together mean that the race is decided.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.TelemetryCustomUserPropertiesHandler;

namespace Zipvale.Game;

/// <summary>The rules of a race between two trains: who drives where, laps, who wins, and what a win changes.</summary>
public class RaceController : ZVLGameService
{
    public const string AMBIENT_ENDING_SFX_TAG = "AmbientEndingSFX";

    /// <summary>
    /// The voice key is built from the number of laps left, so a higher limit needs further lines
    /// such as RACING_LAP_6.
    /// </summary>
    private const int MostLapsAnnounced = 5;
    private const float LapVoiceCooldown = 2;

    /// <summary>
    /// Played after the computer has won. A track without an entry stays without this loop.
    /// </summary>
    private static readonly Dictionary<eTrackTypes, string> TRACK_TYPE_TO_ENDING_LOOPING_SFX = new()
    {
        [eTrackTypes.FUNNEL_TUNNEL] = "ZVL2_AMB_FTunnels_LOOP",
        [eTrackTypes.DARING_DOCKS] = "ZVL2_AMB_RDocks_LOOP",
        [eTrackTypes.CHILLY_CASTLE] = "ZVL2_AMB_Castle_LOOP",
        [eTrackTypes.ROARING_FALLS] = "ZVL2_AMB_RDocks_LOOP",
    };

    internal RaceContext _raceContext = null!;
    internal RubberbandController? _rubberbandController;
    internal TrainController? _trainControllerLeft;
    internal TrainController? _trainControllerRight;

    /// <summary>
    /// A vehicle without an entry has completed no laps. Reset must empty this, or old counts would
    /// end the next race too early.
    /// </summary>
    private readonly Dictionary<VehicleBase, int> _lapCompleted = new(2);
    /// <summary>
    /// Survives Reset, which is how a restart keeps the sides.
    /// </summary>
    private bool _isRaceInit;

    /// <summary>
    /// Raised after a won mission, to open the reward. The camera is null if its template is missing.
    /// </summary>
    public event Action<PayoffTrainCamera?>? OnMissionSuccess;

    public RaceContext RaceContext => _raceContext;
    public RubberbandController? RubberbandController => _rubberbandController.OrNull();
    public TrainController? TrainControllerLeft => _trainControllerLeft.OrNull();
    public TrainController? TrainControllerRight => _trainControllerRight.OrNull();

    /// <summary>
    /// A computer that finishes first is the winner at once, but the race goes on until the child finishes.
    /// </summary>
    public TrainController? Winner { get; internal set; }

    /// <summary>Null until the race is decided.</summary>
    public TrainController? Loser { get; private set; }

    /// <summary>Whether the race was restarted on the same track.</summary>
    public bool IsRaceRestarted { get; set; }

    public bool IsRacing => _raceContext.CurrentRaceState?.StateId == eRaceStateId.RACING;

    /// <summary>
    /// Read twice: RaceEndState picks the closing camera by it, and OnRaceOver decides whether to
    /// open the reward. A winner without character data passes the last test, because null differs
    /// from FOIL.
    /// </summary>
    public bool WillTriggerCardPayoff =>
        Winner != null
        && Winner.IsHuman
        && Status.IsSinglePlayer
        && Status.CurrentMissionReward > 0
        && ProgressOf(Winner)?.GetCurrentCharacterEvolution() != CharacterCard.eCharacterEvolution.FOIL;

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    private static GameSceneServices Services => GameSceneServices.Instance!;

    private static RaceGate? Gate => RaceUtilities.Instance.OrNull()?.RaceGate.OrNull();

    public override void Init()
    {
        base.Init();
        // Enters the state NONE. The rubberband's timers get their callbacks in the next line, so
        // this must run before it is activated.
        _raceContext.Init();
        RubberbandController?.Init();
    }

    /// <summary>Puts the trains on the start line. A restart keeps their sides.</summary>
    public void InitRace(TrainController trainControllerOne, TrainController trainControllerTwo)
    {
        RaceUtilities.Instance!.Initialize();
        // The arguments matter only on the first call. Later calls initialise the trains that are
        // already held.
        if (!_isRaceInit)
        {
            AssignTrains(trainControllerOne, trainControllerTwo);
        }

        InitTrains();
        // The trains must be assigned by now, because race states reach them through this
        // controller and expect them not to be null.
        SetRaceState(eRaceStateId.INIT);
        // With three laps both signs start at 2, the laps that follow the first one.
        Gate?.SetLapVisuals(RaceLane.eTrackSide.LEFT, Status.LapCount);
        Gate?.SetLapVisuals(RaceLane.eTrackSide.RIGHT, Status.LapCount);
        _isRaceInit = true;
    }

    /// <summary>
    /// The race UI follows the player, the side follows TrainsOnTracksSwitched: train one gets the
    /// UI of player one even when it drives on the right.
    /// </summary>
    public void AssignTrains(TrainController trainControllerOne, TrainController trainControllerTwo)
    {
        if (Status.IsSinglePlayer)
        {
            trainControllerTwo.IsHuman = false;
        }

        var ui = Services.GameUIService;
        ui.SetupRaceUI();
        trainControllerOne.PlayerRaceUI = ui.PlayerOneRaceUI;
        trainControllerTwo.PlayerRaceUI = ui.PlayerTwoRaceUI;
        (_trainControllerLeft, _trainControllerRight) = Status.TrainsOnTracksSwitched
            ? (trainControllerTwo, trainControllerOne)
            : (trainControllerOne, trainControllerTwo);
    }

    public void SetRaceState(eRaceStateId raceStateId) => _raceContext.SetCurrentState(raceStateId);

    /// <summary>Returns the train to which a vehicle belongs, or null.</summary>
    public TrainController? GetTrainController(VehicleBase? vehicleBase) =>
        vehicleBase == null ? null
        : TrainControllerLeft?.Vehicle == vehicleBase ? TrainControllerLeft
        : TrainControllerRight?.Vehicle == vehicleBase ? TrainControllerRight
        : null;

    /// <summary>Called when a train has crossed the finish line.</summary>
    public void OnLapCompleted(VehicleBase vehicleBase)
    {
        // The race is decided, so laps no longer count. What remains is to end the autopilot on
        // which the loser rolled up to the line.
        if (Loser != null)
        {
            Loser.SetState(eTrainStateID.END);
            return;
        }

        if (GetTrainController(vehicleBase).OrNull() is not { } train)
        {
            return;
        }

        // The first crossing gives 0 + 1 = 1, so the value is the number of laps completed,
        // including this one.
        var laps = _lapCompleted[vehicleBase] = _lapCompleted.GetValueOrDefault(vehicleBase) + 1;
        if (laps >= Status.LapCount)
        {
            Finish(train);
        }
        else if (train.IsHuman)
        {
            // A computer's laps are counted in silence. For a child in a race of three laps, the
            // first crossing announces 2 laps left and the second announces the last lap and swaps
            // the sign for the flag.
            PlayLapVOAndSFX(laps);
            var side = train == TrainControllerLeft ? RaceLane.eTrackSide.LEFT : RaceLane.eTrackSide.RIGHT;
            Gate?.SetLapVisuals(side, Status.LapCount - laps);
        }
    }

    public static void PlayLapVOAndSFX(int lapsFinished)
    {
        var lapsLeft = Status.LapCount - lapsFinished;
        // With seven laps, the first crossing leaves 6 and stays silent; the next one leaves 5 and
        // is announced. Zero is excluded too, since a finished race has its own lines.
        if (lapsLeft is >= 1 and <= MostLapsAnnounced)
        {
            CustomVOController.PlayVoiceOver($"RACING_LAP_{lapsLeft}", timerDelay: LapVoiceCooldown);
            AudioManager.Instance.PlaySFX(lapsLeft == 1 ? "ZVL2_IG_LastLap" : "ZVL2_IG_Lap");
        }
    }

    /// <summary>
    /// Decides the race, and saves the reward at once, because the child may leave the celebration. A reward that fills
    /// the wheel is saved later.
    /// </summary>
    public void OnRaceWon(TrainController trainController)
    {
        // Winner and Loser must be set before the calls below: saving, telemetry and the END state
        // read them.
        Winner = trainController;
        Loser = trainController == TrainControllerLeft ? TrainControllerRight : TrainControllerLeft;
        // The same condition under which OnRaceOver shows the advertisement, so none is loaded for
        // a child's win against the computer.
        if (!Winner.IsHuman || Status.IsTwoPlayers)
        {
            AdvertisementHelper.PreloadAdvertisement(GameConstants.AD_LOCATION_END_RACE_MENU, false);
        }

        TrySaveProgression();
        if (!Winner.IsHuman)
        {
            var run = GenericFunctions.GetGenericTelemetryData();
            Telemetry.Race_Completed_Lost(run.TrainPlayer1, run.RivalTrain);
        }
        else if (Status.IsTwoPlayers)
        {
            Telemetry.Race_Completed_Won(nameof(eGameModes.TWO_PLAYERS), $"{Winner.TrainId},{Loser!.TrainId}");
        }
        else
        {
            Telemetry.Race_Completed_Won(nameof(eGameModes.SINGLE_PLAYER), Winner.TrainId.ToString());
        }

        // Comes last because RaceEndState reads the winner as soon as it begins.
        SetRaceState(eRaceStateId.END);
    }

    /// <summary>
    /// Saves the pieces of a won race. A win that fills the wheel is saved later, when the child has placed the cog.
    /// </summary>
    public void TrySaveProgression()
    {
        // Cleared first, so that each early return leaves it false and no earlier race shows
        // through.
        CogPayoff.WasCogProgressionSavedOnRaceWon = false;
        if (!Status.IsSinglePlayer || Winner == null || !Winner.IsHuman || ProgressOf(Winner) is not { } progress)
        {
            return;
        }

        var reward = Status.CurrentMissionReward;
        // The comparison is strict: a reward that exactly reaches the maximum already fills the
        // wheel and is left for later. A reward of zero changes no count here.
        if (reward + progress.CogWheelProgression < GearProgression.MAX_COG_PIECES)
        {
            CogPayoff.WasCogProgressionSavedOnRaceWon = reward > 0;
            progress.CogPiecesCollected += reward;
            progress.CogWheelProgression += reward;
            progress.SaveAll();
        }
        else if (reward > 0)
        {
            // Returns before the track is recorded as well, so a win that fills the wheel writes
            // nothing here. With a full wheel and no reward, the track is still recorded.
            return;
        }

        SaveManager.Instance.Save(
            MissionMap.GetFormattedSaveKey(Winner.TrainId, MissionMap.RecentlyDefeatedTrackKey),
            (int)Status.TrackType
        );
    }

    /// <summary>Called after the celebration: saves the result, then opens the reward or shows the buttons.</summary>
    public void OnRaceOver(PayoffTrainCamera? winnerCamera)
    {
        // Needs a winner, so OnRaceWon must have run.
        var hasChildWon = Winner!.IsHuman;
        IncrementProperty(eCustomUserProperties.TOTAL_PLAYED_RACES, 1);
        if (hasChildWon)
        {
            SaveManager.Instance.Save(GameConstants.SavingManagerRelated.FREE_LOOP_COMPLETED_KEY, true);
        }
        else if (TRACK_TYPE_TO_ENDING_LOOPING_SFX.TryGetValue(Status.TrackType, out var ambience))
        {
            AudioManager.Instance.PlayLoopingSFX(AMBIENT_ENDING_SFX_TAG, ambience, 1);
        }

        if (Status.IsSinglePlayer)
        {
            // Booked before the reward opens, because that branch returns early.
            BookMission(hasChildWon);
        }

        // Without a listener nothing could open the reward, so the buttons are shown instead.
        if (WillTriggerCardPayoff && OnMissionSuccess is not null)
        {
            // Set before the event, so that listeners can already read which train the reward is
            // for.
            Status.TrainAwaitingPayoff = Winner.TrainId;
            OnMissionSuccess(winnerCamera);
            return;
        }

        if (!hasChildWon || Status.IsTwoPlayers)
        {
            AdvertisementHelper.ShowAdvertisement(GameConstants.AD_LOCATION_END_RACE_MENU, 0, "", false);
        }

        var ui = Services.GameUIService;
        ui.SetPauseButtonPanel(false);
        ui.SetEndRaceUIStatus(true);
    }

    public override void OnPause()
    {
        TrainControllerLeft?.Pause();
        TrainControllerRight?.Pause();
        _raceContext.Pause();
        RubberbandController?.Pause();
    }

    public override void OnResume()
    {
        TrainControllerLeft?.Resume();
        TrainControllerRight?.Resume();
        _raceContext.Resume();
        RubberbandController?.Resume();
    }

    /// <summary>
    /// Prepares another race with the same trains: laps and result go, the train controllers stay.
    /// Were Loser kept, OnLapCompleted would treat the next race as already decided.
    /// </summary>
    public override void Reset()
    {
        Gate?.Reset();
        RaceUtilities.Instance.OrNull()?.Reset();
        _lapCompleted.Clear();
        (Winner, Loser) = (null, null);
        TrainControllerLeft?.Reset();
        TrainControllerRight?.Reset();
        RubberbandController?.Reset();
        AudioManager.Instance.StopLoopingSFX(AMBIENT_ENDING_SFX_TAG, fadeOut: false);
    }

    /// <summary>
    /// Lets go of the trains, unlike Reset. They are cleaned up first, while the properties still
    /// return them.
    /// </summary>
    public override void CleanUp()
    {
        TrainControllerLeft?.CleanUp();
        TrainControllerRight?.CleanUp();
        (_trainControllerLeft, _trainControllerRight, Winner, Loser) = (null, null, null, null);
        // Drops all listeners at once; they must subscribe again for a later race.
        OnMissionSuccess = null;
        RubberbandController?.CleanUp();
        SetRaceState(eRaceStateId.NONE);
        AudioManager.Instance.StopLoopingSFX(AMBIENT_ENDING_SFX_TAG, fadeOut: false);
    }

    private static CharacterData? ProgressOf(TrainController train) =>
        ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(train.TrainId);

    /// <summary>
    /// Expects AssignTrains to have filled both sides.
    /// </summary>
    private void InitTrains()
    {
        _trainControllerLeft!.Init();
        _trainControllerRight!.Init();
    }

    private void Finish(TrainController train)
    {
        // A computer that finishes first takes this branch, and Loser stays null. When the child
        // finishes later, the other branch keeps the computer as the winner. A child who finishes
        // first wins at once.
        if (Winner == null && !train.IsHuman)
        {
            Winner = train;
            train.SetState(eTrainStateID.END);
        }
        else
        {
            OnRaceWon(Winner.OrNull() ?? train);
            Winner!.SetState(eTrainStateID.END);
            // The loser may still be out on the track, so it drives on by itself until
            // OnLapCompleted ends it at the line.
            Loser!.SetState(eTrainStateID.END_AUTOPILOT);
        }

        Gate?.PlayFinishLineParticles();
    }

    private void BookMission(bool hasChildWon)
    {
        IncrementProperty(eCustomUserProperties.TOTAL_SINGLE_RACES_PLAYED, 1);
        if (hasChildWon)
        {
            IncrementProperty(eCustomUserProperties.TOTAL_SINGLE_RACES_WON, 1);
        }

        Services.PlayerEvaluationService.OnEvaluationOver();
        // The id is the child's train in both cases: the winner after a win, the loser after a
        // defeat.
        ApplicationServices.Instance.AIDifficultyService.UpdateCampaignWinLossStreak(
            (hasChildWon ? Winner : Loser)!.TrainId,
            hasChildWon,
            Status.RivalLevel
        );
        // Written after a win too, which clears the mark of an earlier defeat.
        SaveManager.Instance.Save(GameConstants.SavingManagerRelated.LAST_SOLO_MISSION_FAILED_KEY, !hasChildWon);
        if (GameConstants.REVERSABLE_TRACKS.Contains(Status.TrackType))
        {
            // The key begins with the track type, so each reversible track remembers its own
            // direction.
            SaveManager.Instance.Save(
                Status.TrackType + GameConstants.TRACK_DIRECTION_ON_LAST_PLAY_SAVE_KEY,
                Status.IsReversed
            );
        }
    }
}
