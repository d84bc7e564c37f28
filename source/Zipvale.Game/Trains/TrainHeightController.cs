/*
 * Eases the local Y of a follow anchor from its present value to a target height. Init has to run
 * first: it connects the timer's callbacks and records the height that Reset and
 * ResetHeightTransition go back to. StartHeightTransition sets both end points and starts the
 * timer, Update advances it, and the callbacks write the heights.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Raises and lowers the point of a train that the race camera follows: lower in a tunnel, and back.</summary>
public class TrainHeightController : Component
{
    private const float DefaultHeight = 15;

    internal Transform? _trainFollowTargetAnchor;

    private readonly Timer _heightTransitionTimer = new(0) { IsHandlingPauseManager = true };
    private float _initialHeight = DefaultHeight;
    private float _lerpStartHeight = DefaultHeight;
    private float _targetHeight = DefaultHeight;
    private Ease _currentEase = Ease.Linear;

    /// <summary>
    /// Without an anchor, reading gives the initial height and writing does nothing, so transitions
    /// run without effect.
    /// </summary>
    private float Height
    {
        get => _trainFollowTargetAnchor == null ? _initialHeight : _trainFollowTargetAnchor.LocalPosition.Y;
        set
        {
            if (_trainFollowTargetAnchor != null)
            {
                _trainFollowTargetAnchor.LocalPosition = _trainFollowTargetAnchor.LocalPosition with { Y = value };
            }
        }
    }

    /// <summary>Stores the anchor's current height as the one to return to.</summary>
    public void Init()
    {
        _heightTransitionTimer.OnUpdate = OnHeightTimerUpdate;
        _heightTransitionTimer.OnDone = OnHeightTimerDone;
        _initialHeight = Height;
    }

    public void StartHeightTransition(float duration, Ease ease, float targetHeight)
    {
        _targetHeight = targetHeight;
        // Read from the anchor, so a transition that interrupts another goes on from the height
        // reached so far, without a jump.
        _lerpStartHeight = Height;
        if (!Interpolation.IsNear(_lerpStartHeight, _targetHeight))
        {
            _currentEase = ease;
            _heightTransitionTimer.Start(duration);
        }
    }

    public void ResetHeightTransition(float duration, Ease ease) =>
        StartHeightTransition(duration, ease, _initialHeight);

    public void Reset()
    {
        // Stopped first, so that no later timer update overwrites the restored height.
        _heightTransitionTimer.Stop();
        Height = _initialHeight;
    }

    protected override void Update() => _heightTransitionTimer.Update();

    private void OnHeightTimerUpdate() =>
        Height = Interpolation.Lerp(
            _lerpStartHeight,
            _targetHeight,
            Easing.Evaluate(_currentEase, _heightTransitionTimer.Ratio)
        );

    /// <summary>
    /// Sets the exact target, whatever ratio the last update had.
    /// </summary>
    private void OnHeightTimerDone() => Height = _targetHeight;
}
