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

    protected override void OnPaused() => SetPaused(true);

    protected override void OnResumed() => SetPaused(false);

    private void SetPaused(bool isPaused)
    {
        if (_manager != null)
        {
            _manager.SetSFXPaused(isPaused, by: this);
            _manager.LoopingSFXGroup.SetPaused(isPaused, by: this);
            _manager.VOSFXGroup.SetPaused(isPaused, by: this);
        }
    }
}
