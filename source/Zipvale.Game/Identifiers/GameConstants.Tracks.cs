/*
 * Describes each race track in one row of a private table, and derives from it the public lookups
 * by track type. ForTracks turns one column, or a text built from the row, into a dictionary when
 * the class is initialised. A new track therefore needs just a row, and its lookups follow. NONE
 * has no row, so only the lap table, which adds it by hand, can be indexed with it; the others
 * throw.
 */
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.CustomAudioManager;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

public static partial class GameConstants
{
    /// <summary>
    /// Must stay above the dictionaries: static fields of a file are set from top to bottom, and
    /// ForTracks would find null here if it ran earlier. Each type may occur once, since
    /// ToDictionary throws on a duplicate key and the whole class would then fail to initialise.
    /// </summary>
    private static readonly TrackRow[] s_tracks =
    [
        new(eTrackTypes.FUNNEL_TUNNEL, "FunnelTunnel", Laps(1, 2, 3, 3))
        {
            Music = "ZVL2_Music_RaceFunnel",
            FlyBySound = "ZVL2_IG_FT_FlyBy",
            Ambience = "ZVL2_AMB_FTunnels",
            VideoId = "bbd648c36d1ee4146ab8a9af37215574",
        },
        new(eTrackTypes.DARING_DOCKS, "DaringDocks", Laps(1, 1, 2, 3))
        {
            Music = "ZVL2_Music_RaceDocks",
            FlyBySound = "ZVL2_IG_DD_FlyBy",
            Ambience = "ZVL2_AMB_RDocks",
            VideoId = "ccd14e1db971049b288341be4d97f1f8",
        },
        new(eTrackTypes.CHILLY_CASTLE, "ChillyCastle", Laps(1, 1, 2, 2))
        {
            Music = "ZVL2_Music_RaceCastle",
            FlyBySound = "ZVL2_IG_FF_FlyBy",
            Ambience = "ZVL2_AMB_Castle",
            VideoId = "5bff44c11c27b4a49b1bdf0a0cac3dd9",
        },
        new(eTrackTypes.ROARING_FALLS, "RoaringFalls", Laps(1, 1, 2, 2))
        {
            Music = "ZVL2_Music_RaceFalls",
            FlyBySound = "ZVL2_IG_RF_FlyBy",
            Ambience = "ZVL2_AMB_FTunnels",
            VideoId = "d174e426482ee44c68ba4a2d3d75ff10",
        },
    ];

    /// <summary>
    /// The name also goes into the preview's save key, the picture's path and the ambience tag, so
    /// changing it in the row changes all of these.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_SCENE_NAME = ForTracks(static track =>
        track.Name
    );

    /// <summary>The save keys that tell whether the child has seen the flight over a track.</summary>
    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_PREVIEW_SEEN_SAVE_KEY = ForTracks(
        static track => $"{track.Name}PreviewSeen"
    );

    /// <summary>
    /// Built from the enum member and not from the row's name: TXT_TRACK_FUNNEL_TUNNEL, while the
    /// picture below is Materials/TrackPreview_FunnelTunnel.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_LOCALIZATION_KEY = ForTracks(
        static track => $"TXT_TRACK_{track.Type}"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_STILL_IMAGE_RESOURCE_PATH = ForTracks(
        static track => $"Materials/TrackPreview_{track.Name}"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_IDS_TO_TRACK_SELECTION_VIDEO_RESOURCE_GUID =
        ForTracks(static track => track.VideoId);

    public static readonly IReadOnlyDictionary<eTrackTypes, string> INTRO_SFX_FOR_TRACK = ForTracks(static track =>
        track.FlyBySound
    );

    /// <summary>
    /// The row is ignored, as the tracks share one piece of music, but callers can still look it up
    /// by track.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrackTypes, string> INTRO_MUSIC_FOR_TRACK = ForTracks(static _ =>
        "ZVL2_Music_FlyBY"
    );

    public static readonly IReadOnlyDictionary<eTrackTypes, string> TRACK_MUSIC = ForTracks(static track =>
        track.Music
    );

    /// <summary>
    /// Two tracks may name the same ambience; their tags still differ, because these come from the
    /// track's name.
    /// </summary>
    public static readonly IReadOnlyDictionary<eTrackTypes, LoopingSFXHelper> AMBIENT_LOOPING_SFX_FOR_TRACK = ForTracks(
        static track => Ambience(track.Ambience, $"{track.Name}AmbientLoopingSFX")
    );

    /// <summary>Laps of a race, by the look of the first player's card.</summary>
    public static readonly IReadOnlyDictionary<
        eTrackTypes,
        IReadOnlyDictionary<eCharacterEvolution, int>
    > TRACK_IDS_TO_LAP_DICTIONARY = new Dictionary<eTrackTypes, IReadOnlyDictionary<eCharacterEvolution, int>>(
        ForTracks(static track => track.Laps)
    )
    {
        [eTrackTypes.NONE] = Laps(1, 1, 1, 1),
    };

    /// <summary>The tracks that can be raced the other way round.</summary>
    public static readonly IReadOnlyList<eTrackTypes> REVERSABLE_TRACKS =
    [
        eTrackTypes.CHILLY_CASTLE,
        eTrackTypes.ROARING_FALLS,
    ];

    /// <summary>
    /// Runs once for each dictionary, and the result is keyed by the row's type.
    /// </summary>
    private static Dictionary<eTrackTypes, T> ForTracks<T>(Func<TrackRow, T> column) =>
        s_tracks.ToDictionary(static track => track.Type, column);

    /// <summary>
    /// Expands a base name: ZVL2_AMB_Castle gives ZVL2_AMB_Castle_START, ZVL2_AMB_Castle_LOOP and
    /// ZVL2_AMB_Castle_END.
    /// </summary>
    private static LoopingSFXHelper Ambience(string sound, string tag) =>
        new(sound + "_START", sound + "_LOOP", sound + "_END", tag);

    /// <summary>
    /// The order of the arguments is the order of the card's looks: Laps(1, 2, 3, 3) means one lap
    /// for copper, two for silver, and three for gold and foil.
    /// </summary>
    private static Dictionary<eCharacterEvolution, int> Laps(int copper, int silver, int gold, int foil) =>
        new()
        {
            [eCharacterEvolution.COPPER] = copper,
            [eCharacterEvolution.SILVER] = silver,
            [eCharacterEvolution.GOLD] = gold,
            [eCharacterEvolution.FOIL] = foil,
        };

    /// <param name="Name">The name of the track's scene, and of the picture and the film on its card.</param>
    private sealed record TrackRow(eTrackTypes Type, string Name, IReadOnlyDictionary<eCharacterEvolution, int> Laps)
    {
        /// <summary>
        /// Being required, it cannot be left out of a row without a compile error.
        /// </summary>
        public required string Music { get; init; }

        public required string FlyBySound { get; init; }

        /// <summary>Base name of the looping sound that plays during the fly-by.</summary>
        public required string Ambience { get; init; }

        /// <summary>Id under which the card's film is registered.</summary>
        public string VideoId { get; init; } = Name;
    }
}
