namespace Zipvale.Engine;

/// <summary>
/// Tweens, pauses and callbacks one after the other or side by side. No parts can be added once it has started. Its
/// ease applies to the sequence as a whole. One that runs back and forth calls its callbacks on both ways.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Part> _parts = [];
    private float _lastStart;
    private int _loop;

    /// <summary>The time that the parts have reached; infinite while a pass has not entered the sequence yet.</summary>
    private float _place = float.NegativeInfinity;

    public Sequence(EngineObject? target = null)
        : base(target) => SetEase(Ease.Linear);

    /// <summary>Whether it is running back, by its own loops or by those of the sequence around it.</summary>
    private bool IsBack => IsWayBack(_loop) != IsParentBack;

    private bool IsParentBack => Parent is { IsBack: true };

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

        _lastStart = time;
        var part = new Part(time + tween.Nest(this), tween, null);
        Duration = MathF.Max(Duration, part.End);
        Add(part);
        return this;
    }

    public Sequence AppendInterval(float seconds)
    {
        _lastStart = Duration;
        Duration += seconds;
        return this;
    }

    public Sequence AppendCallback(Action callback) => InsertCallback(Duration, callback);

    /// <summary>Adds a callback at a time. It is called before the longer parts that begin at the same moment.</summary>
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
        var rewinds = Rewinds;
        while (loop < _loop)
        {
            // The sequence around this one runs back: go on from the start of this loop to the end of the one before. If
            // only its ease swings back, wait at the start.
            MoveParts(IsWayBack(_loop) ? Duration : 0);
            if (!IsParentBack || !TryGoOn(rewinds))
            {
                return;
            }

            BeginLoop(_loop - 1);
            if (LoopKind != LoopKind.BackAndForth)
            {
                // This goes against the pass, and so calls none of the sequence's callbacks.
                MoveParts(Duration);
                BeginPass(float.PositiveInfinity);
            }
        }

        if (loop > _loop)
        {
            BeginLoop(loop);
        }

        MoveParts(Eased(time) * Duration);
    }

    /// <summary>Rewinds the parts and calls no callbacks: those at the start follow when the sequence plays.</summary>
    private protected override void RestoreStart()
    {
        _loop = 0;
        StartAnew();
    }

    /// <summary>
    /// Inserts a part by its time. At equal times, parts without length come before the others, each in the order of
    /// adding.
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

    private void MoveParts(float now)
    {
        var rewinds = Rewinds;
        if (now >= _place)
        {
            RunTo(now, rewinds);
        }
        else
        {
            RunBackTo(now, rewinds);
        }

        if (!IsHeld && rewinds == Rewinds)
        {
            _place = now;
        }
    }

    private void RunTo(float now, int rewinds)
    {
        foreach (var part in _parts)
        {
            if (part.Start > now)
            {
                return;
            }

            var isDue = part.Tween is null
                ? !part.IsCalled && !IsBack
                : part.Tween is { IsAlive: true, IsComplete: false, Target: not { IsDestroyed: true } };
            if (isDue && !Run(part, now >= part.End ? part.Length : now - part.Start, rewinds))
            {
                return;
            }
        }
    }

    private void RunBackTo(float now, int rewinds)
    {
        for (var i = _parts.Count - 1; i >= 0; i--)
        {
            var part = _parts[i];
            var isDue = part.Tween is null
                ? !part.IsCalled && IsBack && part.Start >= now
                : part.Tween is { IsAlive: true, Target: not { IsDestroyed: true } }
                    && part.Start <= _place
                    && part.End >= now;
            if (isDue && !Run(part, MathF.Max(now - part.Start, 0), rewinds))
            {
                return;
            }
        }
    }

    /// <summary>Returns false, and does nothing, if the callback of an earlier part has interrupted the sequence.</summary>
    private bool Run(Part part, float time, int rewinds)
    {
        if (!TryGoOn(rewinds))
        {
            return false;
        }

        if (part.Tween is { } tween)
        {
            tween.MoveTo(time);
            IsHeld = tween.IsHeld;
        }
        else
        {
            part.IsCalled = true;
            part.Callback!();
        }

        return true;
    }

    private void BeginLoop(int loop)
    {
        _loop = loop;
        if (LoopKind == LoopKind.BackAndForth)
        {
            BeginPass(_place);
        }
        else
        {
            StartAnew();
        }
    }

    private void StartAnew()
    {
        for (var i = _parts.Count - 1; i >= 0; i--)
        {
            if (_parts[i].Tween is { Target: not { IsDestroyed: true } } tween)
            {
                tween.Rewind();
            }
        }

        BeginPass(float.NegativeInfinity);
    }

    /// <summary>
    /// Begins to run through the parts in one direction. A pass calls each callback once, when it reaches its time, but
    /// not those where it begins: the pass before has ended with them. An infinite `from` lies before the first or behind
    /// the last part, so that all are called.
    /// </summary>
    private void BeginPass(float from)
    {
        _place = from;
        foreach (var part in _parts)
        {
            part.IsCalled = part.Start == from;
            if (part.Tween is Sequence inner)
            {
                // A pass from behind enters a part at its end. After a last loop that led back, its parts begin there.
                inner.BeginPass(
                    from < part.Start ? float.NegativeInfinity
                    : from <= part.End ? inner._place
                    : inner.IsWayBack(inner._loop) ? float.NegativeInfinity
                    : float.PositiveInfinity
                );
            }
        }
    }

    private sealed record Part(float Start, Tween? Tween, Action? Callback)
    {
        public bool IsCalled { get; set; }

        public float Length => Tween?.TotalDuration ?? 0;

        public float End => Start + Length;

        public bool ComesBefore(Part other) =>
            Start < other.Start || Start == other.Start && Length == 0 && other.Length > 0;
    }
}
