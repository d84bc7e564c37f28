using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The audio settings of one place. Kept for other games.</summary>
public sealed class LocationAudioData : DataAsset
{
    internal AudioClip? _gameMusicIntro;
    internal AudioClip? _gameMusicLoop;
    internal float _gameMusicVolume = 1;
    internal AudioClip? _ambienceIntro;
    internal AudioClip? _ambienceLoop;
    internal AudioClip? _ambienceEnd;

    public AudioClip? GameMusicIntro => _gameMusicIntro;

    public AudioClip? GameMusicLoop => _gameMusicLoop;

    public float GameMusicVolume => _gameMusicVolume;

    public AudioClip? AmbienceIntro => _ambienceIntro;

    public AudioClip? AmbienceLoop => _ambienceLoop;

    public AudioClip? AmbienceEnd => _ambienceEnd;
}
