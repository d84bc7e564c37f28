namespace Zipvale.Engine;

/// <summary>How a tween loops.</summary>
public enum LoopKind
{
    /// <summary>Each loop starts from the beginning.</summary>
    Restart,

    /// <summary>Alternates direction.</summary>
    BackAndForth,

    /// <summary>Each loop continues from the last end value; a sequence begins anew instead.</summary>
    Further,
}

/// <summary>
/// A change over time that runs by itself, from the frame after it was made. It reads its start values when it first
/// runs. Unless <see cref="KeepAlive"/> is set it is removed once it has completed.
/// </summary>
public abstract class Tween
{
    /// <summary>The ease of tweens that set none.</summary>
    public const Ease DefaultEase = Ease.OutQuad;

    private Action? _started;
    private Action? _played;
    private Action? _updated;
    private Action? _looped;
    private Action? _completed;
    private Func<float, float>? _customEase;
    private Ease _ease = DefaultEase;
    private float _overshoot = Easing.DefaultOvershoot;
    private float _period;
    private float _delay;
    private int _loops = 1;
    private int _loopsDone;
    private bool _isKept;

    private readonly int _madeInFrame = Time.FrameCount;
    private bool _isPlayDue = true;

    /// <summary>The elapsed time, including the delay.</summary>
    private float _elapsed;

    protected Tween(EngineObject? target)
    {
        Target = target;
        Id = target;
        Tweens.Add(this);
    }

    /// <summary>The tween ends silently when this is destroyed.</summary>
    public EngineObject? Target { get; }

    /// <summary>Any object or string that identifies a group of tweens; by default the tween's target.</summary>
    public object? Id { get; private set; }

    public bool IsPlaying { get; private set; } = true;

    /// <summary>False once the tween was removed.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsComplete { get; private set; }

    /// <summary>True once the tween has read its start values.</summary>
    public bool HasStarted { get; private set; }

    public bool IsUnscaled { get; private set; }

    /// <summary>Length of one loop in seconds.</summary>
    public float Duration { get; private protected set; }

    /// <summary>Length of everything: delay and all loops; infinite for an endless tween.</summary>
    public float TotalDuration => _delay + (_loops < 0 ? float.PositiveInfinity : Duration * _loops);

    /// <summary>Whether the tween is part of a sequence, which advances it instead of the frame loop.</summary>
    internal bool IsNested => Parent is not null;

    /// <summary>Whether a pause in a callback has kept the tween from arriving where it was moved last.</summary>
    internal bool IsHeld { get; private protected set; }

    private protected Sequence? Parent { get; private set; }

    private protected int Rewinds { get; private set; }

    protected LoopKind LoopKind { get; private set; }

    public Tween SetEase(Ease ease, float overshoot = Easing.DefaultOvershoot, float period = 0)
    {
        (_ease, _overshoot, _period, _customEase) = (ease, overshoot, period, null);
        return this;
    }

    /// <summary>Sets a custom ease, which maps normalised time to progress.</summary>
    public Tween SetEase(Func<float, float> ease)
    {
        _customEase = ease;
        return this;
    }

    /// <summary>Sets how many times the tween runs; -1 repeats it forever.</summary>
    public Tween SetLoops(int loops, LoopKind kind = LoopKind.Restart)
    {
        (_loops, LoopKind) = (loops == 0 ? 1 : loops, kind);
        return this;
    }

    public Tween SetDelay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    public Tween SetId(object? id)
    {
        Id = id;
        return this;
    }

    /// <summary>Runs in unscaled time.</summary>
    public Tween SetUnscaled(bool isUnscaled = true)
    {
        IsUnscaled = isUnscaled;
        return this;
    }

    /// <summary>Keeps the tween after its end, so that it can be rewound and played again.</summary>
    public Tween KeepAlive()
    {
        _isKept = true;
        return this;
    }

    /// <summary>Called once, when the tween first runs.</summary>
    public Tween OnStart(Action callback) => With(ref _started, callback);

    /// <summary>Called each time the tween begins to run: at the start, and again after a pause or a rewind.</summary>
    public Tween OnPlay(Action callback) => With(ref _played, callback);

    public Tween OnUpdate(Action callback) => With(ref _updated, callback);

    /// <summary>Called at the end of each loop.</summary>
    public Tween OnLoop(Action callback) => With(ref _looped, callback);

    /// <summary>Called after the last loop.</summary>
    public Tween OnComplete(Action callback) => With(ref _completed, callback);

    public void Play()
    {
        if (IsAlive && !IsPlaying && !IsComplete)
        {
            IsPlaying = true;
            _isPlayDue = true;
        }
    }

    public void Pause()
    {
        Tweens.ForgetPause(this);
        IsPlaying = false;
    }

