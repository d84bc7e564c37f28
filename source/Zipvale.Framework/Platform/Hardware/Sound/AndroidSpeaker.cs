/*
 * Asks a Java class for the volume and the audio route; each property read opens a handle in Call
 * and disposes it afterwards.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The device's music stream, queried each time.</summary>
public sealed class AndroidSpeaker : ISpeaker
{
    public float Volume => Call<float>("getMusicStreamVolume");

    public float VolumeRatio => Call<float>("getMusicStreamVolumeRatio");

    public string? AudioSource => Call<string?>("getDeviceAudioSource");

    /// <summary>
    /// T has to match the Java method's return type.
    /// </summary>
    private static T Call<T>(string method)
    {
        using var speaker = new JavaClass("com.tavro.hardware.AndroidSpeaker");
        return speaker.Call<T>(method);
    }
}
