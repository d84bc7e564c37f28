namespace Zipvale.Framework;

/// <summary>Where the program asks for advertisements.</summary>
public static class AdvertisementHelper
{
    /// <summary>Asked before each one; the game may say no.</summary>
    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    /// <summary>What the player prefers.</summary>
    public static bool AreAdvertisementsEnabled { get; set; } = true;

    /// <summary>True from the start of a show until it has ended, with or without an advertisement.</summary>
    public static bool IsAttemptingToShowAd => false;

    /// <summary>Asks for the advertisement of a location to be made ready. No service offers one yet.</summary>
    public static void PreloadAdvertisement(string location, bool ignorePlaytimeTimer) { }

    /// <summary>Asks for an advertisement at a location; the caller expects no result. No service offers one yet.</summary>
    public static void ShowAdvertisement(string location, float reward, string locationPrefix, bool ignoreTimers) { }
}
