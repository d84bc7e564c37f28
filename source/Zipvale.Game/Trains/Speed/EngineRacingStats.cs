using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The tuning of one racing train: how taps, boosts and landings drive it, worked out from its stats, the level of its
/// card and the configuration. <see cref="SpeedLaws"/> applies it. Velocities are in speed units, durations in seconds.
/// </summary>
public sealed class EngineRacingStats
{
    public const float DEFAULT_DECELERATION = -1;
    public const float DEFAULT_DECELERATION_MULTIPLIER = 10;
    public const float DEFAULT_TAP_DECELERATION_GRACE_PERIOD = 0;
    public const float DEFAULT_TAP_ACCELERATION = 1;
    public const float DEFAULT_BASE_ACCELERATION_STAT_MULTIPLIER = 1;
    public const float DEFAULT_ACCELERATION_MULTIPLIER_INCREASE_PER_STAT = 0.2f;
    public const float DEFAULT_TAP_MAX_VELOCITY = 4;
    public const float DEFAULT_TIME_TO_REACH_TARGET_VELOCITY = 0.2f;
    public const float DEFAULT_TARGET_VELOCITY_CAP_MULTIPLIER = 1.3f;
    public const float BOOST_BASELINE_VELOCITY = 6;
    public const float DEFAULT_BASE_BOOST_DURATION = 2;
    public const float DEFAULT_BOOST_ACCELERATION_DURATION = 1.5f;
    public const float DEFAULT_BOOST_TARGET_ACCELERATION = 15;
    public const float DEFAULT_FIRST_TIME_BOOST_DELAY = 5;
    public const float DEFAULT_BOOST_BUTTON_COOLDOWN = 12;
    public const float INITIAL_BOOST_BASELINE_VELOCITY = 6;
    public const float DEFAULT_INITIAL_BOOST_DURATION = 3;
    public const float DEFAULT_LANDING_BOOST_DURATION = 1;
    public const float DEFAULT_INITIAL_BOOST_METER_TAP_PERCENT = 0.2f;
    public const float DEFAULT_INITIAL_BOOST_BASE_METER_LOSS_PERCENT = 0.15f;
    public const float DEFAULT_INITIAL_BOOST_METER_LOSS_MULTIPLIER = 5;
    public const float DEFAULT_INITIAL_BOOST_ACCELERATION_DURATION = 0.5f;

    /// <summary>Field of view of the race camera during a boost, on wide screens and on screens of about 4:3.</summary>
    public const float BOOST_IPHONE_FOV_TARGET = 85;
    public const float BOOST_IPAD_FOV_TARGET = 115;
    public const float BOOST_FOV_RESET_DURATION = 0.75f;
    public const float BOOST_TRANSITION_DURATION = 1;

    public static readonly Dictionary<int, float> s_CardLevelToTapMaxVelocityIncrease = [];
    public static readonly Dictionary<int, float> s_CardLevelToBoostMaxVelocityIncrease = [];
    public static readonly Dictionary<int, float> s_CardLevelToLandingBoostDurationIncrease = [];

    /// <summary>
    /// Velocity of the starting boost by the zone in which the needle came to rest; -1 = never moved.
    /// </summary>
    public static readonly Dictionary<int, float> s_TachometerZonesToInitialBoostVelocity = [];

    public int AccelerationStat;

    /// <summary>Unlocks zones of the tachometer and lengthens the boost after a jump.</summary>
    public int InitialBoostStat;
    public int BoostStat;

