using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Settings for rating a child's driving, and for how soon the computer adapts to it.</summary>
public sealed class PlayerEvaluationConfiguration : Singleton<PlayerEvaluationConfiguration>
{
    /// <summary>Scores before the first race.</summary>
    public static float DEFAULT_TAP_SCORE { get; internal set; }
    public static float DEFAULT_BOOST_SCORE { get; internal set; }
    public static float DEFAULT_JUMP_SCORE { get; internal set; }
    public static float DEFAULT_INITIAL_BOOST_SCORE { get; internal set; }

    /// <summary>Seconds over which taps are counted.</summary>
    public static float TAPS_PER_SECOND_SAMPLE_TIME { get; internal set; }

    /// <summary>Taps a second that earn the full score.</summary>
    public static float TAPS_PER_SECOND_COMPARISON_RATE { get; internal set; }

    /// <summary>A boost that is used this many seconds after it was ready scores 0.</summary>
    public static float BOOST_DELAY_COMPARISON_TIME { get; internal set; }

    /// <summary>
    /// How many more wins than losses, or losses than wins, change the difficulty by a level. Wins never raise it above
    /// the rival's own level.
    /// </summary>
    public static int WINS_TO_DIFFICULT_ADJUSTMENT { get; internal set; }
    public static int LOSSES_TO_DIFFICULT_ADJUSTMENT { get; internal set; }

    /// <summary>The most levels by which losses can lower the difficulty.</summary>
    public static int MAX_LOSSES_DIFFICULT_ADJUSTMENT { get; internal set; }

    private PlayerEvaluationDynamicConfiguration? _configuration;

    static PlayerEvaluationConfiguration()
    {
        SetDefaults();
        Application.WorldEmptied += SetDefaults;
    }

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = DynamicConfiguration.Create<PlayerEvaluationDynamicConfiguration>();
        _configuration.Load();
    }

    private static void SetDefaults()
    {
        DEFAULT_TAP_SCORE = 0.5f;
        DEFAULT_BOOST_SCORE = 0.5f;
        DEFAULT_JUMP_SCORE = 0.5f;
        DEFAULT_INITIAL_BOOST_SCORE = 0.5f;
        TAPS_PER_SECOND_SAMPLE_TIME = 5;
        TAPS_PER_SECOND_COMPARISON_RATE = 2;
        BOOST_DELAY_COMPARISON_TIME = 3;
        WINS_TO_DIFFICULT_ADJUSTMENT = 2;
        LOSSES_TO_DIFFICULT_ADJUSTMENT = 2;
        MAX_LOSSES_DIFFICULT_ADJUSTMENT = 2;
    }
}
