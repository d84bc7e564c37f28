using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Plays one of several lines, picked anew each time.</summary>
public sealed class RandomVoiceover : VoiceoverResourceCollection
{
    internal DisableDurationMode _disableMode;
    internal RandomVoiceoverMode _randomMode;

    private readonly List<VoiceoverResource?> _randomPool = [];
    private VoiceoverResource? _previous;

    public DisableDurationMode DisableMode => _disableMode;

    public RandomVoiceoverMode RandomMode => _randomMode;

    public override void Reset()
    {
        base.Reset();
        _previous = null;
        FillPool();
    }

    public override bool IsSameAs(VoiceoverResource? other) =>
        other is RandomVoiceover random
        && base.IsSameAs(other)
        && random.DisableMode == DisableMode
        && random.RandomMode == RandomMode;

    public override void OnStarted() => Current.OrNull()?.OnStarted();

    public override void OnEnded() => Current.OrNull()?.OnEnded();

    protected override void OnCreate()
    {
        base.OnCreate();
        FillPool();
    }

    /// <summary>Returns the duration of the current line, unless one duration was set for all lines.</summary>
    protected override float GetPlaybackDuration() =>
        _playbackDuration > 0 ? _playbackDuration
        : Current != null ? Read(Current, static item => item.PlaybackDuration)
        : base.GetPlaybackDuration();

    protected override AudioClip? GetClip() =>
        Read(Current != null ? Current : GetNextVoiceover(), static item => item.Clip);

    /// <summary>
    /// Picks a line, or returns null if none is left. If there is only one line, it is always picked.
    /// </summary>
    protected override VoiceoverResource? GetNextVoiceover()
    {
        _previous = Current;
        if (Voiceovers.Count == 1)
        {
            return Current = Voiceovers[0];
        }

        if (RandomMode != RandomVoiceoverMode.PreviousIncluded)
        {
            _randomPool.Remove(_previous);
        }

        if (RandomMode == RandomVoiceoverMode.PreviousExcluded && _randomPool.Count == 0)
        {
            FillPool();
            _randomPool.Remove(_previous);
        }

        return _randomPool.Count == 0 ? null : Current = Dice.Pick(_randomPool);
    }

    protected override VoiceoverResource? GetPreviousVoiceover() => _previous;

    private void FillPool()
    {
        _randomPool.Clear();
        _randomPool.AddRange(Voiceovers);
    }
}
