using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Settings for rating a child's driving, and for how soon the computer adapts to it.</summary>
public sealed class PlayerEvaluationConfiguration : Singleton<PlayerEvaluationConfiguration>
{
    /// <summary>Scores before the first race.</summary>
    public static float DEFAULT_TAP_SCORE { get; internal set; } = 0.5f;
    public static float DEFAULT_BOOST_SCORE { get; internal set; } = 0.5f;
    public static float DEFAULT_JUMP_SCORE { get; internal set; } = 0.5f;
    public static float DEFAULT_INITIAL_BOOST_SCORE { get; internal set; } = 0.5f;

    /// <summary>Seconds over which taps are counted.</summary>
    public static float TAPS_PER_SECOND_SAMPLE_TIME { get; internal set; } = 5;

    /// <summary>Taps a second that earn the full score.</summary>
    public static float TAPS_PER_SECOND_COMPARISON_RATE { get; internal set; } = 2;

    /// <summary>Seconds a ready boost may wait before it earns nothing.</summary>
    public static float BOOST_DELAY_COMPARISON_TIME { get; internal set; } = 3;

    /// <summary>Results in a row that change the difficulty.</summary>
    public static int WINS_TO_DIFFICULT_ADJUSTMENT { get; internal set; } = 2;
    public static int LOSSES_TO_DIFFICULT_ADJUSTMENT { get; internal set; } = 2;

    /// <summary>How many levels easier it can get.</summary>
    public static int MAX_LOSSES_DIFFICULT_ADJUSTMENT { get; internal set; } = 2;

    private PlayerEvaluationDynamicConfiguration? _configuration;

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = DynamicConfiguration.Create<PlayerEvaluationDynamicConfiguration>();
        _configuration.Load();
    }
}
