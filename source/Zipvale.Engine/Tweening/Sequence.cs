namespace Zipvale.Engine;

/// <summary>
/// Tweens, pauses and callbacks one after the other or side by side. No parts can be added once it has started. Its
/// ease applies to the sequence as a whole. One that runs back and forth calls its callbacks on both ways.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Part> _parts = [];
    private float _lastStart;
    private float _lastTime;
    private int _loop;

    public Sequence(EngineObject? target = null)
        : base(target) => SetEase(Ease.Linear);

    /// <summary>Whether it is running back, by its own loops or by those of the sequence around it.</summary>
    private bool IsBack => (LoopKind == LoopKind.BackAndForth && _loop % 2 == 1) != (Parent?.IsBack ?? false);

    /// <summary>Where its last loop ends.</summary>
    private float EndPoint => LoopKind == LoopKind.BackAndForth && _loop % 2 == 1 ? 0 : Duration;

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

        tween.Nest(this);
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
        IsHeld = false;
        if (loop != _loop || time == 0 && _lastTime > 0 && LoopKind == LoopKind.Restart && !IsBack)
        {
            _loop = loop;
            if (LoopKind == LoopKind.BackAndForth)
            {
                TurnRound(loop % 2 == 1 ? Duration : 0);
            }
            else
            {
                StartAnew();
            }
        }

        var rewinds = Rewinds;
        var now = Eased(time) * Duration;
        if (now >= _lastTime)
        {
            RunTo(now);
        }
        else
        {
            RunBackTo(now);
        }

        if (!IsHeld && rewinds == Rewinds)
        {
            _lastTime = now;
        }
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
        var rewinds = Rewinds;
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

    private void RunBackTo(float now)
    {
        var rewinds = Rewinds;
        for (var i = _parts.Count - 1; i >= 0; i--)
        {
            var part = _parts[i];
            var isDue = part.Tween is null
                ? !part.IsCalled && IsBack && part.Start >= now
                : part.Tween is { IsAlive: true, HasStarted: true, Target: not { IsDestroyed: true } }
                    && part.End > now;
            if (isDue && !Run(part, MathF.Max(now - part.Start, 0), rewinds))
            {
                return;
            }
        }
    }

    /// <summary>Returns false, and does nothing, if the callback of an earlier part has interrupted the sequence.</summary>
    private bool Run(Part part, float time, int rewinds)
    {
        if (IsInterrupted(rewinds))
        {
            IsHeld = rewinds == Rewinds;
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

    /// <summary>Lets all callbacks come again, except those at the turning point, which has just been reached.</summary>
    private void TurnRound(float? turningPoint)
    {
        foreach (var part in _parts)
        {
            part.IsCalled = part.Start == turningPoint;
            if (part.Tween is Sequence sequence)
            {
                sequence.TurnRound(
                    part.End == turningPoint ? sequence.EndPoint
                    : part.Start == turningPoint && !sequence.HasDelay ? 0
                    : null
                );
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

        public float Length => Tween?.TotalDuration ?? 0;

        public float End => Start + Length;

        public bool ComesBefore(Part other) =>
            Start < other.Start || Start == other.Start && Callback is not null && other.Tween is not null;
    }
}
