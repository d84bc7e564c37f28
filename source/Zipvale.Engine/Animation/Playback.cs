namespace Zipvale.Engine;

/// <summary>A clip that is playing, forwards or backwards, and its events.</summary>
internal struct Playback(AnimationClip? clip, float normalizedTime)
{
    /// <summary>Set until the first step, so that an event at the very start is not missed.</summary>
    private bool _isFresh = true;

    public AnimationClip? Clip { get; } = clip;

    /// <summary>
    /// Normalised time, whose whole part counts the completed loops; without looping it is clamped to the clip's ends.
    /// </summary>
    public float NormalizedTime { get; private set; } = normalizedTime;

    public readonly float Length => Clip?.Length ?? 0;

    /// <summary>The time within the clip, in seconds.</summary>
    public readonly float ClipTime =>
        Clip is { IsLooping: true } ? (NormalizedTime - MathF.Floor(NormalizedTime)) * Length : NormalizedTime * Length;

    public readonly bool IsAtEnd => Clip is { IsLooping: false } && NormalizedTime >= 1;

    /// <summary>
    /// Advances the clip by a number of seconds and calls its events on the components of `target`, if there is one.
    /// </summary>
    public void Advance(float seconds, SceneObject? target)
    {
        if (Clip is not { Length: > 0 } clip)
        {
            return;
        }

        var before = NormalizedTime;
        var after = before + seconds / clip.Length;
        NormalizedTime = clip.IsLooping ? after : Math.Clamp(after, 0, 1);
        var isFresh = _isFresh;
        _isFresh = false;
        if (target is not null && clip.Events.Count > 0)
        {
            CallEvents(clip, before, NormalizedTime, isFresh, target);
        }
    }

    private static void CallEvents(AnimationClip clip, float before, float after, bool isFresh, SceneObject target)
    {
        // `foreach` would throw here, because a called method may add events to the clip.
        for (var i = 0; i < clip.Events.Count && !target.IsDestroyed; i++)
        {
            var at = clip.Events[i].Time / clip.Length;
            var loop = clip.IsLooping ? MathF.Floor(MathF.Min(before, after)) : 0;
            for (var moment = at + loop; moment <= MathF.Max(before, after); moment++)
            {
                var isPassed =
                    after >= before ? moment > before && moment <= after : moment < before && moment >= after;
                if (isPassed || isFresh && moment == before)
                {
                    target.SendMessage(clip.Events[i].Method);
                }

                if (!clip.IsLooping)
                {
                    break;
                }
            }
        }
    }
}
