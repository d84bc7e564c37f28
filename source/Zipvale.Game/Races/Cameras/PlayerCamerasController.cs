using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The view of one player: whose train it follows, through which cameras, and how it is tinted.</summary>
public class PlayerCamerasController : Component
{
    internal Camera? _playerCamera;
    internal VignetteController? _vignetteController;
    internal CameraStateMachineController? _cameraStateMachine;

    [field: NotStored]
    public VehicleBase? VehicleBase { get; set; }

    public Camera? PlayerCamera => _playerCamera.OrNull();
    public CameraStateMachineController? CameraStateMachine => _cameraStateMachine.OrNull();

    public void ChangeVignetteColor(Color color, float easeDuration) =>
        _vignetteController.OrNull()?.ChangeTo(color, easeDuration);
}
