using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Maps tracks and trains to their voice-overs, and picks random lines for events.</summary>
public static class VOUtilities
{
    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_TYPE_TO_TRACK_NAME_VO =
        GameConstants.TRACK_IDS_TO_SCENE_NAME.Keys.ToDictionary(
            static track => track,
            static track => $"TRACK_NAME_{track}"
        );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_TYPE_TO_PRESENTATION_VO = new Dictionary<
        eTrackTypes,
        string
    >
    {
        [eTrackTypes.FUNNEL_TUNNEL] = "RACESTART_TRACK_PRESENTATION_FT",
        [eTrackTypes.DARING_DOCKS] = "RACESTART_TRACK_PRESENTATION_DD",
        [eTrackTypes.CHILLY_CASTLE] = "RACESTART_TRACK_PRESENTATION_FF_1",
        [eTrackTypes.ROARING_FALLS] = "RACESTART_TRACK_PRESENTATION_RF_1",
    };

    /// <summary>The voice-overs that say the names of the trains that can be chosen.</summary>
    public static readonly IReadOnlyDictionary<eTrainIDs, string> TRAIN_IDS_TO_VO_NAME = Enum.GetValues<eTrainIDs>()
        .Where(static train => train is not (eTrainIDs.NONE or eTrainIDs.QUILLO))
        .ToDictionary(static train => train, static train => $"CHAR_NAME_{train}");

    private static readonly string[] s_stunts =
    [
        "RACING_STUNT_A",
        "RACING_STUNT_B",
        "RACING_STUNT_C",
        "RACING_STUNT_D",
    ];

    private static readonly string[] s_wins =
    [
        "RACING_FINISH_WIN_2_A",
        "RACING_FINISH_WIN_2_B",
        "RACING_FINISH_WIN_2_C",
    ];

    public static string GetRandomVO(IReadOnlyList<string> names) => Dice.Pick(names);

    public static string GetRandomStuntVO() => GetRandomVO(s_stunts);

    public static string GetRandomRaceWinVO() => GetRandomVO(s_wins);
}
