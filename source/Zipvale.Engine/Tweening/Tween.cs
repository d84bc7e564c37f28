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
    private bool _isKept;

    private readonly int _madeInFrame = Time.FrameCount;
    private bool _isPlayDue = true;

    private Sequence? _parent;

    /// <summary>The time of the sequence at which the tween's delay begins.</summary>
    private float _offset;

    /// <summary>
    /// What is left to do until the tween has arrived at <see cref="_plannedTime"/>. If a callback pauses the tween, the
    /// rest waits here; if it rewinds or kills the tween, the rest is dropped. The steps of a part wait in the outermost
    /// sequence, or in the tween whose <see cref="Complete"/> is running.
    /// </summary>
    private readonly Queue<Step> _steps = [];

    /// <summary>
    /// The time up to which all steps are planned, including the delay; for a part, it is a time of the sequence. Minus
    /// infinity before the first move, and infinity once the end is planned.
    /// </summary>
    private float _plannedTime = float.NegativeInfinity;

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
    public float Duration
    {
        get;
        private protected set => field = Math.Max(value, 0);
    }

    /// <summary>Whether the tween is part of a sequence, which advances it instead of the frame loop.</summary>
    internal bool IsNested => _parent is not null;

    protected LoopKind LoopKind { get; private set; }

    /// <summary>When the first loop begins, after the delay. For a part of a sequence, as a time of the sequence.</summary>
    private float Start => _offset + _delay;

    /// <summary>When the last loop ends; infinite for an endless tween.</summary>
    internal float End => Start + Length;

    /// <summary>Length of all loops.</summary>
    private float Length => _loops < 0 ? float.PositiveInfinity : Duration * _loops;

    /// <summary>Whether nothing more may happen to the tween. Outside sequences, the frame loop looks at the target.</summary>
    private bool IsOff => !IsAlive || _parent is not null && (Target is { IsDestroyed: true } || _parent.IsOff);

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

    /// <summary>A sequence makes room only for a delay that was set before the tween was added.</summary>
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

    /// <summary>
    /// Called each time the tween begins to run: at the start, after a rewind, and after a pause before its end. If a
    /// callback has paused the tween, what was left of that frame comes first.
    /// </summary>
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

        RestoreStart();
        Tweens.ForgetPause(this);
        IsPlaying = false;
    }

    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <summary>
    /// Jumps to the end and calls the callbacks. An endless tween is left as it is. A part of a sequence stays at its
    /// end until the sequence runs back or begins its next loop.
    /// </summary>
    public void Complete()
    {
        if (!IsAlive || _loops < 0)
        {
            return;
        }

        TakeOverSteps();
        Plan(_plannedTime, float.PositiveInfinity, isSilent: false, _steps);
        // A callback that pauses the tween does not stop the jump.
        while (_steps.TryDequeue(out var step))
        {
            step.Tween.Do(step);
        }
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

    /// <summary>Makes the tween a part of a sequence, in which an endless tween runs only once.</summary>
    internal void Nest(Sequence parent, float offset)
    {
        if (IsNested || HasStarted)
        {
            throw new InvalidOperationException("Only a new tween can go into a sequence, and only into one.");
        }

        (_parent, _offset) = (parent, offset);
        _loops = Math.Max(_loops, 1);
    }

    /// <summary>Whether the tween was created in this frame; it then starts in the next one.</summary>
    internal bool IsNew => _madeInFrame == Time.FrameCount;

    /// <summary>Whether the tween comes first in a sequence. At equal times, those without length do.</summary>
    internal bool ComesBefore(Tween other) =>
        Start < other.Start || Start == other.Start && Length == 0 && other.Length > 0;

    internal void Advance(float seconds)
    {
        Plan(_plannedTime, Math.Max(_plannedTime, 0) + seconds, isSilent: false, _steps);
        while (IsPlaying && _steps.TryDequeue(out var step))
        {
            step.Tween.Do(step);
        }
    }

    /// <summary>
    /// Adds to the steps all that lies on the way from one time to another, forward or backward. In a sequence, they are
    /// times of the sequence. A silent move only changes values.
    /// </summary>
    internal void Plan(float from, float to, bool isSilent, Queue<Step> steps)
    {
        var isForward = to >= from;
        if (isForward)
        {
            // A part that was completed by itself is ahead of its sequence.
            (from, to) = (Math.Max(from, _plannedTime), Math.Max(to, _plannedTime));
        }

        _plannedTime = to < End ? to : float.PositiveInfinity;
        // The whole move lies before the start or after the end.
        var hasNothingToDo = isForward ? to < Start || float.IsPositiveInfinity(from) : from <= Start || to > End;
        if (hasNothingToDo)
        {
            return;
        }

        var (loop, time) = Locate(from);
        var (lastLoop, lastTime) = Locate(to);
        if (isSilent)
        {
            PlanLoop(lastLoop, time, lastTime, isSilent, steps);
            return;
        }

        steps.Enqueue(new Step(this, StepKind.StartMove));
        var (near, far, outside) = isForward
            ? (0f, Duration, float.NegativeInfinity)
            : (Duration, 0f, float.PositiveInfinity);
        for (; loop != lastLoop; loop += isForward ? 1 : -1)
        {
            PlanLoop(loop, time, far, isSilent, steps);
            if (isForward)
            {
                steps.Enqueue(new Step(this, StepKind.EndLoop));
            }

            // A loop that leads back begins where the last one has ended; others are entered from outside.
            time = LoopKind == LoopKind.BackAndForth ? near : outside;
        }

        PlanLoop(lastLoop, time, lastTime, isSilent, steps);
        if (_updated is not null)
        {
            steps.Enqueue(new Step(this, StepKind.Update, _plannedTime));
        }

        if (isForward && to >= End)
        {
            steps.Enqueue(new Step(this, StepKind.EndLoop));
            steps.Enqueue(new Step(this, StepKind.Complete));
        }
    }

    /// <summary>Adds to the steps what lies between two times of a loop. Outside the loop, they are infinite.</summary>
    private protected virtual void PlanLoop(int loop, float from, float to, bool isSilent, Queue<Step> steps)
    {
        var time = Math.Clamp(to, 0, Duration);
        steps.Enqueue(new Step(this, StepKind.Apply, IsWayBack(loop) ? Duration - time : time, loop));
    }

    /// <summary>Called when the tween first runs: reads the start values.</summary>
    protected virtual void Begin() { }

    /// <summary>Applies the value at a time of the loop, from 0 to <see cref="Duration"/>.</summary>
    protected virtual void Apply(float time, int loop) { }

    /// <summary>Lets the tween begin anew, and applies the start values if it has read them.</summary>
    internal virtual void RestoreStart()
    {
        _steps.Clear();
        IsComplete = false;
        _plannedTime = float.NegativeInfinity;
        if (HasStarted && !IsOff)
        {
            Apply(0, 0);
        }
    }

    protected float Eased(float time) =>
        _customEase is null
            ? Easing.Evaluate(_ease, time, Duration, _overshoot, _period)
            : _customEase(Duration <= 0 ? 1 : Math.Clamp(time / Duration, 0, 1));

    /// <summary>Whether a loop leads back from the end to the start.</summary>
    private protected bool IsWayBack(int loop) => LoopKind == LoopKind.BackAndForth && loop % 2 == 1;

    /// <summary>Returns the loop at a time, and the time in this loop, which is infinite outside the tween.</summary>
    private (int Loop, float Time) Locate(float time)
    {
        if (time < Start)
        {
            return (0, float.NegativeInfinity);
        }

        if (time >= End)
        {
            return (_loops - 1, time > End ? float.PositiveInfinity : Duration);
        }

        time -= Start;
        // Rounding must not lead into a loop too many.
        var loop = Duration > 0 ? Math.Min((int)(time / Duration), _loops < 0 ? int.MaxValue : _loops - 1) : 0;
        return (loop, time - loop * Duration);
    }

    /// <summary>Takes over what the sequences around this part still have to do for it, and for the parts within it.</summary>
    private void TakeOverSteps()
    {
        for (var around = _parent; around is not null; around = around._parent)
        {
            for (var i = around._steps.Count; i > 0; i--)
            {
                var step = around._steps.Dequeue();
                (step.Tween.IsWithin(this) ? _steps : around._steps).Enqueue(step);
            }
        }
    }

    private bool IsWithin(Tween other) => this == other || _parent is not null && _parent.IsWithin(other);

    private void Do(Step step)
    {
        if (IsOff)
        {
            return;
        }

        switch (step.Kind)
        {
            case StepKind.StartMove:
                IsComplete = false;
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

                break;
            // A tween that has not read its start values yet is where it begins.
            case StepKind.Apply when HasStarted:
                Apply(step.Time, step.Loop);
                break;
            // If a callback has moved the tween further, only the later update counts. Every update of a part counts,
            // because a sequence's callbacks are updates.
            case StepKind.Update when IsNested || step.Time == _plannedTime:
                _updated?.Invoke();
                break;
            case StepKind.EndLoop:
                _looped?.Invoke();
                break;
            case StepKind.Complete:
                IsComplete = true;
                IsPlaying = false;
                IsAlive = _isKept || IsNested;
                _completed?.Invoke();
                break;
        }
    }

    private Tween With(ref Action? list, Action callback)
    {
        list += callback;
        return this;
    }

    /// <summary>One thing that a tween does on its way. Only `Apply` needs a loop.</summary>
    internal readonly record struct Step(Tween Tween, StepKind Kind, float Time = 0, int Loop = 0);

    internal enum StepKind
    {
        /// <summary>Comes first in each move that is not silent. The first one also calls <see cref="Tween.Begin"/>.</summary>
        StartMove,
        Apply,
        Update,
        EndLoop,
        Complete,
    }
}
