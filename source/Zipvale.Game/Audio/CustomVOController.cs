using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Speaks to the child: one line at a time, and none again too soon.</summary>
public static class CustomVOController
{
    /// <summary>Spoken where a line is missing in the player's language.</summary>
    private const string English = "en/";

    private static readonly Dictionary<string, float> s_silentUntil = [];

    private static AudioSource? s_speaker;

    /// <summary>A second voice that waits until the first has ended.</summary>
    private static AudioSource? s_next;

    /// <summary>Interrupts what is being said.</summary>
    /// <param name="timerDelay">For so many seconds the same line will not be said again.</param>
    public static void PlayVoiceOver(string voName, float timerDelay = 0)
    {
        if (Find(voName, timerDelay).OrNull() is { } line)
        {
            StopAllVoiceOvers();
            s_speaker!.Clip = line;
            s_speaker.Play();
        }
    }

    /// <summary>Waits until the present line has been said; another line that waits gives way.</summary>
    public static void PlayVoiceOverQueuedOnce(string voName, float timerDelay = 0)
    {
        if (Find(voName, timerDelay).OrNull() is not { } line)
        {
            return;
        }

        if (s_next!.IsPlaying && s_next.TimeSamples > 0)
        {
            (s_speaker, s_next) = (s_next, s_speaker!);
        }

        var wait = s_speaker!.IsPlaying && s_speaker.Clip.OrNull() is { } present ? present.Length - s_speaker.Time : 0;
        s_next.Clip = line;
        s_next.PlayDelayed(wait);
    }

    public static void StopAllVoiceOvers()
    {
        s_speaker.OrNull()?.Stop();
        s_next.OrNull()?.Stop();
    }

    private static AudioClip? Find(string name, float pause)
    {
        if (pause > 0)
        {
            if (s_silentUntil.TryGetValue(name, out var until) && Time.Now < until)
            {
                return null;
            }

            s_silentUntil[name] = Time.Now + pause;
        }

        if (s_speaker == null || s_next == null)
        {
            var mouth = new SceneObject("Voice");
            mouth.KeepAcrossScenes();
            (s_speaker, s_next) = (mouth.AddComponent<AudioSource>(), mouth.AddComponent<AudioSource>());
        }

        return AudioManager.FindVO(name, isLocalized: true).OrNull()
            ?? AudioManager.FindVO(English + name, isLocalized: false);
    }
}
