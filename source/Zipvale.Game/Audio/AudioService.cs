using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The game's music, the lines that are spoken only once, and the audio listener.</summary>
public sealed class AudioService : ZVLService
{
    internal AudioListener? _audioListener;

    private readonly List<string> _oncePerGameSessionVoiceovers = [];
    private AudioLowPassFilter? _lowPassFilter1;
    private AudioLowPassFilter? _lowPassFilter2;

    /// <summary>The listener. While a race shows a single view, it is a child of that view's camera.</summary>
    public AudioListener? AudioListener => _audioListener.OrNull();

    public override void Init()
    {
        base.Init();
        if (AudioManager.IsInstanceNull)
        {
            return;
        }

        _lowPassFilter1 = AudioManager.Instance.MusicSource1.GetComponent<AudioLowPassFilter>();
        _lowPassFilter2 = AudioManager.Instance.MusicSource2.GetComponent<AudioLowPassFilter>();
        SetLowPassFilterFrequency(GameConstants.DEFAULT_LOW_PASS_FILTER_FREQUENCY);
    }

    /// <summary>Applies a low-pass filter to the music, with a cut-off frequency in Hz.</summary>
    public void SetLowPassFilterFrequency(float frequency)
    {
        foreach (var filter in (ReadOnlySpan<AudioLowPassFilter?>)[_lowPassFilter1, _lowPassFilter2])
        {
            if (filter != null)
            {
                filter.CutoffFrequency = frequency;
                filter.IsEnabled = frequency < GameConstants.DEFAULT_LOW_PASS_FILTER_FREQUENCY;
            }
        }
    }

    /// <summary>Allows the lines that play once per session to be spoken again.</summary>
    public void Reset() => _oncePerGameSessionVoiceovers.Clear();

    public bool CanPlayOncePerSessionVO(string voName) => !_oncePerGameSessionVoiceovers.Contains(voName);

    public void AddToOncePerGameSessionVOs(string voName) => _oncePerGameSessionVoiceovers.Add(voName);

    public bool CanPlayOncePerSaveVO(string voName) =>
        GameConstants.VO_SAVE_KEYS.Contains(voName) && !SaveManager.Instance.Load(voName, false);

    public void AddToOncePerSaveVOs(string voName)
    {
        if (GameConstants.VO_SAVE_KEYS.Contains(voName))
        {
            SaveManager.Instance.Save(voName, true);
        }
    }

    /// <summary>
    /// Plays music in a loop. Unless `forcePlay` is set, does nothing if music is already playing, or still fading out.
    /// </summary>
    public void PlayMusic(string path, bool fadeIn, bool forcePlay)
    {
        if (IsFree(forcePlay))
        {
            AudioManager.Instance.PlayMusic(path, fadeIn);
        }
    }

    /// <inheritdoc cref="PlayMusic(string, bool, bool)"/>
    public void PlayMusic(AudioClip clip, bool fadeIn, bool forcePlay)
    {
        if (IsFree(forcePlay))
        {
            AudioManager.Instance.PlayMusic(clip, fadeIn);
        }
    }

    public void StopMusic() => AudioManager.Instance.StopMusic();

    public void StopMusic(bool fadeOut) => AudioManager.Instance.StopMusic(fadeOut);

    /// <summary>Moves the audio listener out of a scene before the scene is unloaded.</summary>
    public void ResetAudioListenerParent() => AudioListener?.Transform.AttachTo(Transform);

    private static bool IsFree(bool forcePlay)
    {
        if (!forcePlay && AudioManager.Instance.IsPlayingMusic)
        {
            return false;
        }

        AudioManager.Instance.SetMusicAsLooping(true);
        return true;
    }
}
