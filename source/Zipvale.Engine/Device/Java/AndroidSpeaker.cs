namespace Zipvale.Engine.Java;

/// <summary>Always reports full volume, because the desktop's own volume is not accessible.</summary>
[JavaClass("com.tavro.hardware.AndroidSpeaker")]
internal static class AndroidSpeaker
{
    public static float getMusicStreamVolume() => 1;

    public static float getMusicStreamVolumeRatio() => 1;

    public static string getDeviceAudioSource() => RouteOf(Speakers.DeviceName);

    /// <summary>
    /// Guesses the kind of output from the device's name, which is never passed on itself: it often contains its
    /// owner's name.
    /// </summary>
    internal static string RouteOf(string deviceName)
    {
        return Mentions("bluetooth", "bluez", "a2dp", "hands-free") ? "Bluetooth"
            : Mentions("headphone", "headset", "earphone") ? "Headphones"
            : "Speaker";

        bool Mentions(params string[] words) =>
            Array.Exists(words, word => deviceName.Contains(word, StringComparison.OrdinalIgnoreCase));
    }
}
