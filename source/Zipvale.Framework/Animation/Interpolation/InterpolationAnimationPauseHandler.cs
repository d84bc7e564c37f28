namespace Zipvale.Framework;

/// <summary>
/// Pauses the tween on its object with the game, if the tween can be paused. One that is created during the pause runs.
/// </summary>
public class InterpolationAnimationPauseHandler : PausableBehaviour
{
    private InterpolationAnimation? _animation;
    private bool _isPaused;

    protected override void OnCreate()
    {
        base.OnCreate();
        _animation = GetComponent<InterpolationAnimation>();
    }

    protected override void OnPaused()
    {
        base.OnPaused();
        if (_animation != null)
        {
            _animation.Pause(true);
            _isPaused = true;
        }
    }

    protected override void OnResumed()
    {
        base.OnResumed();
        if (_isPaused && _animation != null)
        {
            _animation.Pause(false);
            _isPaused = false;
        }
    }
}
