namespace Zipvale.Engine.Java;

/// <summary>The desktop's own volume control lies beyond the program: what leaves here is at full volume.</summary>
[JavaClass("com.tavro.hardware.AndroidSpeaker")]
internal static class AndroidSpeaker
{
    public static float getMusicStreamVolume() => 1;

    public static float getMusicStreamVolumeRatio() => 1;

    public static string getDeviceAudioSource() => "Speaker";
}
