using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The device's music stream, asked anew each time.</summary>
public sealed class AndroidSpeaker : ISpeaker
{
    public float Volume => Ask<float>("getMusicStreamVolume");

    public float VolumeRatio => Ask<float>("getMusicStreamVolumeRatio");

    public string? AudioSource => Ask<string?>("getDeviceAudioSource");

    private static T Ask<T>(string method)
    {
        using var speaker = new JavaClass("com.tavro.hardware.AndroidSpeaker");
        return speaker.Call<T>(method);
    }
}
