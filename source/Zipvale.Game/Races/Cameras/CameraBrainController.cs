using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Minimal camera controller that films one vehicle by camera states, for scenes without a race.</summary>
public class CameraBrainController : Component
{
    internal VehicleBase? _vehicleBase;
    internal Animator _cameraStateMachineAnimator = null!;

    public VehicleBase? VehicleBase => _vehicleBase.OrNull();

    public void PlayState(int stateId) => _cameraStateMachineAnimator.Play(stateId);
}
