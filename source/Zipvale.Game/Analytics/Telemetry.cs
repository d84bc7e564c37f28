using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Every analytics event of the game, one method each. The parameters have the names that the reports
/// use.
/// </summary>
public static class Telemetry
{
    public static void FTUX_Solo_Started() => Log("FTUX.Solo.Started");

    public static void FTUX_Solo_Steps(string step) => Log("FTUX.Solo.Steps", (nameof(step), step));

    public static void FTUX_Solo_Completed() => Log("FTUX.Solo.Completed");

    public static void MainMenu_Solo_Tapped() => Log("MainMenu.Solo.Tapped");

    public static void MainMenu_Multi_Tapped() => Log("MainMenu.Multi.Tapped");

    public static void MainMenu_Collection_Tapped() => Log("MainMenu.Collection.Tapped");

    public static void Close_main_menu(string exit_reason, string duration) =>
        Log("close_main_menu", (nameof(exit_reason), exit_reason), (nameof(duration), duration));

    public static void Character_SelectionSolo(string name) => Log("Character.SelectionSolo", (nameof(name), name));

    public static void Close_single_race_screen(
        string entry_point,
        string exit_reason,
        string duration,
        string characters_1_selected,
        string characters_1_tier,
        string number_scroll_character_1
    ) =>
        Log(
            "close_single_race_screen",
            (nameof(entry_point), entry_point),
            (nameof(exit_reason), exit_reason),
            (nameof(duration), duration),
            (nameof(characters_1_selected), characters_1_selected),
            (nameof(characters_1_tier), characters_1_tier),
            (nameof(number_scroll_character_1), number_scroll_character_1)
        );

    public static void Character_SelectionMulti(string names) =>
        Log("Character.SelectionMulti", (nameof(names), names));

    public static void Close_multi_race_screen(
        string entry_point,
        string exit_reason,
        string duration,
        string characters_1_selected,
        string characters_1_tier,
        string characters_2_selected,
        string characters_2_tier,
        string number_scroll_character_1,
        string number_scroll_character_2
    ) =>
        Log(
            "close_multi_race_screen",
            (nameof(entry_point), entry_point),
            (nameof(exit_reason), exit_reason),
            (nameof(duration), duration),
            (nameof(characters_1_selected), characters_1_selected),
            (nameof(characters_1_tier), characters_1_tier),
            (nameof(characters_2_selected), characters_2_selected),
            (nameof(characters_2_tier), characters_2_tier),
            (nameof(number_scroll_character_1), number_scroll_character_1),
            (nameof(number_scroll_character_2), number_scroll_character_2)
        );

    public static void Race_Location_Selected_Multi(string location, string name) =>
        Log("Race.Location.Selected.Multi", (nameof(location), location), (nameof(name), name));

    public static void Race_Location_Selected_Single(string location, string name) =>
        Log("Race.Location.Selected.Single", (nameof(location), location), (nameof(name), name));

    public static void Close_map(
        string entry_point,
        string exit_reason,
        string exit_reason_detail_location,
        string exit_reason_detail_opponent,
        string duration,
        string locations_displayed_for_play,
        string opponents_displayed,
        string opponents_displayed_detail
    ) =>
        Log(
            "close_map",
            (nameof(entry_point), entry_point),
            (nameof(exit_reason), exit_reason),
            (nameof(exit_reason_detail_location), exit_reason_detail_location),
            (nameof(exit_reason_detail_opponent), exit_reason_detail_opponent),
            (nameof(duration), duration),
            (nameof(locations_displayed_for_play), locations_displayed_for_play),
            (nameof(opponents_displayed), opponents_displayed),
            (nameof(opponents_displayed_detail), opponents_displayed_detail)
        );

    public static void Race_Started(string type, string name) =>
        Log("Race.Started", (nameof(type), type), (nameof(name), name));

    public static void Start_race(
        string type_race,
        string entry_point,
        string character_1_selected,
        string character_2_selected,
        string race_location,
        string character_1_tier,
        string opponent_tier,
        string ai_opponent_tier
    ) =>
        Log(
            "start_race",
            (nameof(type_race), type_race),
            (nameof(entry_point), entry_point),
            (nameof(character_1_selected), character_1_selected),
            (nameof(character_2_selected), character_2_selected),
            (nameof(race_location), race_location),
            (nameof(character_1_tier), character_1_tier),
            (nameof(opponent_tier), opponent_tier),
            (nameof(ai_opponent_tier), ai_opponent_tier)
        );

    public static void Skip_cutscene(string exit_reason, string duration, string race_location) =>
        Log(
            "skip_cutscene",
            (nameof(exit_reason), exit_reason),
            (nameof(duration), duration),
            (nameof(race_location), race_location)
        );

    public static void Race_PauseTapped(string type, string name) =>
        Log("Race.PauseTapped", (nameof(type), type), (nameof(name), name));

    public static void Close_pause_menu_individual(string duration, string placement_in_race, string exit_reason) =>
        Log(
            "close_pause_menu_individual",
            (nameof(duration), duration),
            (nameof(placement_in_race), placement_in_race),
            (nameof(exit_reason), exit_reason)
        );

    public static void Close_pause_menu_multi(string duration, string exit_reason) =>
        Log("close_pause_menu_multi", (nameof(duration), duration), (nameof(exit_reason), exit_reason));

