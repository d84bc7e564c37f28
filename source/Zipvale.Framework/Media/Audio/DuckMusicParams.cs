namespace Zipvale.Framework;

/// <summary>How the music makes room for a moment. Times are in seconds.</summary>
/// <param name="InitialVolume">The volume to which the music returns.</param>
/// <param name="TransitionTime">Length of the way down, and of the way up.</param>
public readonly record struct DuckMusicParams(
    float InitialVolume,
    float TransitionTime,
    float DuckedTime,
    float DuckedVolume,
    float VolumeChangePerSecond
);
