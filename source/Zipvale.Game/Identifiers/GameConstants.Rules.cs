/*
 * Holds the tuning numbers of a race and the texts of configuration keys, grouped by subject in
 * nested classes. Nothing here runs: the members are constants, whose values are copied at compile
 * time into the code that uses them, so an assembly that uses one must be rebuilt when it changes.
 * Some keys spell out their text, while those for train stats take it from the constant's own
 * name.
 */
namespace Zipvale.Game;

public static partial class GameConstants
{
    public static class RaceGameplay
    {
        /// <summary>In seconds, like the next constant.</summary>
        public const float COUNTDOWN_DELAY = 1.5f;
        public const float TIME_BEFORE_TACHOMETER_LOCK = 2.5f;

        /// <summary>
        /// At 0.001, a search over ratios from 0 to 1 takes 1000 steps; a smaller value makes it
        /// finer but longer.
        /// </summary>
        public const float TRACK_PATH_SEARCH_BY_RATIO_INCREMENT = 0.001f;
        public const float MINIMUM_PATH_TO_POINT_DISTANCE = 10;
    }

    public static class GameRelated
    {
        public const int MAX_LEVEL_RIVALS = 7;
    }

    /// <summary>Keys of the file that tunes how a child's driving is judged.</summary>
    public static class PlayerEvaluationConfigurationKeys
    {
        /// <summary>
        /// The text must match the key in the file, and it differs from the constant's name: this
        /// score is found under DefaultTapPercentage. Renaming a constant is harmless, changing its
        /// text is not.
        /// </summary>
        public const string DEFAULT_TAP_SCORE = "DefaultTapPercentage";
        public const string DEFAULT_BOOST_SCORE = "DefaultBoostPercentage";
        public const string DEFAULT_JUMP_SCORE = "DefaultJumpPercentage";
        public const string DEFAULT_INITIAL_BOOST_SCORE = "DefaultInitialBoostPercentage";
        public const string TAPS_SAMPLE_TIME = "TapSampleTime";
        public const string TAPS_PER_SECOND_COMPARISON_RATE = "TapsPerSecondComparisonRate";
        public const string BOOST_DELAY_COMPARISON_TIME = "BoostDelayComparisonTime";
        public const string WINS_TO_DIFFICULT_ADJUSTMENT = "WinsToDifficultyAdjustment";
        public const string LOSSES_TO_DIFFICULT_ADJUSTMENT = "LossesToDifficultyAdjustment";
        public const string MAX_LOSSES_DIFFICULT_ADJUSTMENT = "MaxLossesDifficultyAdjustment";
    }

    /// <summary>Keys of the file that tunes what cards and cogs do for a train.</summary>
    public static class TrainStatsConfigurationKeys
    {
        /// <summary>
        /// With nameof, the constant's own name is the key, so renaming a constant in this class
        /// also changes the key that is looked up.
        /// </summary>
        public const string TapMaxVelocityIncreasePerCardEvolution = nameof(TapMaxVelocityIncreasePerCardEvolution);
        public const string BoostMaxVelocityIncreasePerCardEvolution = nameof(BoostMaxVelocityIncreasePerCardEvolution);
        public const string LandingBoostDurationIncreasePerCardEvolution = nameof(
            LandingBoostDurationIncreasePerCardEvolution
        );
        public const string TapMaxVelocityIncreasePerAccelerationStat = nameof(
            TapMaxVelocityIncreasePerAccelerationStat
        );
        public const string InitialBoostMaxVelocityIncreasePerStartingSpeedStat = nameof(
            InitialBoostMaxVelocityIncreasePerStartingSpeedStat
        );
        public const string LandingBoostDurationIncreasePerStartingSpeedStat = nameof(
            LandingBoostDurationIncreasePerStartingSpeedStat
        );
        public const string BoostDurationIncreasePerBoostStat = nameof(BoostDurationIncreasePerBoostStat);
        public const string BoostCooldownDecreasePerBoostStat = nameof(BoostCooldownDecreasePerBoostStat);
    }

    public static class ABTestConfigurationKeys
    {
        public const string TWO_PLAYERS_LOCK_DUPLICATE_TRAIN = "TwoPlayersLockDuplicateTrain";
    }
}
