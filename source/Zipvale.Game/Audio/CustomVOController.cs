using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays voice-overs by name, with a cool-down before each may repeat.</summary>
public static class CustomVOController
{
    public const string VO_Path = "Voiceovers/";

    /// <summary>The usual cool-down before a line may repeat, in seconds.</summary>
    public const float DEFAULT_VO_WAIT_TIME = 30;

    /// <summary>The game time at which each name may play again.</summary>
    private static readonly Dictionary<string, float> s_silentUntil = [];

    static CustomVOController() =>
        Application.WorldEmptied += static () =>
        {
            s_silentUntil.Clear();
            CurrentVoiceOver = "";
        };

    /// <summary>The name of the line requested last, except queued ones; empty before the first request.</summary>
    public static string CurrentVoiceOver { get; private set; } = "";

    public static bool IsPlaying => VoiceoverManager.Instance.IsPlaying;

    /// <summary>Whether an explanation is playing, which should not be interrupted.</summary>
    public static bool IsFtuxVoiceOverPlaying =>
        !VoiceoverManager.IsInstanceNull
        && VoiceoverManager.Instance.IsPlaying
        && (CurrentVoiceOver.Contains("FTUX") || CurrentVoiceOver.Contains("INFO"));

    /// <summary>Plays a line at once, or ignores it if a line of the same or a higher priority is playing.</summary>
    /// <param name="timerDelay">Cool-down in seconds, during which the same line does not play again.</param>
    /// <param name="overridenTimerName">Lines with the same timer name share a cool-down.</param>
    public static void PlayVoiceOver(
        string voName,
        Action<VoiceoverResource?>? OnEnd = null,
        float timerDelay = 0,
        string? overridenTimerName = null,
        Action<VoiceoverResource?>? onInterruptAction = null
    )
    {
        var line = GetVOResource(voName);
        if (line != null && TryRest(string.IsNullOrEmpty(overridenTimerName) ? voName : overridenTimerName, timerDelay))
        {
            CurrentVoiceOver = voName;
            VoiceoverManager.Instance.Play(line, onEnd: OnEnd, onInterrupt: onInterruptAction);
        }
    }

    /// <summary>Queues a line.</summary>
    public static void PlayVoiceOverQueuedOnce(
        string voName,
        Action<VoiceoverResource?>? OnEnd = null,
        float timerDelay = 0
    )
    {
        var line = TryRest(voName, timerDelay) ? GetVOResource(voName) : null;
        if (line != null)
        {
            // The manager plays a copy of the line, so only the copy stays queueable.
            var queues = line.IsQueueable;
            line.IsQueueable = true;
            VoiceoverManager.Instance.Play(line, onEnd: OnEnd);
            line.IsQueueable = queues;
        }
    }

    /// <summary>Plays a random line of a set, and returns that line.</summary>
    public static VoiceoverResource? PlayCustomRandomVoiceover(string voName)
    {
        if (GetVOResource(voName) is not RandomVoiceover { Voiceovers.Count: > 0 } set)
        {
            return null;
        }

        var line = Dice.Pick(set.Voiceovers);
        CurrentVoiceOver = line.OrNull()?.ResourceName ?? "";
        VoiceoverManager.Instance.Play(line);
        return line;
    }

    /// <summary>Plays a line like a sound effect, in parallel to all others.</summary>
    public static void PlayVOAsSFX(string resourceName)
    {
        if (UserPreferences.VoiceoversEnabled)
        {
            AudioManager.Instance.PlaySFX(GetVOResource(resourceName).OrNull()?.Clip);
        }
    }

    /// <summary>Stops a line, playing or queued, without calling its callbacks.</summary>
    public static void CancelVO(string voName)
    {
        var line = GetVOResource(voName);
        if (line != null)
        {
            // Queued lines differ from others by this flag.
            var queues = line.IsQueueable;
            line.IsQueueable = true;
            VoiceoverManager.Instance.Stop(line);
            line.IsQueueable = false;
            VoiceoverManager.Instance.Stop(line);
            line.IsQueueable = queues;
        }
    }

    public static VoiceoverResource? GetVOResource(string? resourceName) =>
        string.IsNullOrEmpty(resourceName) ? null : Resources.Load<VoiceoverResource>(VO_Path + resourceName);

    /// <summary>In seconds; 0 when there is no clip.</summary>
    public static float GetClipLength(string voName) =>
        GetVOResource(voName).OrNull() switch
        {
            null => 0,
            VoiceoverSequence sequence => sequence.Voiceovers.Sum(static item => item.OrNull()?.PlaybackDuration ?? 0),
            var line => line.Clip.OrNull()?.Length ?? 0,
        };

    public static bool IsTimerReady(string timerTag) =>
        !s_silentUntil.TryGetValue(timerTag, out var until) || Time.Now >= until;

    public static void CreateVOTimer(string voName, float timerDelay) => s_silentUntil[voName] = Time.Now + timerDelay;

    public static void PauseVOs() => VoiceoverManager.Instance.Pause();

    public static void ResumeVOs() => VoiceoverManager.Instance.Resume();

    public static void StopCurrentVoiceOver() => VoiceoverManager.Instance.StopCurrent();

    /// <summary>Also clears the queue.</summary>
    public static void StopAllVoiceOvers() => VoiceoverManager.Instance.Stop();

    public static void UnloadAllVOResources()
    {
        if (!VoiceoverManager.IsInstanceNull)
        {
            VoiceoverManager.Instance.UnloadAllVoiceovers(true);
        }
    }

    /// <summary>Starts the cool-down of a name, or returns false if it is already running.</summary>
    private static bool TryRest(string name, float seconds)
    {
        if (seconds <= 0)
        {
            return true;
        }

        if (!IsTimerReady(name))
        {
            return false;
        }

        CreateVOTimer(name, seconds);
        return true;
    }
}
