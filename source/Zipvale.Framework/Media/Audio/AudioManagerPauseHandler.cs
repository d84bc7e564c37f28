using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Pauses effects, loops and the line on <see cref="AudioManager.VOSFXSource"/> with the game. Music, the sounds of
/// menus and the voice-overs of <see cref="VoiceoverManager"/> continue.
/// </summary>
public sealed class AudioManagerPauseHandler : PausableBehaviour
{
    private AudioManager? _manager;

    protected override void OnCreate()
    {
        base.OnCreate();
        _manager = GetComponent<AudioManager>();
    }

    protected override void OnPaused() => _manager.OrNull()?.PauseGameSounds();

    protected override void OnResumed() => _manager.OrNull()?.ResumeGameSounds();
}
