using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Plays the camera states that film one vehicle, in scenes without a race. Kept for other games.</summary>
public class CameraBrainController : Component
{
    internal VehicleBase? _vehicleBase;
    internal Animator _cameraStateMachineAnimator = null!;

    public VehicleBase? VehicleBase => _vehicleBase.OrNull();

    public void PlayState(int stateId) => _cameraStateMachineAnimator.Play(stateId);
}
