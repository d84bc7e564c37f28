/*
 * Plays one stunt at a time by turning an anchor through a full circle with a tween. Init builds a
 * shuffle bag from the possible stunts; PlayStuntAnimation draws from it and passes the stunt to
 * PlaySpecificStuntAnimation, which can also be called directly. CurrentStuntType doubles as the
 * busy flag: it is set when a tween starts and cleared on completion, Reset or CleanUp.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Lets a train roll, flip and spin in the air.</summary>
public class TrainBodyAnimationController : Component
{
    public enum eStuntType
    {
        NONE = 0,
        BARREL_LEFT = 1,
        BARREL_RIGHT = 2,
        FRONT_FLIP = 3,
        BACK_FLIP = 4,
        THREE_SIXTY_LEFT = 5,
        THREE_SIXTY_RIGHT = 6,
    }

    /// <summary>Lower limit for the velocity that sets a stunt's duration: at rest the stunt would never end.</summary>
    private const float SlowestVelocity = 1;

    private const float StuntVoiceOverCooldown = 10;

    /// <summary>
    /// Degrees around each axis. NONE has no entry, so a request for it starts no tween.
    /// </summary>
    private static readonly Dictionary<eStuntType, Vector3> s_angles = new()
    {
        [eStuntType.BARREL_LEFT] = new Vector3(0, 0, -360),
        [eStuntType.BARREL_RIGHT] = new Vector3(0, 0, 360),
        [eStuntType.FRONT_FLIP] = new Vector3(360, 0, 0),
        [eStuntType.BACK_FLIP] = new Vector3(-360, 0, 0),
        [eStuntType.THREE_SIXTY_LEFT] = new Vector3(0, -360, 0),
        [eStuntType.THREE_SIXTY_RIGHT] = new Vector3(0, 360, 0),
    };

    internal Transform? _animationAnchor;
    internal List<eStuntType> _possibleStunts = [];

    private ProbabilityShuffleBag<eStuntType>? _probabilityShuffleBag;
    private Tween? _stuntTweener;

    /// <summary>The stunt that plays; NONE at all other times.</summary>
    [field: NotStored]
    public eStuntType CurrentStuntType { get; private set; }

    /// <summary>
    /// Faster trains turn faster: velocity 4 gives 0.6 / (4 * 0.25) = 0.6 seconds, velocity 8 gives
    /// 0.3, and 1 or less gives 2.4.
    /// </summary>
    public static float GetStuntDuration(float currentVelocity) =>
        0.6f / (MathF.Max(currentVelocity, SlowestVelocity) * 0.25f);

    public void Init() =>
        _probabilityShuffleBag =
            _possibleStunts.Count > 0 ? new ProbabilityShuffleBag<eStuntType>(_possibleStunts) : null;

    /// <summary>Plays a random stunt of the train, unless one is already playing.</summary>
    public void PlayStuntAnimation(float currentVelocity, bool isHuman)
    {
        // A request during a stunt is dropped, not queued.
        if (CurrentStuntType != eStuntType.NONE || _possibleStunts.Count == 0 || _probabilityShuffleBag is null)
        {
            return;
        }

        PlaySpecificStuntAnimation(_probabilityShuffleBag.GetNext(), currentVelocity);
        if (isHuman)
        {
            CustomVOController.PlayVoiceOver(VOUtilities.GetRandomStuntVO(), timerDelay: StuntVoiceOverCooldown);
        }
    }

    /// <summary>Cancels a running stunt and starts this one.</summary>
    public void PlaySpecificStuntAnimation(eStuntType stuntType, float currentVelocity)
    {
        // Has to come before the new stunt is recorded, because OnStuntCompleted, the old tween's
        // callback, clears the stunt type and straightens the anchor.
        _stuntTweener?.Kill(complete: true);
        _stuntTweener = null;
        if (_animationAnchor == null || !s_angles.TryGetValue(stuntType, out var angles))
        {
            return;
        }

        CurrentStuntType = stuntType;
        _stuntTweener = _animationAnchor
            .TurnBy(angles, GetStuntDuration(currentVelocity))
            .SetEase(Ease.OutQuad)
            .OnComplete(OnStuntCompleted);
    }

    public void Reset()
    {
        // The tween is cut off in mid-turn here, so the completion step is called directly to
        // straighten the anchor.
        _stuntTweener?.Kill();
        OnStuntCompleted();
    }

    /// <summary>
    /// Leaves the anchor's pose as it is, unlike Reset. Random stunts then stay off until Init
    /// builds a new bag.
    /// </summary>
    public void CleanUp()
    {
        _stuntTweener?.Kill();
        _stuntTweener = null;
        _probabilityShuffleBag = null;
        CurrentStuntType = eStuntType.NONE;
    }

    protected override void OnDestroyed() => CleanUp();

    private void OnStuntCompleted()
    {
        _stuntTweener = null;
        CurrentStuntType = eStuntType.NONE;
        if (_animationAnchor != null)
        {
            // The anchor's rest pose is taken to be the identity; any other local offset would be
            // lost after the first stunt.
            _animationAnchor.LocalPosition = Vector3.Zero;
            _animationAnchor.LocalRotation = Quaternion.Identity;
            _animationAnchor.LocalScale = Vector3.One;
        }
    }
}
