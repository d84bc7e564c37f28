/*
 * Records the clip players it pauses when the game pauses, and resumes just those when the game
 * resumes.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Pauses and resumes the running clip players with the game.</summary>
public static class AnimationPauseHandler
{
    private static readonly List<ClipPlayer> s_animations = [];

    /// <summary>Called before the first scene is loaded.</summary>
    public static void Initialize()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    private static void OnPaused()
    {
        foreach (var player in Scenes.FindComponents<ClipPlayer>())
        {
            // A player that other code has already paused is not recorded, so it stays paused
            // afterwards.
            if (player.IsPlaying && player.IsEnabled && !player.IsPaused)
            {
                player.IsPaused = true;
                s_animations.Add(player);
            }
        }
    }

    private static void OnResumed()
    {
        foreach (var player in s_animations)
        {
            if (player != null)
            {
                player.IsPaused = false;
            }
        }

        // Without this, the next resume would also restart players recorded in an earlier pause.
        s_animations.Clear();
    }
}
