namespace Zipvale.Framework;

/// <summary>Functions for a device's own sound controls. They do nothing, because this device has none.</summary>
public static class NativeAudio
{
    public static void Init() { }

    public static void Close() { }

    public static void ForceSpeaker() { }

    public static bool AreHeadphonesPluggedIn() => false;

    /// <summary>Sets whether the device's silent switch silences the game.</summary>
    public static void SetRingSilentSwitch(bool enable) { }
}
