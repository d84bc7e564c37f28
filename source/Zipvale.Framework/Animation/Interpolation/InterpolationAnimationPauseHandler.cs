namespace Zipvale.Framework;

/// <summary>Holds the tween beside it while the game is paused, if it may be held.</summary>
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
