using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Plays one voice-over when triggered by a button or an animation. Kept for other games.</summary>
public sealed class VoiceoverBehaviour : Component
{
    internal VoiceoverResource? _voiceover;

    public void Play()
    {
        if (!VoiceoverManager.IsInstanceNull && _voiceover != null)
        {
            VoiceoverManager.Instance.Play(_voiceover);
        }
    }
}