    /// <summary>Restores the start values and pauses. A tween that has never run changes nothing.</summary>
    public void Rewind()
    {
        if (!IsAlive)
        {
            return;
        }

        if (HasStarted)
        {
            RestoreStart();
        }

        Tweens.ForgetPause(this);
        Rewinds++;
        IsHeld = false;
        IsPlaying = false;
        IsComplete = false;
        _elapsed = 0;
        _loopsDone = 0;
    }

    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <summary>Jumps to the end and calls the callbacks. An endless tween is left as it is.</summary>
    public void Complete()
    {
        if (!IsAlive || IsComplete || _loops < 0)
        {
            return;
        }

        var rewinds = Rewinds;
        do
        {
            IsPlaying = true;
            MoveTo(TotalDuration);
            // A callback that pauses the tween does not stop the jump.
        } while (IsAlive && !IsPlaying && !IsComplete && rewinds == Rewinds);
    }

    /// <summary>Ends the tween at its current value, or after a jump to its end.</summary>
    public void Kill(bool complete = false)
    {
        if (complete)
        {
            Complete();
        }

        IsAlive = false;
        IsPlaying = false;
    }

    /// <summary>
    /// Marks the tween as part of a sequence, in which an endless tween runs only once. Returns its delay, which the
    /// sequence keeps instead.
    /// </summary>
    internal float Nest(Sequence parent)
    {
        if (IsNested || HasStarted)
        {
            throw new InvalidOperationException("Only a new tween can go into a sequence, and only into one.");
        }

        Parent = parent;
        _loops = Math.Max(_loops, 1);
        var delay = _delay;
        _delay = 0;
        return delay;
    }

    /// <summary>Whether the tween was created in this frame; it then starts in the next one.</summary>
    internal bool IsNew => _madeInFrame == Time.FrameCount;

    internal void Advance(float seconds) => MoveTo(_elapsed + seconds);

    /// <summary>Moves the tween to an elapsed time, including the delay.</summary>
    internal void MoveTo(float elapsed)
    {
        _elapsed = elapsed;
        if (elapsed < _delay)
        {
            return;
        }

        if (_isPlayDue)
        {
            _isPlayDue = false;
            _played?.Invoke();
        }

        if (!HasStarted)
        {
            HasStarted = true;
            Begin();
            _started?.Invoke();
        }

        Run(elapsed - _delay);
    }

    /// <summary>Called when the tween first runs: reads the start values.</summary>
    protected abstract void Begin();

    /// <summary>Applies the value at a time of the loop, from 0 to <see cref="Duration"/>.</summary>
    protected abstract void Apply(float time, int loop);

    /// <summary>Applies the start values.</summary>
    private protected virtual void RestoreStart() => Apply(0, 0);

    protected float Eased(float time) =>
        _customEase is null
            ? Easing.Evaluate(_ease, time, Duration, _overshoot, _period)
            : _customEase(Duration <= 0 ? 1 : Math.Clamp(time / Duration, 0, 1));

    private void Run(float time)
    {
        // Subtracting the delay may have rounded the time down.
        var isOver = _loops > 0 && (time >= Duration * _loops || _elapsed >= TotalDuration);
        var loop =
            isOver ? _loops - 1
            : Duration > 0 ? (int)(time / Duration)
            : 0;
        var rewinds = Rewinds;
        IsHeld = false;
        while (_loopsDone < loop && TryGoOn(rewinds))
        {
            EndLoop();
        }

        if (!TryGoOn(rewinds))
        {
            return;
        }

        if (!isOver)
        {
            // A sequence that runs backwards also moves complete tweens back.
            IsComplete = false;
            _loopsDone = loop;
        }

        var within = isOver ? Duration : time - loop * Duration;
        var wasComplete = IsComplete;
        Apply(IsWayBack(loop) ? Duration - within : within, loop);
        if (!IsAlive || IsComplete != wasComplete)
        {
            // A callback has ended the tween.
            return;
        }

        _updated?.Invoke();
        if (!isOver || IsHeld || IsComplete || !IsAlive || rewinds != Rewinds)
        {
            return;
        }

        _loopsDone++;
        _looped?.Invoke();
        if (!IsAlive || rewinds != Rewinds)
        {
            return;
        }

        IsComplete = true;
        IsPlaying = false;
        IsAlive = _isKept || IsNested;
        _completed?.Invoke();
    }

    private void EndLoop()
    {
        var rewinds = Rewinds;
        Apply(IsWayBack(_loopsDone) ? 0 : Duration, _loopsDone);
        if (IsAlive && !IsComplete && !IsHeld && rewinds == Rewinds)
        {
            _loopsDone++;
            _looped?.Invoke();
        }
    }

    /// <summary>Whether a loop leads back from the end to the start.</summary>
    private protected bool IsWayBack(int loop) => LoopKind == LoopKind.BackAndForth && loop % 2 == 1;

    /// <summary>
    /// Returns false if a callback has killed, rewound or paused the tween, or paused the sequence around it. After a
    /// pause, which sets <see cref="IsHeld"/>, what is left of the current move still follows.
    /// </summary>
    private protected bool TryGoOn(int rewinds)
    {
        var isOff = !IsAlive || rewinds != Rewinds;
        IsHeld = !isOff && (IsHeld || IsPaused);
        return !isOff && !IsHeld;
    }

    private bool IsPaused => Parent?.IsPaused ?? !IsPlaying;

    private Tween With(ref Action? list, Action callback)
    {
        list += callback;
        return this;
    }
}
