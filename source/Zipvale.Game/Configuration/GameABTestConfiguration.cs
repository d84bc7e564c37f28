using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The game's A/B tests.</summary>
public sealed class GameABTestConfiguration : Singleton<GameABTestConfiguration>
{
    /// <summary>Whether two players are kept from choosing the same train.</summary>
    public static bool TWO_PLAYERS_LOCK_DUPLICATE_TRAIN { get; internal set; }

    private ABTestDynamicConfiguration? _configuration;

    static GameABTestConfiguration() =>
        Application.WorldEmptied += static () => TWO_PLAYERS_LOCK_DUPLICATE_TRAIN = false;

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = DynamicConfiguration.Create<ABTestDynamicConfiguration>();
        _configuration.Load();
    }
}
