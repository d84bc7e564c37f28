using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One fade of a source's volume.</summary>
/// <param name="Tag">The tag of the looping effect that is faded; empty for music.</param>
/// <param name="StopOnEnd">
/// If true, a fade-out stops its source and releases the clip instead of pausing it, and a fade-in plays its clip
/// only once.
/// </param>
public readonly record struct AudioFadeParams(
    string Tag,
    AudioSource? Source,
    float InitialVolume,
    float EndVolume,
    bool StopOnEnd
);