    public float TapDeceleration = DEFAULT_DECELERATION;
    public float TapDecelerationMultiplier = DEFAULT_DECELERATION_MULTIPLIER;
    public float TapDecelerationGracePeriod = DEFAULT_TAP_DECELERATION_GRACE_PERIOD;
    public float BaseTapAcceleration = DEFAULT_TAP_ACCELERATION;
    public float BaseTapAccelerationStatMultiplier = DEFAULT_BASE_ACCELERATION_STAT_MULTIPLIER;
    public float TapAccelerationMultiplierIncreasePerStat = DEFAULT_ACCELERATION_MULTIPLIER_INCREASE_PER_STAT;
    public float BaseTapMaxVelocity = DEFAULT_TAP_MAX_VELOCITY;
    public float TapMaxVelocityIncreasePerStat = TrainStatsConfiguration.TapMaxVelocityIncreasePerAccelerationStat;
    public float TimeToReachTargetVelocity = DEFAULT_TIME_TO_REACH_TARGET_VELOCITY;

    /// <summary>
    /// The highest target velocity, as a multiple of the top speed. It is above 1, so that fast taps hold the train
    /// near its top speed although the velocity decays.
    /// </summary>
    public float TargetVelocityCapMultiplier = DEFAULT_TARGET_VELOCITY_CAP_MULTIPLIER;

    public float BoostBaseMaxVelocity = BOOST_BASELINE_VELOCITY;
    public float BaseBoostDuration = DEFAULT_BASE_BOOST_DURATION;
    public float BoostDurationStatMultiplier = TrainStatsConfiguration.BoostDurationIncreasePerBoostStat;
    public float BaseBoostCooldownDurationMultiplier = TrainStatsConfiguration.BoostCooldownDecreasePerBoostStat;
    public float BoostAccelerationDuration = DEFAULT_BOOST_ACCELERATION_DURATION;
    public float BoostTargetAcceleration = DEFAULT_BOOST_TARGET_ACCELERATION;

    /// <summary>Seconds from the green light until the first boost is ready.</summary>
    public float BoostDelay = DEFAULT_FIRST_TIME_BOOST_DELAY;
    public float BoostCooldown = DEFAULT_BOOST_BUTTON_COOLDOWN;

    public float InitialBoostBaseMaxVelocity = INITIAL_BOOST_BASELINE_VELOCITY;
    public float InitialBoostDuration = DEFAULT_INITIAL_BOOST_DURATION;
    public float LandingBoostBaseDuration = DEFAULT_LANDING_BOOST_DURATION;
    public float LandingBoostDurationIncreasePerStat =
        TrainStatsConfiguration.LandingBoostDurationIncreasePerStartingSpeedStat;
    public float InitialBoostMeterTapPercent = DEFAULT_INITIAL_BOOST_METER_TAP_PERCENT;
    public float InitialBoostBaseMeterLossPercent = DEFAULT_INITIAL_BOOST_BASE_METER_LOSS_PERCENT;
    public float InitialBoostMeterLossMultiplier = DEFAULT_INITIAL_BOOST_METER_LOSS_MULTIPLIER;
    public float InitialBoostAccelerationDuration = DEFAULT_INITIAL_BOOST_ACCELERATION_DURATION;

    /// <summary>The next starting or landing boost, set by the countdown and by the end of a jump.</summary>
    public float InitialBoostResultVelocity;
    public float InitialBoostResultDuration = DEFAULT_INITIAL_BOOST_DURATION;

    public float AutopilotStateMinVelocity;

    /// <summary>0 means no upper limit.</summary>
    public float AutopilotStateMaxVelocity;

    /// <summary>Time constant with which the velocity approaches the autopilot's target; 0 means at once.</summary>
    public float AutopilotStateDuration;

    /// <summary>The computer's seconds between taps, and from a ready boost to its use.</summary>
    public float AIntervalBetweenTaps = 0.5f;
    public float AIBoostDelay = 3;
    public float AIJumpSuccessPercentage = 1;

    /// <summary>Share of the highest unlocked zone that the computer reaches in the countdown.</summary>
    public float AIInitialBoostSuccessPercentage = 1;

    /// <summary>
    /// Seconds that a ready boost had waited when a jump interrupted the wait. The next state continues from there.
    /// </summary>
    public float BoostDelayTimeElapsed;

    /// <summary>Whether a tap has driven the train since the green light.</summary>
    public bool HasTapped;

