using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Sends two vehicles round a track at full speed, without a race: for trying a track out. Kept for other games.
/// </summary>
public class TestSceneView : Component
{
    internal Player _playerOne = null!;
    internal TrackPath _playerOneStartTrackPath = null!;
    internal Player _playerTwo = null!;
    internal TrackPath _playerTwoStartTrackPath = null!;

    protected override void Start()
    {
        GameSceneServices.Instance.OrNull()?.Init();
        Drive(_playerOne, _playerOneStartTrackPath);
        Drive(_playerTwo, _playerTwoStartTrackPath);
    }

    private static void Drive(Player player, TrackPath path)
    {
        player.Init();
        player.Vehicle!.InitPosition(path, player.Vehicle.Transform.Position);
        player.TargetVelocityRatio = 1;
    }
}
