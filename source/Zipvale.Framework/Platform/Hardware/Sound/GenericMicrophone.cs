/*
 * Carries an ID and satisfies the microphone interface without touching any device; starting does
 * nothing.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Never records: the program does not use the microphone. Kept for other games.</summary>
public sealed class GenericMicrophone(string id) : IMicrophone
{
    public string ID { get; } = id ?? throw new ArgumentNullException(nameof(id));

    public AudioClip? Audio { get; private set; }

    public bool IsRecording => false;

    public int RecordingPosition => 0;

    public void GetFrequencyRange(out int min, out int max) => (min, max) = (0, 1);

    public void StartRecording(bool isLooping, int length, int sampleRate) { }

    /// <summary>
    /// Nothing in this class assigns a clip, so Audio is null after this call with either value of
    /// discardAudio.
    /// </summary>
    public void StopRecording(bool discardAudio)
    {
        if (discardAudio)
        {
            Audio = null;
        }
    }
}
