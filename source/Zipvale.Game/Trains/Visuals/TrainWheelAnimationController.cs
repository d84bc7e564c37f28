/*
 * Sends one animation state and one speed multiplier to a list of wheel animators. OnCreate hashes
 * the two names, which has to happen before any animator is addressed, and Init adds the model's
 * own animators. TrainVisual may append those of menu wagons, which then follow the same calls.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Turns the wheels of a train with its speed, and in menus those of its wagons too.</summary>
public class TrainWheelAnimationController : Component
{
    public const string WHEEL_ANIMATION_NAME = "WheelAnimation";
    /// <summary>
    /// VehicleMotion reads this parameter back from an animator to get its speed, so the name links
    /// both classes.
    /// </summary>
    public const string SPEED_MULTIPLIER_PARAMETER_NAME = "SpeedMultiplier";

    /// <summary>Marks an id that has not been computed yet.</summary>
    private const int UnknownId = int.MaxValue;

    internal List<Animator> _wheelAnimators = [];

    private int _wheelAnimStateId = UnknownId;
    private int _speedMultiplierParameterId = UnknownId;

    public List<Animator> WheelAnimatorList { get; } = [];

    /// <summary>
    /// Appends instead of replacing, which keeps animators that were added from outside.
    /// </summary>
    public void Init() => WheelAnimatorList.AddRange(_wheelAnimators);

    public void StartWheelAnimation()
    {
        foreach (var animator in WheelAnimatorList)
        {
            if (animator != null)
            {
                animator.Play(_wheelAnimStateId);
            }
        }
    }

    public void UpdateSpeedMultiplier(float multiplier)
    {
        foreach (var animator in WheelAnimatorList)
        {
            if (animator != null)
            {
                animator.SetFloat(_speedMultiplierParameterId, multiplier);
            }
        }
    }

    public void Reset() => UpdateSpeedMultiplier(0);

    protected override void OnCreate()
    {
        _wheelAnimStateId = Animator.HashOf(WHEEL_ANIMATION_NAME);
        _speedMultiplierParameterId = Animator.HashOf(SPEED_MULTIPLIER_PARAMETER_NAME);
    }

    protected override void OnDestroyed() => WheelAnimatorList.Clear();
}
