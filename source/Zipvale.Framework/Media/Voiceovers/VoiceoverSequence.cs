using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Plays several lines one after the other.</summary>
public sealed class VoiceoverSequence : VoiceoverResourceCollection
{
    internal bool _isLooping;

    private int _currentIndex;

    public bool IsLooping => _isLooping;

    /// <summary>Setting an index outside of the list has no effect.</summary>
    public int CurrentIndex
    {
        get => _currentIndex;
        set => _currentIndex = value >= 0 && value < Voiceovers.Count ? value : _currentIndex;
    }

    /// <summary>
    /// The current voice-over. Setting it selects the first equal one in the list; if there is none, nothing changes.
    /// </summary>
    public override VoiceoverResource? Current
    {
        get => At(_currentIndex);
        set => CurrentIndex = Voiceovers.FindIndex(item => item == null ? value == null : item.IsSameAs(value));
    }

    public VoiceoverResource? First => At(0);

    public VoiceoverResource? Last => At(Voiceovers.Count - 1);

    public bool IsCurrentFirst => _currentIndex == 0;

    public bool IsCurrentLast => _currentIndex >= Voiceovers.Count - 1;

    public override void Reset()
    {
        base.Reset();
        _currentIndex = 0;
    }

    public override bool IsSameAs(VoiceoverResource? other) =>
        other is VoiceoverSequence sequence && base.IsSameAs(other) && sequence.IsLooping == IsLooping;

    protected override float GetPlaybackDuration() => Read(Current, static item => item.PlaybackDuration);

    protected override AudioClip? GetClip() => Read(Current, static item => item.Clip);

    protected override VoiceoverResource? GetNextVoiceover() => At(IsLooping && IsCurrentLast ? 0 : _currentIndex + 1);

    protected override VoiceoverResource? GetPreviousVoiceover() =>
        At(IsLooping && IsCurrentFirst ? Voiceovers.Count - 1 : _currentIndex - 1);

    private VoiceoverResource? At(int index) => index >= 0 && index < Voiceovers.Count ? Voiceovers[index] : null;
}