    /// <summary>The child's train if this is the computer's; null for a child.</summary>
    private GameEnums.eTrainIDs? _opponentId;

    public EngineRacingStats(GameEnums.eTrainIDs trainId, bool isHuman)
    {
        if (isHuman)
        {
            UpdatePlayerEvaluation = ApplicationServices.Instance.GameStatusService.IsSinglePlayer;
            SetupHuman(trainId);
        }
        else
        {
            SetupAI(trainId);
        }
    }

    /// <summary>Whether the driving is rated: only a child's, and only in single-player mode.</summary>
    public bool UpdatePlayerEvaluation { get; }

    public CharacterCard.eCharacterEvolution CurrentEvolution { get; private set; }

    public int CurrentEvolutionIndex => (int)CurrentEvolution;

    /// <summary>The difficulty of the computer's train; null for a child's.</summary>
    public DifficultyLevelData? RivalLevelDifficulty { get; set; }

    /// <summary>The kind of stretch on which the train is driving itself at the moment.</summary>
    public GameEnums.eAutoPilotTypes AutoPilotType { get; set; }

    private static ApplicationServices Services => ApplicationServices.Instance;

    private static PlayerEvaluationService? Evaluation =>
        GameSceneServices.Instance.OrNull()?.PlayerEvaluationService.OrNull();

    public float TapAcceleration =>
        BaseTapAcceleration
        * (BaseTapAccelerationStatMultiplier + TapAccelerationMultiplierIncreasePerStat * AccelerationStat);

    public float TapMaxVelocity =>
        BaseTapMaxVelocity
        + s_CardLevelToTapMaxVelocityIncrease[CurrentEvolutionIndex]
        + TapMaxVelocityIncreasePerStat * AccelerationStat;

    public float BoostDuration => BaseBoostDuration + BoostDurationStatMultiplier * BoostStat;

    public float BoostCooldownDuration => BoostCooldown - BaseBoostCooldownDurationMultiplier * BoostStat;

    public float BoostMaxVelocity =>
        BoostBaseMaxVelocity + s_CardLevelToBoostMaxVelocityIncrease[CurrentEvolutionIndex];

    public float LandingBoostDuration =>
        LandingBoostBaseDuration
        + s_CardLevelToLandingBoostDurationIncrease[CurrentEvolutionIndex]
        + LandingBoostDurationIncreasePerStat * InitialBoostStat;

    /// <summary>Fills the tables from the configuration. Called at start-up, once that is loaded.</summary>
    public static void InitializeStaticDictionaries()
    {
        Fill(
            s_CardLevelToTapMaxVelocityIncrease,
            0,
            4,
            static card => card * TrainStatsConfiguration.TapMaxVelocityIncreasePerCardEvolution
        );
        Fill(
            s_CardLevelToBoostMaxVelocityIncrease,
            0,
            4,
            static card => card * TrainStatsConfiguration.BoostMaxVelocityIncreasePerCardEvolution
        );
        Fill(
            s_CardLevelToLandingBoostDurationIncrease,
            0,
            4,
            static card => card * TrainStatsConfiguration.LandingBoostDurationIncreasePerCardEvolution
        );
        Fill(s_TachometerZonesToInitialBoostVelocity, -1, 9, VelocityOf);

        static void Fill(Dictionary<int, float> table, int first, int count, Func<int, float> value)
        {
            table.Clear();
            foreach (var key in Enumerable.Range(first, count))
            {
                table[key] = value(key);
            }
        }

        static float VelocityOf(int zone) =>
            zone <= 2
                ? (zone + 1) * 2
                : INITIAL_BOOST_BASELINE_VELOCITY
                    + (zone - 2) * TrainStatsConfiguration.InitialBoostMaxVelocityIncreasePerStartingSpeedStat;
    }

    /// <summary>Returns the velocity of the starting boost for a zone of the tachometer.</summary>
    public static float VelocityOfZone(int zone) => s_TachometerZonesToInitialBoostVelocity[zone];

