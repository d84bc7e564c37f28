using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Holds effects, loops and lines while the game is paused. Music and the sounds of menus go on.</summary>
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
