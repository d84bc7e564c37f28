using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One fade of a source's volume.</summary>
/// <param name="Tag">The looping effect that it belongs to; empty for music.</param>
/// <param name="StopOnEnd">
/// A fade-out then stops its source and releases the clip, where it would otherwise pause; a fade-in plays its clip
/// once.
/// </param>
public readonly record struct AudioFadeParams(
    string Tag,
    AudioSource? Source,
    float InitialVolume,
    float EndVolume,
    bool StopOnEnd
);
