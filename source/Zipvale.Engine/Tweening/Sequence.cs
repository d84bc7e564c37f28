namespace Zipvale.Engine;

/// <summary>
/// Tweens, pauses and callbacks one after the other or side by side. No parts can be added once it has started. Its
/// ease applies to the sequence as a whole.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Part> _parts = [];
    private float _lastStart;
    private float _lastTime;
    private int _loop;

    public Sequence(EngineObject? target = null)
        : base(target) => SetEase(Ease.Linear);

    /// <summary>Adds a tween that begins when everything before it has ended.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Adds a tween that begins together with the part that was added last.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    /// <summary>Adds a tween that begins at a time, in seconds from the start of the sequence.</summary>
    public Sequence Insert(float time, Tween tween)
    {
        if (HasStarted)
        {
            Log.Warning("A sequence that has begun takes no more tweens: the new one runs by itself.", Target);
            return this;
        }

        tween.Nest();
        _lastStart = time;
        Duration = MathF.Max(Duration, time + tween.TotalDuration);
        Add(new Part(time, tween, null));
        return this;
    }

    public Sequence AppendInterval(float seconds)
    {
        _lastStart = Duration;
        Duration += seconds;
        return this;
    }

    public Sequence AppendCallback(Action callback) => InsertCallback(Duration, callback);

    /// <summary>Adds a callback at a time. It is called before the tweens that begin at the same moment.</summary>
    public Sequence InsertCallback(float time, Action callback)
    {
        if (!HasStarted)
        {
            _lastStart = time;
            Duration = MathF.Max(Duration, time);
            Add(new Part(time, null, callback));
        }

        return this;
    }

    protected override void Begin() { }

    protected override void Apply(float time, int loop)
    {
        if (loop != _loop || time == 0 && _lastTime > 0 && LoopKind == LoopKind.Restart)
        {
            _loop = loop;
            if (LoopKind != LoopKind.BackAndForth)
            {
                StartAnew();
            }
        }

        var now = Eased(time) * Duration;
        if (now >= _lastTime)
        {
            RunTo(now);
        }
        else
        {
            RunBackTo(now);
        }

        _lastTime = now;
    }

    /// <summary>Rewinds the parts and calls no callbacks: those at the start follow when the sequence plays.</summary>
    private protected override void RestoreStart()
    {
        _loop = 0;
        StartAnew();
    }

    /// <summary>
    /// Inserts a part by its time. At equal times, callbacks come before tweens, each in the order of adding.
    /// </summary>
    private void Add(Part part)
    {
        var index = _parts.Count;
        while (index > 0 && part.ComesBefore(_parts[index - 1]))
        {
            index--;
        }

        _parts.Insert(index, part);
    }

    private void RunTo(float now)
    {
        foreach (var part in _parts)
        {
            if (part.Start > now || !IsAlive)
            {
                return;
            }

            if (part.Tween is { } tween)
            {
                if (tween is { IsAlive: true, IsComplete: false, Target: not { IsDestroyed: true } })
                {
                    tween.MoveTo(now >= part.End ? tween.TotalDuration : now - part.Start);
                }
            }
            else if (!part.IsCalled)
            {
                part.IsCalled = true;
                part.Callback!();
            }
        }
    }

    private void RunBackTo(float now)
    {
        for (var i = _parts.Count - 1; i >= 0; i--)
        {
            var part = _parts[i];
            if (
                part.Tween is { IsAlive: true, HasStarted: true, Target: not { IsDestroyed: true } } tween
                && part.End > now
            )
            {
                tween.MoveTo(MathF.Max(now - part.Start, 0));
            }
        }
    }

    private void StartAnew()
    {
        for (var i = _parts.Count - 1; i >= 0; i--)
        {
            _parts[i].IsCalled = false;
            if (_parts[i].Tween is { Target: not { IsDestroyed: true } } tween)
            {
                tween.Rewind();
            }
        }

        _lastTime = 0;
    }

    private sealed record Part(float Start, Tween? Tween, Action? Callback)
    {
        public bool IsCalled { get; set; }

        public float End => Start + (Tween?.TotalDuration ?? 0);

        public bool ComesBefore(Part other) =>
            Start < other.Start || Start == other.Start && Callback is not null && other.Tween is not null;
    }
}
