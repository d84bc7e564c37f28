using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Finds the cameras that follow a train.</summary>
public class GameCamerasController : Component
{
    internal List<PlayerCamerasController> _playerCamerasControllers = [];

    public Camera? LeftCamera => _playerCamerasControllers.ElementAtOrDefault(0).OrNull()?.PlayerCamera;
    public Camera? RightCamera => _playerCamerasControllers.ElementAtOrDefault(1).OrNull()?.PlayerCamera;

    public VehicleBase? GetVehicleForCamera(Camera? camera)
    {
        foreach (var player in _playerCamerasControllers)
        {
            if (camera != null && player.PlayerCamera == camera)
            {
                return player.VehicleBase;
            }
        }

        return null;
    }

    /// <summary>Null when no camera follows that vehicle.</summary>
    public PlayerCamerasController? GetPlayerCamerasController(VehicleBase? vehicleBase)
    {
        foreach (var player in _playerCamerasControllers)
        {
            if (vehicleBase != null && player.VehicleBase == vehicleBase)
            {
                return player;
            }
        }

        return null;
    }

    public void PlayAnimatorState(VehicleBase vehicleBase, int stateId) =>
        GetPlayerCamerasController(vehicleBase).OrNull()?.CameraStateMachine?.PlayState(stateId);

    public void ChangeVignetteColor(VehicleBase vehicleBase, Color color, float easeDuration) =>
        GetPlayerCamerasController(vehicleBase).OrNull()?.ChangeVignetteColor(color, easeDuration);
}
