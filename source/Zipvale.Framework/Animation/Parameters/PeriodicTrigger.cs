using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sets a trigger on some animators at random intervals of scaled time.</summary>
public sealed class PeriodicTrigger : Component
{
    internal AnimatorList? _animators;
    internal AnimatorParameter _parameter = new();

    /// <summary>The current interval in seconds; the authored value is the first one.</summary>
    internal float _interval;
    internal float _minInterval;
    internal float _maxInterval;

    private float _timeElapsed;

    protected override void Update()
    {
        base.Update();
        _timeElapsed += Time.DeltaTime;
        if (_timeElapsed >= _interval)
        {
            _interval = Dice.Range(_minInterval, _maxInterval);
            _timeElapsed = 0;
            _animators?.SetTrigger(_parameter);
        }
    }
}
