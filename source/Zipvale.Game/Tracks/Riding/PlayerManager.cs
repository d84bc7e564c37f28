using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Places the vehicles of all players on their paths on its first frame, and not before.</summary>
public sealed class PlayerManager : Component
{
    private static PlayerManager? s_instance;

    internal List<Player> _players = [];

    public static PlayerManager? Instance => s_instance.OrNull();

    public static bool IsInstanceNull => s_instance == null;

    public List<Player> Players => _players;

    public Player? FirstPlayer => _players.Count > 0 ? _players[0] : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        s_instance = this;
    }

    protected override void Start()
    {
        base.Start();
        foreach (var player in _players)
        {
            var vehicle = player.OrNull()?.Vehicle;
            if (vehicle != null && vehicle.CurrentTrackPath != null)
            {
                vehicle.InitPosition(vehicle.CurrentTrackPath, vehicle.Transform.Position);
            }
        }
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }

        base.OnDestroyed();
    }
}
