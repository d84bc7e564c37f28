using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Pauses the running tweens with the game. Tweens that are started during the pause still run.</summary>
public static class TweenPauseHandler
{
    /// <summary>Called before the first scene is loaded.</summary>
    public static void Initialize()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    public static void OnPaused() => Tweens.PauseAll();

    public static void OnResumed() => Tweens.ResumeAll();
}
