namespace Zipvale.Framework;

/// <summary>The device's own sound controls. This device has none of them.</summary>
public static class NativeAudio
{
    public static void Init() { }

    public static void Close() { }

    public static void ForceSpeaker() { }

    public static bool AreHeadphonesPluggedIn() => false;

    /// <summary>Whether the device's silent switch silences the game.</summary>
    public static void SetRingSilentSwitch(bool enable) { }
}
