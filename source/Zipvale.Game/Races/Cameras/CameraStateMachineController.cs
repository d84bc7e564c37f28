/*
 * Switches one player's cameras by playing animator states, and starts and resets the final dolly
 * and the field of view along with them. Init prepares the cameras for the race direction, then
 * enters the initial state; PlayState and PlayFinalCamera follow during the race, and Reset
 * returns to the initial state. The dolly and the field of view controller are optional and are
 * skipped when absent.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The cameras that a track has for one player. The animator's state selects the active one.</summary>
public class CameraStateMachineController : Component
{
    private const string ANIMATOR_INIT_STATE_NAME = "INIT";

    internal Camera _playerCamera = null!;
    internal Animator _cameraStateMachineAnimator = null!;
    internal StateDrivenCamera? _stateDrivenCamera;

    // Targets that the virtual cameras follow and look at. They are attached to the train.
    internal Transform _trainFollowTarget = null!;
    internal Transform _trainLookAtTarget = null!;
    internal Transform? _trainFrontAnchorTarget;
    internal Transform? _trainBackAnchorTarget;

    internal TimeBasedDollyCameraController? _finalTimeBasedDollyCameraController;
    internal CameraFovController? _cameraFovController;

    // The targets at the start line, and where they move when the track is raced the other way round.
    internal Transform? _startRaceLookAtTarget;
    internal Transform? _reversedStartRaceLookAtTarget;
    internal Transform? _startRaceFollowTarget;
    internal Transform? _reversedStartRaceFollowTarget;
    internal Transform? _startRaceMultiLookAtTarget;
    internal Transform? _reversedStartRaceMultiLookAtTarget;
    internal Transform? _startRaceMultiFollowTarget;
    internal Transform? _reversedStartRaceMultiFollowTarget;

    // Other overrides for the reversed direction.
    internal List<VirtualCameraPropertiesOverride> _virtualCameraPropertiesOverrides = [];
    internal List<VirtualBlendOverride> _virtualBlendOverrides = [];

    /// <summary>
    /// Hashed once, so that callers pass a number to PlayState instead of a name.
    /// </summary>
    public static int AnimatorInitStateId { get; } = Animator.HashOf(ANIMATOR_INIT_STATE_NAME);

    public Camera PlayerCamera => _playerCamera;
    public CameraFovController? CameraFovController => _cameraFovController.OrNull();
    public Transform? TrainFollowTarget => _trainFollowTarget.OrNull();
    public Transform? TrainLookAtTarget => _trainLookAtTarget.OrNull();
    public Transform? TrainFrontAnchorTarget => _trainFrontAnchorTarget.OrNull();
    public Transform? TrainBackAnchorTarget => _trainBackAnchorTarget.OrNull();

    private TimeBasedDollyCameraController? FinalDolly => _finalTimeBasedDollyCameraController.OrNull();

    /// <summary>
    /// Runs when a PlayerCamerasController is given this object. The targets are turned round
    /// first, so that the initial state and the dolly already start with the reversed set-up.
    /// </summary>
    public void Init()
    {
        if (ApplicationServices.Instance.GameStatusService.IsReversed)
        {
            TurnRound();
        }

        PlayState(AnimatorInitStateId);
        FinalDolly?.Init();
        CameraFovController?.Init();
    }

    public void PlayState(int stateId) => _cameraStateMachineAnimator.Play(stateId);

    /// <summary>
    /// Without a final dolly, onDone runs before this method returns, so a caller that waits for it
    /// still goes on. Otherwise the dolly receives it, in place of a callback set before.
    /// </summary>
    public void PlayFinalCamera(Action onDone)
    {
        if (FinalDolly is { } dolly)
        {
            dolly.OnDone = onDone;
            dolly.Play();
        }
        else
        {
            onDone();
        }
    }

    /// <summary>
    /// Leaves the targets and overrides of the reversed direction as they are; only the state, the
    /// dolly and the field of view go back.
    /// </summary>
    public void Reset()
    {
        PlayState(AnimatorInitStateId);
        FinalDolly?.Reset();
        CameraFovController?.Reset();
    }

    private void TurnRound()
    {
        // A pair takes effect only if both of its transforms are set, so a track can leave out the
        // ones it does not use.
        Move(_startRaceLookAtTarget, _reversedStartRaceLookAtTarget);
        Move(_startRaceFollowTarget, _reversedStartRaceFollowTarget);
        Move(_startRaceMultiLookAtTarget, _reversedStartRaceMultiLookAtTarget);
        Move(_startRaceMultiFollowTarget, _reversedStartRaceMultiFollowTarget);
        _virtualCameraPropertiesOverrides.ForEach(static change => change.Apply());
        if (_stateDrivenCamera != null)
        {
            // Changes the blend list of the camera itself, so the new styles and times stay in
            // force after Reset.
            _virtualBlendOverrides.ForEach(change => change.Apply(_stateDrivenCamera.Blends));
        }

        static void Move(Transform? target, Transform? to)
        {
            if (target != null && to != null)
            {
                // Copies the position only. The target keeps its rotation and its identity, so
                // cameras that refer to it need no new reference.
                target.Position = to.Position;
            }
        }
    }

    /// <summary>Overrides the targets or the path of a virtual camera; null values change nothing.</summary>
    [Serializable]
    public sealed record VirtualCameraPropertiesOverride(
        VirtualCamera VirtualCameraToOverride,
        Transform? LookAtTargetOverride = null,
        Transform? FollowTargetOverride = null,
        DollyPath? PathOverride = null
    )
    {
        internal void Apply()
        {
            var camera = VirtualCameraToOverride;
            // The present target is the fallback, so an override may replace just one of the two.
            camera.LookAtTarget = LookAtTargetOverride.OrNull() ?? camera.LookAtTarget;
            camera.FollowTarget = FollowTargetOverride.OrNull() ?? camera.FollowTarget;
            if (PathOverride != null)
            {
                // A path has an effect only on a camera with a TrackedDolly; for others it is
                // ignored.
                camera.GetComponent<TrackedDolly>().OrNull()?.Path = PathOverride;
            }
        }
    }

    /// <summary>Overrides the style and time of the listed blends between two cameras.</summary>
    [Serializable]
    public sealed record VirtualBlendOverride(string From, string To, Ease Style, float Time)
    {
        internal void Apply(List<CameraBlend> blends)
        {
            // Entries are replaced during the pass, which a foreach over the list would not
            // permit, hence the index.
            for (var i = 0; i < blends.Count; i++)
            {
                // Both names must match in this order: an override from A to B leaves the blend
                // from B to A alone. If several entries match, each one is replaced.
                if (blends[i].From == From && blends[i].To == To)
                {
                    blends[i] = new CameraBlend(From, To, Style, Time);
                }
            }
        }
    }
}
