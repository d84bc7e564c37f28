using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The cameras that a track has for one player. The animator's state says which of them films.</summary>
public class CameraStateMachineController : Component
{
    internal Camera _playerCamera = null!;
    internal Animator _cameraStateMachineAnimator = null!;
    internal CameraFovController? _cameraFovController;

    public Camera PlayerCamera => _playerCamera;
    public CameraFovController? CameraFovController => _cameraFovController.OrNull();

    public void PlayState(int stateId) => _cameraStateMachineAnimator.Play(stateId);
}
