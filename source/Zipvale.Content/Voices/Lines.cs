/*
 * Lists the names of the spoken lines in three groups and registers a Voiceover asset for each,
 * with the priority of its group. The group alone decides the priority, so moving a name to
 * another list is all it takes to change it. Part of the middle group is derived from tables of
 * tracks and trains and grows with them. Names offers all three groups as one sequence.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Voices;

/// <summary>All voice-over lines, by priority. A line's clip has the same name.</summary>
internal sealed class Lines : AssetGroup
{
    /// <summary>
    /// Put before a line's name to form its resource path: "INITIAL_BOOST" is registered as
    /// "Voiceovers/INITIAL_BOOST".
    /// </summary>
    public const string Path = "Voiceovers/";

    /// <summary>Lines that must be heard at once: they interrupt the lines of both other lists.</summary>
    private static readonly string[] s_now =
    [
        "RACESTART_COUNTDOWN_READY",
        "RACESTART_COUNTDOWN_3",
        "RACESTART_COUNTDOWN_2",
        "RACESTART_COUNTDOWN_1",
        "RACESTART_COUNTDOWN_GO",
        "RACESTART_COUNTDOWN_GO_ALT",
        "RACING_FINISH_WIN_1",
        "RACING_FINISH_WIN_2_A",
        "RACING_FINISH_WIN_2_B",
        "RACING_FINISH_WIN_2_C",
        "RACING_FINISH_WIN_2_D",
        "RACING_FINISH_TURN_OF_EVENTS",
        "RACING_FINISH_LOSE_1",
        "RACING_FINISH_LOSE_2",
        "FTUX_PAUSE_MENU",
        "INITIAL_BOOST_PERFECT",
    ];

    /// <summary>
    /// The ordinary lines, registered with medium priority. The spread entries come from the game's
    /// tables: each train contributes a name made from its ID, such as "CHAR_NAME_ROSKA", and each
    /// track its name and its presentation. A new train or track thus brings new line names with
    /// it, and these need clips of the same name.
    /// </summary>
    private static readonly string[] s_usual =
    [
        "TITLESCREEN_ACCESSED",
        "CHAR_SELECT_ACCESSED",
        "CARD_EVOLUTION_FOIL_UPSELL",
        "TRACK_SELECT_MULTI_ACCESSED",
        .. VOUtilities.TRACK_TYPE_TO_TRACK_NAME_VO.Values,
        "COLLECTION_ACCESSED_1",
        "COLLECTION_ACCESSED_2",
        "COLLECTION_NEW_CARDS",
        .. GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Keys.Select(static train => $"CHAR_NAME_{train}"),
        "WORLD_MAP_ACCESSED",
        "WORLD_MAP_NEW_CHALLENGER",
        "WORLD_MAP_NEW_WAVE",
        "WORLD_MAP_7_STAR_CHALLENGERS",
        "WORLD_MAP_SILVER_PRESSED",
        "WORLD_MAP_GOLD_PRESSED",
        "WORLD_MAP_FOIL_PRESSED",
        "RACESTART_LOADING_SCREEN_ACCESSED",
        "RACESTART_TRACK_PRESENTATION",
        .. VOUtilities.TRACK_TYPE_TO_PRESENTATION_VO.Values,
        "INITIAL_BOOST",
        "RACING_LAP_1",
        "RACING_LAP_2",
        "RACING_LAP_3",
        "RACING_LAP_4",
        "RACING_LAP_5",
        "FTUX_JUMP_TRICK_HINT",
        "FTUX_JUMP_TRICK_LAND_HINT",
        "FTUX_PAYOFF_COG_1",
        "FTUX_PAYOFF_COG_2_1",
        "FTUX_PAYOFF_COG_2_2",
        "FTUX_PAYOFF_COG_2_3",
        "FTUX_PAYOFF_COG_3",
        "PAYOFF_COGWHEEL_1",
        "PAYOFF_COGWHEEL_2",
        "PAYOFF_COGWHEEL_3",
        "UPGRADE_START_SPEED",
        "UPGRADE_START_SPEED_INFO",
        "UPGRADE_ACCELERATION",
        "UPGRADE_ACCELERATION_INFO",
        "UPGRADE_SPECIALBOOST",
        "UPGRADE_SPECIALBOOST_INFO",
        "CARD_EVOLUTION_SILVER_1",
        "CARD_EVOLUTION_SILVER_2",
        "CARD_EVOLUTION_SILVER_3",
        "CARD_EVOLUTION_GOLD_1",
        "CARD_EVOLUTION_GOLD_2",
        "CARD_EVOLUTION_GOLD_3",
        "CARD_EVOLUTION_FOIL_1",
        "CARD_EVOLUTION_FOIL_2",
    ];

    /// <summary>Hints and chatter: the lines of both other lists may interrupt them.</summary>
    private static readonly string[] s_besides =
    [
        "TITLESCREEN_HINT",
        "CHAR_SELECT_HINT_SCROLL",
        "MULTI_CHAR_SELECT_HINT_CHECKMARK",
        "TRACK_SELECT_MULTI_HINT",
        "WORLD_MAP_HINT_A",
        "WORLD_MAP_HINT_B",
        "FTUX_ACCELERATION_HINT_1",
        "FTUX_ACCELERATION_HINT_2",
        "RACING_BOOST_HINT",
        "RACING_STUNT_A",
        "RACING_STUNT_B",
        "RACING_STUNT_C",
        "RACING_STUNT_D",
        "RACING_YOU_LEAD",
        "RACING_YOU_LEAD_B",
        "RACING_RIVAL_LEAD",
        "RACING_FINISH_LOSE_HINT",
        "UPGRADE_STAT_HINT",
    ];

    /// <summary>
    /// Joins the lists anew at each call, from high to low priority. A further list would have to
    /// be added here and in Register, or its lines would be missing from one of the two.
    /// </summary>
    public static IEnumerable<string> Names => [.. s_now, .. s_usual, .. s_besides];

    public override void Register()
    {
        Register(s_now, VoiceoverInterruptPriority.High);
        Register(s_usual, VoiceoverInterruptPriority.Medium);
        Register(s_besides, VoiceoverInterruptPriority.Low);
    }

    /// <summary>
    /// Registers one list under one priority. Each name should stand in a single list, since a
    /// second entry would register the same path again with another priority.
    /// </summary>
    private static void Register(string[] names, VoiceoverInterruptPriority priority)
    {
        foreach (var name in names)
        {
            // The asset is created inside the factory, not in this loop. The factory keeps only
            // the priority, because the name is already part of the path.
            Resources.Register(Path + name, () => DataAsset.Create<Voiceover>(line => line._priority = priority));
        }
    }
}