    /// <summary>
    /// Called before a restart. Recalculates the computer's difficulty, because a race that the child has just lost may
    /// have lowered it.
    /// </summary>
    public void Reset()
    {
        (BoostDelayTimeElapsed, HasTapped) = (0, false);
        if (_opponentId is { } opponent)
        {
            TakeDifficulty(opponent);
        }
    }

    /// <summary>Sets the computer's skills: the child's scores choose from the ranges of the difficulty.</summary>
    public void UpdateAI(DifficultyLevelData difficulty, PlayerScore playerScore)
    {
        AIntervalBetweenTaps = Between(
            difficulty.MinIntervalBetweenTaps,
            difficulty.MaxIntervalBetweenTaps,
            playerScore.TapScore
        );
        AIBoostDelay = Between(difficulty.MinBoostDelay, difficulty.MaxBoostDelay, playerScore.BoostScore);
        AIInitialBoostSuccessPercentage = Between(
            difficulty.MinInitialBoostPercentageReached,
            difficulty.MaxInitialBoostPercentageReached,
            playerScore.InitialBoostScore
        );
        AIJumpSuccessPercentage = Between(
            difficulty.MinJumpSuccessPercentage,
            difficulty.MaxJumpSuccessPercentage,
            playerScore.JumpScore
        );

        static float Between(float min, float max, float score) => min + score * (max - min);
    }

    public void RefreshAI()
    {
        if (RivalLevelDifficulty is { } difficulty && Evaluation is { } evaluation)
        {
            UpdateAI(difficulty, evaluation.CurrentPlayerScore);
        }
    }

    private void SetupHuman(GameEnums.eTrainIDs trainId)
    {
        if (Services.CharactersService.CharacterDatas.GetData(trainId) is { } data)
        {
            CurrentEvolution = data.GetCurrentCharacterEvolution();
            TakeStats(data);
        }
    }

    /// <summary>
    /// The computer drives with the child's stats and card: only its timing differs. In the mode for video recordings
    /// it uses the rival's own stats.
    /// </summary>
    private void SetupAI(GameEnums.eTrainIDs trainId)
    {
        var status = Services.GameStatusService;
        var opponent = trainId == status.TrainData1?.TrainID ? status.TrainData2 : status.TrainData1;
        if (opponent is null)
        {
            return;
        }

        _opponentId = opponent.TrainID;
        TakeDifficulty(opponent.TrainID);
        if (Evaluation is { } evaluation)
        {
            evaluation.OnPlayerScoreUpdated += OnPlayerScoreUpdated;
        }

        var rival = Services.RivalDataService.RivalDataAsset.GetRivalStats(trainId, status.RivalLevel);
        (AccelerationStat, InitialBoostStat, BoostStat) = (
            rival.AccelerationStat,
            rival.InitialBoostStat,
            rival.BoostStat
        );
        if (Services.CharactersService.CharacterDatas.GetData(opponent.TrainID) is not { } data)
        {
            return;
        }

        CurrentEvolution = data.GetCurrentCharacterEvolution();
        if (!Services.VideoRecordingMode)
        {
            TakeStats(data);
        }
    }

    private void TakeDifficulty(GameEnums.eTrainIDs opponent)
    {
        RivalLevelDifficulty = Services.AIDifficultyService.GetDifficultyLevelData(
            opponent,
            Services.GameStatusService.RivalLevel
        );
        RefreshAI();
    }

    private void TakeStats(CharacterData data) =>
        (AccelerationStat, InitialBoostStat, BoostStat) = (
            data.CurrentAccelerationStat,
            data.CurrentStartingSpeedStat,
            data.CurrentBoostStat
        );

    private void OnPlayerScoreUpdated(PlayerScore playerScore)
    {
        if (RivalLevelDifficulty is { } difficulty)
        {
            UpdateAI(difficulty, playerScore);
        }
    }
}
