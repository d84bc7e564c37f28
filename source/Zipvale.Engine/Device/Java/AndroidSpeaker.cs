namespace Zipvale.Engine.Java;

/// <summary>The desktop's own volume is not accessible: reports full volume.</summary>
[JavaClass("com.tavro.hardware.AndroidSpeaker")]
internal static class AndroidSpeaker
{
    public static float getMusicStreamVolume() => 1;

    public static float getMusicStreamVolumeRatio() => 1;

    public static string getDeviceAudioSource() => RouteOf(Speakers.DeviceName);

    /// <summary>A guess. The name itself is never passed on: it often holds its owner's.</summary>
    internal static string RouteOf(string deviceName)
    {
        return Mentions("bluetooth", "bluez", "a2dp", "hands-free") ? "Bluetooth"
            : Mentions("headphone", "headset", "earphone") ? "Headphones"
            : "Speaker";

        bool Mentions(params string[] words) =>
            Array.Exists(words, word => deviceName.Contains(word, StringComparison.OrdinalIgnoreCase));
    }
}
