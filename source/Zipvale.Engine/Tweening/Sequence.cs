namespace Zipvale.Engine;

/// <summary>
/// Tweens, pauses and callbacks one after the other or side by side. No parts can be added once it has started. Its
/// ease applies to the sequence as a whole; where it swings back, parts only change their values. One that runs back and
/// forth calls its callbacks on both ways.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Tween> _parts = [];
    private float _lastStart;

    /// <summary>The time that the parts have reached.</summary>
    private float _place = float.NegativeInfinity;

    /// <summary>The farthest time that they have reached in this loop, from which an ease can swing back.</summary>
    private float _farthest = float.NegativeInfinity;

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

        _lastStart = time;
        tween.Nest(this, time);
        Duration = MathF.Max(Duration, tween.End);
        var index = _parts.Count;
        while (index > 0 && tween.ComesBefore(_parts[index - 1]))
        {
            index--;
        }

        _parts.Insert(index, tween);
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
    public Sequence InsertCallback(float time, Action callback) =>
        // A part without length is updated once whenever the sequence passes it.
        HasStarted ? this : Insert(time, new Sequence().OnUpdate(callback));

    internal override void RestoreStart()
    {
        base.RestoreStart();
        for (var i = _parts.Count - 1; i >= 0; i--)
        {
            _parts[i].RestoreStart();
        }

        _place = _farthest = float.NegativeInfinity;
    }

    /// <summary>
    /// The parts first return silently to the farthest place, if the ease has swung back from there. Only the ground beyond
    /// it is new, and calls callbacks. From there, the ease may swing back again.
    /// </summary>
    private protected override void PlanLoop(int loop, float from, float to, bool isSilent, Queue<Step> steps)
    {
        // After its end, the sequence stays where its ease has ended.
        var place = PlaceAt(loop, MathF.Min(to, Duration));
        if (!isSilent)
        {
            var isForward = to >= from;
            var isBeginning = isForward ? from <= 0 : from >= Duration;
            if (isBeginning)
            {
                _farthest = PlaceAt(loop, from);
            }

            MoveParts(_farthest, isSilent: true, steps);
            var isTowardEnd = isForward != IsWayBack(loop);
            _farthest = isTowardEnd ? MathF.Max(_farthest, place) : MathF.Min(_farthest, place);
            MoveParts(_farthest, isSilent: false, steps);
        }

        MoveParts(place, isSilent: true, steps);
    }

    private void MoveParts(float place, bool isSilent, Queue<Step> steps)
    {
        if (place == _place)
        {
            return;
        }

        var isTowardEnd = place > _place;
        for (var i = 0; i < _parts.Count; i++)
        {
            _parts[isTowardEnd ? i : ^(i + 1)].Plan(_place, place, isSilent, steps);
        }

        _place = place;
    }

    private float PlaceAt(int loop, float time)
    {
        var place = IsWayBack(loop) ? Duration - time : time;
        return float.IsFinite(place) ? Eased(place) * Duration : place;
    }
}
