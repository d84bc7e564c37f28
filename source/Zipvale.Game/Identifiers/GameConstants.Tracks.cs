using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.CustomAudioManager;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

public static partial class GameConstants
{
    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_SCENE_NAME = ForTracks(
        "FunnelTunnel",
        "DaringDocks",
        "ChillyCastle",
        "RoaringFalls"
    );

    /// <summary>A flag each: the child has seen the flight over the track.</summary>
    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_PREVIEW_SEEN_SAVE_KEY = ForTracks(
        "FunnelTunnelPreviewSeen",
        "DaringDocksPreviewSeen",
        "ChillyCastlePreviewSeen",
        "RoaringFallsPreviewSeen"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_LOCALIZATION_KEY = ForTracks(
        "TXT_TRACK_FUNNEL_TUNNEL",
        "TXT_TRACK_DARING_DOCKS",
        "TXT_TRACK_CHILLY_CASTLE",
        "TXT_TRACK_ROARING_FALLS"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_STILL_IMAGE_RESOURCE_PATH = ForTracks(
        "Materials/TrackPreview_FunnelTunnel",
        "Materials/TrackPreview_DaringDocks",
        "Materials/TrackPreview_ChillyCastle",
        "Materials/TrackPreview_RoaringFalls"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_TRACK_SELECTION_VIDEO_RESOURCE_GUID =
        ForTracks(
            "bbd648c36d1ee4146ab8a9af37215574",
            "ccd14e1db971049b288341be4d97f1f8",
            "5bff44c11c27b4a49b1bdf0a0cac3dd9",
            "d174e426482ee44c68ba4a2d3d75ff10"
        );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> INTRO_SFX_FOR_TRACK = ForTracks(
        "ZVL2_IG_FT_FlyBy",
        "ZVL2_IG_DD_FlyBy",
        "ZVL2_IG_FF_FlyBy",
        "ZVL2_IG_RF_FlyBy"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> INTRO_MUSIC_FOR_TRACK = ForTracks(
        "ZVL2_Music_FlyBY",
        "ZVL2_Music_FlyBY",
        "ZVL2_Music_FlyBY",
        "ZVL2_Music_FlyBY"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_MUSIC = ForTracks(
        "ZVL2_Music_RaceFunnel",
        "ZVL2_Music_RaceDocks",
        "ZVL2_Music_RaceCastle",
        "ZVL2_Music_RaceFalls"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, LoopingSFXHelper> AMBIENT_LOOPING_SFX_FOR_TRACK = ForTracks(
        Ambience("ZVL2_AMB_FTunnels", "FunnelTunnelAmbientLoopingSFX"),
        Ambience("ZVL2_AMB_RDocks", "DaringDocksAmbientLoopingSFX"),
        Ambience("ZVL2_AMB_Castle", "ChillyCastleAmbientLoopingSFX"),
        Ambience("ZVL2_AMB_FTunnels", "RoaringFallsAmbientLoopingSFX")
    );

    /// <summary>Laps of a race, by the card of the first player's train.</summary>
    public static readonly IReadOnlyDictionary<
        eTrackTypes,
        IReadOnlyDictionary<eCharacterEvolution, int>
    > TRACK_IDS_TO_LAP_DICTIONARY = new Dictionary<eTrackTypes, IReadOnlyDictionary<eCharacterEvolution, int>>
    {
        [eTrackTypes.NONE] = Laps(1, 1, 1, 1),
        [eTrackTypes.FUNNEL_TUNNEL] = Laps(1, 2, 3, 3),
        [eTrackTypes.DARING_DOCKS] = Laps(1, 1, 2, 3),
        [eTrackTypes.CHILLY_CASTLE] = Laps(1, 1, 2, 2),
        [eTrackTypes.ROARING_FALLS] = Laps(1, 1, 2, 2),
    };

    /// <summary>The tracks that can be raced the other way round.</summary>
    public static readonly IReadOnlyList<eTrackTypes> REVERSABLE_TRACKS =
    [
        eTrackTypes.CHILLY_CASTLE,
        eTrackTypes.ROARING_FALLS,
    ];

    private static Dictionary<eTrackTypes, T> ForTracks<T>(T funnel, T docks, T castle, T falls) =>
        new()
        {
            [eTrackTypes.FUNNEL_TUNNEL] = funnel,
            [eTrackTypes.DARING_DOCKS] = docks,
            [eTrackTypes.CHILLY_CASTLE] = castle,
            [eTrackTypes.ROARING_FALLS] = falls,
        };

    private static LoopingSFXHelper Ambience(string sound, string tag) =>
        new(sound + "_START", sound + "_LOOP", sound + "_END", tag);

    private static Dictionary<eCharacterEvolution, int> Laps(int copper, int silver, int gold, int foil) =>
        new()
        {
            [eCharacterEvolution.COPPER] = copper,
            [eCharacterEvolution.SILVER] = silver,
            [eCharacterEvolution.GOLD] = gold,
            [eCharacterEvolution.FOIL] = foil,
        };
}
