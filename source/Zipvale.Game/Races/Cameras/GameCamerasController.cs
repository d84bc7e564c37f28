/*
 * Connects the two player views with the track's camera state machines and with the trains. Init
 * fetches the state machines from RaceUtilities, which must exist by then, and AssignVehicles
 * gives each view the vehicle that later serves as its key. Calls for a vehicle look up its view
 * through Of and are passed on to that PlayerCamerasController, or end there if none matches.
 * Reset keeps these links, while CleanUp removes them.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Assigns each player's cameras to a train. The methods find the cameras by the train's vehicle, and have no effect
/// for other vehicles.
/// </summary>
public class GameCamerasController : ZVLGameService
{
    private const string FINAL_CAM_STATE_NAME = "FINAL";

    internal ScreenDivisionController _screenDivisionController = null!;

    /// <summary>The cameras of the left view, then those of the right view.</summary>
    internal List<PlayerCamerasController> _playerCamerasControllers = [];

    public static int FinalCamId { get; } = Animator.HashOf(FINAL_CAM_STATE_NAME);

    public ScreenDivisionController ScreenDivisionController => _screenDivisionController;
    public Camera? LeftCamera => GetPlayerCamerasController(0).OrNull()?.CameraStateMachine?.PlayerCamera;
    public Camera? RightCamera => GetPlayerCamerasController(1).OrNull()?.CameraStateMachine?.PlayerCamera;

    public override void Init()
    {
        base.Init();
        // Both views must be in the list, as indexing a shorter one throws.
        var (left, right) = (_playerCamerasControllers[0], _playerCamerasControllers[1]);
        left.Init();
        right.Init();
        // The assignment also initialises the state machine. LeftCamera and RightCamera are read
        // through these properties, so both must be set before the screen division is initialised
        // with them.
        left.CameraStateMachine = RaceUtilities.Instance!.LeftCameraStateMachineController;
        right.CameraStateMachine = RaceUtilities.Instance.RightCameraStateMachineController;
        _screenDivisionController.Init(LeftCamera!, RightCamera!, left.ScreenFXCamera, right.ScreenFXCamera);
    }

    /// <summary>
    /// The views belong to sides of the screen, not to players: when the trains are switched, the
    /// left view at index 0 gets player two's vehicle.
    /// </summary>
    public void AssignVehicles(VehicleBase playerOneVehicle, VehicleBase playerTwoVehicle) =>
        (_playerCamerasControllers[0].VehicleBase, _playerCamerasControllers[1].VehicleBase) = ApplicationServices
            .Instance
            .GameStatusService
            .TrainsOnTracksSwitched
            ? (playerTwoVehicle, playerOneVehicle)
            : (playerOneVehicle, playerTwoVehicle);

    /// <summary>
    /// An index past the end gives null, which makes LeftCamera or RightCamera null too; a negative
    /// index throws.
    /// </summary>
    public PlayerCamerasController? GetPlayerCamerasController(int index) =>
        index < _playerCamerasControllers.Count ? _playerCamerasControllers[index] : null;

    public PlayerCamerasController? GetPlayerCamerasController(VehicleBase? vehicleBase)
    {
        foreach (var player in _playerCamerasControllers)
        {
            // Without the null check, a null vehicle would match a view that has no vehicle yet.
            if (vehicleBase != null && player.VehicleBase == vehicleBase)
            {
                return player;
            }
        }

        return null;
    }

    public VehicleBase? GetVehicleForCamera(Camera? camera)
    {
        foreach (var player in _playerCamerasControllers)
        {
            // Without the null check, a null camera would match a view without a state machine,
            // whose camera is null as well. The result can still be null if the matching view has
            // no vehicle.
            if (camera != null && player.CameraStateMachine?.PlayerCamera == camera)
            {
                return player.VehicleBase;
            }
        }

        return null;
    }

    public Transform? GetTrainFollowTarget(VehicleBase vehicle) => Of(vehicle)?.TrainFollowTarget;

    public Transform? GetTrainLookAtTarget(VehicleBase vehicle) => Of(vehicle)?.TrainLookAtTarget;

    public Transform? GetTrainFrontAnchorTarget(VehicleBase vehicle) => Of(vehicle)?.TrainFrontAnchorTarget;

    public Transform? GetTrainBackAnchorTarget(VehicleBase vehicle) => Of(vehicle)?.TrainBackAnchorTarget;

    public void PlayAnimatorState(VehicleBase vehicleBase, int stateId) => Of(vehicleBase)?.PlayState(stateId);

    /// <summary>
    /// Selects the final state before the dolly starts. The callback is passed on only if the
    /// vehicle has a view with a state machine; if that has no final dolly, it runs before this
    /// method returns.
    /// </summary>
    public void PlayFinalCamera(VehicleBase vehicleBase, Action onDone)
    {
        PlayAnimatorState(vehicleBase, FinalCamId);
        Of(vehicleBase)?.PlayFinalCamera(onDone);
    }

    public void ChangeVignetteColor(VehicleBase vehicleBase, Color color, float easeDuration) =>
        Of(vehicleBase)?.ChangeVignetteColor(color, easeDuration);

    public void ChangeFullScreenVignetteColor(VehicleBase vehicleBase, Color color, float easeDuration) =>
        Of(vehicleBase)?.ChangeFullScreenVignetteColor(color, easeDuration);

    /// <summary>
    /// Takes the left view by index, so it needs no assigned vehicle, unlike
    /// AddAudioListenerUnderCamera.
    /// </summary>
    public void AddAudioListenerUnderPreviewCamera() => AddAudioListenerUnder(LeftCamera);

    public void AddAudioListenerUnderCamera(VehicleBase vehicleBase) =>
        AddAudioListenerUnder(Of(vehicleBase)?.CameraStateMachine?.PlayerCamera);

    public override void Reset() => _playerCamerasControllers.ForEach(static player => player.Reset());

    /// <summary>
    /// The screen division is cleaned up while the views still hold their cameras; after the second
    /// step LeftCamera and RightCamera are null.
    /// </summary>
    public override void CleanUp()
    {
        _screenDivisionController.CleanUp();
        _playerCamerasControllers.ForEach(static player => player.CleanUp());
    }

    private PlayerCamerasController? Of(VehicleBase vehicle) => GetPlayerCamerasController(vehicle).OrNull();

    private static void AddAudioListenerUnder(Camera? camera)
    {
        if (camera != null)
        {
            ApplicationServices.Instance.AudioService.AudioListener?.Transform.AttachTo(camera.Transform);
        }
    }
}
