using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Pauses effects, loops and spoken lines with the game. Music and the sounds of menus continue.</summary>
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
