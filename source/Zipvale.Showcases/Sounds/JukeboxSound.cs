/*
 * Gives the four kinds of sound one interface for the keys: Touch starts or stops the sound, and
 * IsHeard tells whether the key should dance. Effects, loops and music ask the AudioManager
 * whether they are heard, while speech relies on a flag that its end callback clears.
 */
using Zipvale.Content.Voices;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A sound that a key of the jukebox plays.</summary>
internal abstract record JukeboxSound(string Name)
{
    protected static AudioManager Audio => AudioManager.Instance;

    public abstract bool IsHeard { get; }

    public abstract void Touch();
}

internal sealed record EffectSound(string Name) : JukeboxSound(Name)
{
    private AudioClip? _clip;

    /// <summary>
    /// The clip is null until the first touch looks it up.
    /// </summary>
    public override bool IsHeard => Audio.IsSFXPlaying(_clip);

    public override void Touch()
    {
        _clip = AudioManager.FindSFX(Name);
        // Stopping first makes a repeated touch restart the effect instead of layering it.
        Audio.StopSFX(_clip);
        Audio.PlaySFX(_clip);
    }
}

internal sealed record LoopingSound(string Name) : JukeboxSound(Name)
{
    private bool _isOn;

    public override bool IsHeard => Audio.IsLoopingSFXPlaying(Name);

    public override void Touch()
    {
        // Turns off only a loop that is both switched on and still heard. If something else has
        // ended it, one touch is enough to start it again.
        _isOn = !(_isOn && IsHeard);
        if (_isOn)
        {
            Audio.RemoveLoopingSFX(Name);
            Audio.PlayLoopingSFX(Name, Name + "_START", Name + "_LOOP", Name + "_END", 1, fadeIn: false);
        }
        else
        {
            Audio.StopLoopingSFX(Name, fadeOut: false);
        }
    }
}

internal sealed record MusicSound(string Name) : JukeboxSound(Name)
{
    public override bool IsHeard => Audio.IsPlayingMusic && Audio.PlayingMusicClipName == Name;

    public override void Touch()
    {
        if (IsHeard)
        {
            Audio.StopMusic();
        }
        else
        {
            Audio.PlayMusic(Name);
        }
    }
}

internal sealed record SpokenSound(string Name) : JukeboxSound(Name)
{
    private bool _isSpeaking;

    public override bool IsHeard => _isSpeaking;

    public override void Touch()
    {
        VoiceoverManager.Instance.StopCurrent();
        // Set only after StopCurrent, since stopping this same line may run its earlier end
        // callback, which clears the flag.
        _isSpeaking = true;
        VoiceoverManager.Instance.Play(Resources.Load<Voiceover>(Lines.Path + Name), onEnd: _ => _isSpeaking = false);
    }
}
