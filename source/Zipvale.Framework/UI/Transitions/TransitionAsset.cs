using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A transition with its settings. Users make a copy and set its subject.</summary>
public abstract class TransitionAsset : DataAsset, ITransition
{
    internal float _delay;
    internal float _duration;

    private Tween? _tween;

    public event Action<ITransition>? Completed;
    public event Action<ITransition>? Started;
    public event Action<ITransition>? Stopped;
    public event Action<ITransition, float>? Updated;

    public virtual float Delay
    {
        get => _delay;
        set => _delay = value;
    }

    public virtual float Duration
    {
        get => _duration;
        set => _duration = value;
    }

    [field: NotStored]
    public virtual EngineObject? Subject { get; set; }

    protected bool IsRunning => _tween is { IsAlive: true, IsComplete: false };

    /// <summary>Jumps to the end of a running animation; otherwise, only raises <see cref="Completed"/>.</summary>
    public virtual void CompleteTransition()
    {
        if (IsRunning)
        {
            _tween!.Complete();
        }
        else
        {
            OnCompleted();
        }
    }

    public virtual void StartTransition()
    {
        // Two animations at once would conflict.
        End();
        _tween = Animate();
        _tween?.SetDelay(Delay).OnComplete(Finish);
        OnStarted();
    }

    public virtual void StopTransition()
    {
        End();
        OnStopped();
    }

    /// <summary>Creates the animation; null when the subject does not support it.</summary>
    protected abstract Tween? Animate();

    protected void OnCompleted() => Completed?.Invoke(this);

    protected void OnStarted() => Started?.Invoke(this);

    protected void OnStopped() => Stopped?.Invoke(this);

    protected void OnUpdated(float progress) => Updated?.Invoke(this, progress);

    protected virtual void Finish()
    {
        _tween = null;
        OnCompleted();
    }

    /// <summary>Stops the animation and leaves the subject as it is at that moment.</summary>
    protected virtual void End()
    {
        _tween?.Kill();
        _tween = null;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _tween?.Kill();
        _tween = null;
    }
}
