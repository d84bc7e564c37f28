using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Says one voice-over when told to, for buttons and animations.</summary>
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
