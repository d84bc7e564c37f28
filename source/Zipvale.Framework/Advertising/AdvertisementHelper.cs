namespace Zipvale.Framework;

/// <summary>Where the program asks for advertisements.</summary>
public static class AdvertisementHelper
{
    /// <summary>Asked before each one; the game may say no.</summary>
    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    /// <summary>What the player prefers.</summary>
    public static bool AreAdvertisementsEnabled { get; set; } = true;
}
