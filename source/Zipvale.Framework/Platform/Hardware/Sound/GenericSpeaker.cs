using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Reports only the program's own volume.</summary>
public sealed class GenericSpeaker : ISpeaker
{
    public float Volume => Mixer.Volume;

    public float VolumeRatio => 0;

    public string? AudioSource => null;
}
