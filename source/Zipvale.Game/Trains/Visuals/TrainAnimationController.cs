/*
 * Passes Init and Reset on to the wheel and body controllers of a model, either of which may be
 * missing.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Holds the animation controllers of a train's model: wheels and body.</summary>
public class TrainAnimationController : Component
{
    internal TrainWheelAnimationController? _trainWheelAnimationController;
    internal TrainBodyAnimationController? _trainBodyAnimationController;

    public TrainWheelAnimationController? WheelController => _trainWheelAnimationController.OrNull();
    public TrainBodyAnimationController? BodyAnimationController => _trainBodyAnimationController.OrNull();

    public void Init()
    {
        WheelController?.Init();
        BodyAnimationController?.Init();
    }

    public void Reset()
    {
        // Has the same effect as the wheel controller's own Reset: the animators keep their state
        // and get a multiplier of 0.
        WheelController?.UpdateSpeedMultiplier(0);
        BodyAnimationController?.Reset();
    }
}