    public static void Race_BoostTapped(string type, string name) =>
        Log("Race.BoostTapped", (nameof(type), type), (nameof(name), name));

    public static void Race_StuntTapped(string type, string name) =>
        Log("Race.StuntTapped", (nameof(type), type), (nameof(name), name));

    public static void Race_Completed_Won(string type, string name) =>
        Log("Race.Completed.Won", (nameof(type), type), (nameof(name), name));

    public static void Race_Completed_Lost(string name, string rival) =>
        Log("Race.Completed.Lost", (nameof(name), name), (nameof(rival), rival));

    /// <summary>The parameter "exit_reason_" ends in an underscore, because the reports expect it that way.</summary>
    public static void Close_race(
        string type_race,
        string entry_point,
        string character_1_selected,
        string character_2_selected,
        string race_location,
        string character_1_tier,
        string ai_opponent_tier,
        string opponent_tier,
        string duration,
        string pause_menu_interacted,
        string race_won,
        string exit_reason_lost,
        string exit_reason_win,
        string exit_reason,
        string cog_complete,
        string level_up
    ) =>
        Log(
            "close_race",
            (nameof(type_race), type_race),
            (nameof(entry_point), entry_point),
            (nameof(character_1_selected), character_1_selected),
            (nameof(character_2_selected), character_2_selected),
            (nameof(race_location), race_location),
            (nameof(character_1_tier), character_1_tier),
            (nameof(ai_opponent_tier), ai_opponent_tier),
            (nameof(opponent_tier), opponent_tier),
            (nameof(duration), duration),
            (nameof(pause_menu_interacted), pause_menu_interacted),
            (nameof(race_won), race_won),
            (nameof(exit_reason_lost), exit_reason_lost),
            (nameof(exit_reason_win), exit_reason_win),
            ("exit_reason_", exit_reason),
            (nameof(cog_complete), cog_complete),
            (nameof(level_up), level_up)
        );

    public static void Race_Completed_CogEarned(string type, string name) =>
        Log("Race.Completed.CogEarned", (nameof(type), type), (nameof(name), name));

    public static void CogWheel_Completed(string name) => Log("CogWheel.Completed", (nameof(name), name));

    public static void Get_reward(
        string train_improved,
        string cog_placement,
        string duration,
        string nb_cogs_previous_placed,
        string total_nb_cogs_possible,
        string total_nb_cogs_possible_accl,
        string total_nb_cogs_possible_speed,
        string total_nb_cogs_possible_boost,
        string total_nb_cogs_acceleration,
        string total_nb_cogs_speed,
        string total_nb_cogs_boost
    ) =>
        Log(
            "get_reward",
            (nameof(train_improved), train_improved),
            (nameof(cog_placement), cog_placement),
            (nameof(duration), duration),
            (nameof(nb_cogs_previous_placed), nb_cogs_previous_placed),
            (nameof(total_nb_cogs_possible), total_nb_cogs_possible),
            (nameof(total_nb_cogs_possible_accl), total_nb_cogs_possible_accl),
            (nameof(total_nb_cogs_possible_speed), total_nb_cogs_possible_speed),
            (nameof(total_nb_cogs_possible_boost), total_nb_cogs_possible_boost),
            (nameof(total_nb_cogs_acceleration), total_nb_cogs_acceleration),
            (nameof(total_nb_cogs_speed), total_nb_cogs_speed),
            (nameof(total_nb_cogs_boost), total_nb_cogs_boost)
        );

    public static void Character_Upgraded(string name, string stat) =>
        Log("Character.Upgraded", (nameof(name), name), (nameof(stat), stat));

    public static void Character_Evolution(string name) => Log("Character.Evolution", (nameof(name), name));

    public static void Close_level_up(
        string train_improved,
        string train_previous_tier,
        string train_new_tier,
        string duration,
        string nb_cogs_previous_placed,
        string nb_cogs_next_tier
    ) =>
        Log(
            "close_level_up",
            (nameof(train_improved), train_improved),
            (nameof(train_previous_tier), train_previous_tier),
            (nameof(train_new_tier), train_new_tier),
            (nameof(duration), duration),
            (nameof(nb_cogs_previous_placed), nb_cogs_previous_placed),
            (nameof(nb_cogs_next_tier), nb_cogs_next_tier)
        );

    public static void Close_collecting_screen(
        string entry_point,
        string exit_reason,
        string nb_trains_unlocked,
        string duration
    ) =>
        Log(
            "close_collecting_screen",
            (nameof(entry_point), entry_point),
            (nameof(exit_reason), exit_reason),
            (nameof(nb_trains_unlocked), nb_trains_unlocked),
            (nameof(duration), duration)
        );

    public static void Location_ApplicationQuit(string location) =>
        Log("Location.ApplicationQuit", (nameof(location), location));

    public static void Character_Unlocked_Tinko() => Log("Character.Unlocked.Tinko");

    private static void Log(string eventName, params ReadOnlySpan<(string Name, string Value)> parameters)
    {
        var table = new Dictionary<string, string>(parameters.Length + 1);
        foreach (var (name, value) in parameters)
        {
            table[name] = value;
        }

        table["custom"] = "True";
        TavroTelemetry.LogEvent(eventName, table);
    }
}
