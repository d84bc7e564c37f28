namespace Zipvale.Game;

public static partial class GameConstants
{
    /// <summary>Suffix of a track's save key that tells whether the track was last raced in reverse.</summary>
    public const string TRACK_DIRECTION_ON_LAST_PLAY_SAVE_KEY = "TrackDirection";

    public const string TELEMETRY_GAME_LOST_KEY = "TELEMETRY_GAME_LOST";
    public const string TELEMETRY_GAME_PAUSE_KEY = "TELEMETRY_GAME_PAUSE";

    /// <summary>Remote switch that enables the train HALDO.</summary>
    public const string CONFIG_SHOW_HALDO = "ShowHaldo";

    public static class SavingManagerRelated
    {
        /// <summary>Suffix of a save key that begins with a train's name.</summary>
        public const string CARD_HAS_FLIPPED = "_CARD_HAS_FLIPPED";
        public const string FOIL_UPSELL_CHARACTER_NAME = "FOIL_UPSELL_CHARACTER_NAME";
        public const string FTUX_INITIAL_BOOST_KEY = "FTUX_INITIAL_BOOST";
        public const string LAST_SOLO_MISSION_FAILED_KEY = "LAST_MISSION_FAILED";
        public const string LAST_SOLO_MISSION_FAILED_VO_PLAYED_KEY = "LAST_MISSION_FAILED_VO_PLAYED";
        public const string FREE_LOOP_COMPLETED_KEY = "FREE_LOOP_COMPLETED";

        // Steps of the first race that were reported to analytics
        public const string TELEMETRY_FTUX_STARTED_KEY = "TELEMETRY_FTUX_STARTED";
        public const string TELEMETRY_FTUX_CHARACTER_SELECTED_KEY = "TELEMETRY_FTUX_CHARACTER_SELECTED";
        public const string TELEMETRY_FTUX_MISSION_MAP_ACCESSED_KEY = "TELEMETRY_FTUX_MISSION_MAP_ACCESSED";
        public const string TELEMETRY_FTUX_RIVAL_SELECTED_KEY = "TELEMETRY_FTUX_RIVAL_SELECTED";
        public const string TELEMETRY_FTUX_RACE_INTRO_KEY = "TELEMETRY_FTUX_RACE_INTRO";
        public const string TELEMETRY_FTUX_RACE_STARTED_KEY = "TELEMETRY_FTUX_RACE_STARTED";
        public const string TELEMETRY_FTUX_RACE_COMPLETED_KEY = "TELEMETRY_FTUX_RACE_COMPLETED";
        public const string TELEMETRY_FTUX_PAYOFF_STARTED_KEY = "TELEMETRY_FTUX_PAYOFF_STARTED";
        public const string TELEMETRY_FTUX_PAYOFF_COMPLETED_KEY = "TELEMETRY_FTUX_PAYOFF_COMPLETED";
        public const string TELEMETRY_FTUX_RETURN_TO_MISSION_MAP_KEY = "TELEMETRY_FTUX_RETURN_TO_MISSION_MAP";
        public const string TELEMETRY_FTUX_COMPLETED_KEY = "TELEMETRY_FTUX_COMPLETED";
    }
}
