/*
 * Describes a microphone that records into an audio clip, which the caller may discard or keep
 * when stopping.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public interface IMicrophone : IHardwareDevice
{
    AudioClip? Audio { get; }

    bool IsRecording { get; }

    /// <summary>In samples.</summary>
    int RecordingPosition { get; }

    void GetFrequencyRange(out int min, out int max);

    /// <param name="length">In seconds.</param>
    void StartRecording(bool isLooping, int length, int sampleRate);

    void StopRecording(bool discardAudio);
}
