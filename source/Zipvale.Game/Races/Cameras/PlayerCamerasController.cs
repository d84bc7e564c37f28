/*
 * Pairs one vehicle with one camera state machine and passes camera calls on to the latter and
 * colour changes to two vignettes. GameCamerasController calls Init, then sets the state machine
 * and the vehicle, by which it finds this view again. Absent parts are skipped: calls to them do
 * nothing, and the targets read as null.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The view of one player: whose train it follows, through which of the track's cameras, and how it is tinted.</summary>
public class PlayerCamerasController : Component
{
    internal Camera? _screenFXCamera;
    internal VignetteController? _vignetteController;
    internal VignetteController? _fullScreenVignetteController;

    private CameraStateMachineController? _cameraStateMachine;

    /// <summary>Draws the tints over the player's view.</summary>
    public Camera? ScreenFXCamera => _screenFXCamera.OrNull();

    [field: NotStored]
    public VehicleBase? VehicleBase { get; set; }

    /// <summary>The setter also initialises the cameras for a race.</summary>
    public CameraStateMachineController? CameraStateMachine
    {
        get => _cameraStateMachine.OrNull();
        set
        {
            _cameraStateMachine = value;
            // Goes through the getter, so assigning null initialises nothing. Assigning the same
            // state machine again runs its Init again.
            CameraStateMachine?.Init();
        }
    }

    public Transform? TrainFollowTarget => CameraStateMachine?.TrainFollowTarget;
    public Transform? TrainLookAtTarget => CameraStateMachine?.TrainLookAtTarget;
    public Transform? TrainFrontAnchorTarget => CameraStateMachine?.TrainFrontAnchorTarget;
    public Transform? TrainBackAnchorTarget => CameraStateMachine?.TrainBackAnchorTarget;

    public void Init()
    {
        _vignetteController.OrNull()?.Init();
        _fullScreenVignetteController.OrNull()?.Init();
    }

    public void PlayState(int stateId) => CameraStateMachine?.PlayState(stateId);

    /// <summary>
    /// Without a state machine, onDone is not called.
    /// </summary>
    public void PlayFinalCamera(Action onDone) => CameraStateMachine?.PlayFinalCamera(onDone);

    public void ChangeVignetteColor(Color color, float easeDuration) =>
        _vignetteController.OrNull()?.ChangeTo(color, easeDuration);

    public void ChangeFullScreenVignetteColor(Color color, float easeDuration) =>
        _fullScreenVignetteController.OrNull()?.ChangeTo(color, easeDuration);

    /// <summary>
    /// Keeps the vehicle and the state machine, so the view can be used again without a new
    /// assignment.
    /// </summary>
    public void Reset()
    {
        CameraStateMachine?.Reset();
        _vignetteController.OrNull()?.Reset();
        _fullScreenVignetteController.OrNull()?.Reset();
    }

    /// <summary>
    /// Once the vehicle is cleared, lookups by vehicle no longer find this view. Both properties
    /// must be set again before the next use.
    /// </summary>
    public void CleanUp() => (_cameraStateMachine, VehicleBase) = (null, null);
}
