namespace Zipvale.Framework;

/// <summary>How the music is ducked. Times are in seconds.</summary>
/// <param name="InitialVolume">The volume to which the music returns.</param>
/// <param name="TransitionTime">Length of each of the two fades.</param>
public readonly record struct DuckMusicParams(
    float InitialVolume,
    float TransitionTime,
    float DuckedTime,
    float DuckedVolume,
    float VolumeChangePerSecond
);
