using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>The choices made on the way to a race, shared between screens. They are not saved.</summary>
public sealed class GameStatusService : ZVLService
{
    public const string CONFIG_ENABLE_REVERSED_TRACK = "EnableReversedTracks";

    private eGameModes _gameMode;
    private bool _isReversed;

    public ZVLTrackCollectionData TrackCollection { get; } = new();
    public ZVLTrainCollectionData TrainCollection { get; } = new();

    /// <summary>Setting the mode, even to the same value, resets the trains and the track.</summary>
    public eGameModes GameMode
    {
        get => _gameMode;
        set
        {
            _gameMode = value;
            TrainData1 = null;
            TrainData2 = null;
            TrackData = null;
        }
    }

    public bool IsSinglePlayer => GameMode == eGameModes.SINGLE_PLAYER;

    public bool IsTwoPlayers => GameMode == eGameModes.TWO_PLAYERS;

    /// <summary>The child's train, or the first player's.</summary>
    public ZVLTrainDataItem? TrainData1 { get; set; }

    /// <summary>The rival, or the second player's train.</summary>
    public ZVLTrainDataItem? TrainData2 { get; set; }

    /// <summary>Name of the train at which the left carousel, or the only one, opens next time.</summary>
    public string LeftCharacter_ScrollerMemory { get; set; } = "";
    public string RightCharacter_ScrollerMemory { get; set; } = "";

    public ZVLTrackDataItem? TrackData { get; set; }

    public eTrackTypes TrackType => TrackData?.TrackTypeID ?? eTrackTypes.NONE;

    /// <summary>The level of the chosen mission, from 1 to 7.</summary>
    public int RivalLevel { get; set; }

    /// <summary>Whether the last race could not be loaded.</summary>
    public bool HasRaceFailed { get; set; }

    /// <summary>The train that has won and is about to get its reward.</summary>
    public eTrainIDs TrainAwaitingPayoff { get; set; }

    /// <summary>Cog pieces for a win.</summary>
    public int CurrentMissionReward { get; set; }

    public bool PlayMainMenuIntroAnimation { get; set; } = true;
    public bool NewCardVOPlayedInCurrentSession { get; set; }

    public int LapCount { get; set; } = 1;

    /// <summary>Whether the trains change sides for the coming race.</summary>
    public bool TrainsOnTracksSwitched { get; set; }

    /// <summary>Whether the coming race is run in reverse. Always false while reversed tracks are disabled.</summary>
    public bool IsReversed
    {
        get => _isReversed && UseReversedTracks;
        set => _isReversed = value;
    }

    public static bool UseReversedTracks =>
        ConfigurationManager.Instance.GetBoolValue(CONFIG_ENABLE_REVERSED_TRACK, true);

    /// <summary>The train that has lost, while the winner is waiting for its reward; otherwise NONE.</summary>
    public eTrainIDs DefeatedTrain
    {
        get
        {
            if (TrainAwaitingPayoff == eTrainIDs.NONE || TrainData1 is null || TrainData2 is null)
            {
                return eTrainIDs.NONE;
            }

            return TrainAwaitingPayoff == TrainData1.TrainID ? TrainData2.TrainID : TrainData1.TrainID;
        }
    }

    public override void Init()
    {
        base.Init();
        TrackCollection.InitData();
        TrainCollection.InitData();
        GameMode = eGameModes.NONE;
    }

    public override void CleanUp()
    {
        base.CleanUp();
        TrainCollection.CleanUp();
    }
}
