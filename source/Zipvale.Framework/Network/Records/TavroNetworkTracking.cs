namespace Zipvale.Framework;

/// <summary>
/// What the maker's games record about a player. It is stored in user data, so it survives a reinstall.
/// </summary>
public sealed class TavroNetworkTracking
{
    public string? ProjectID = "Unknown";

    /// <summary>Whether the private user id was created in this run.</summary>
    public bool TavroIDCreated;

    /// <summary>How often the player has installed this game, this time included.</summary>
    public int TotalNbInstall;
    public int TotalNbLaunch;
    public bool iCloudEnabled;
    public bool ReInstall;
    public string? FirstTimeInstallDate;

    /// <summary>The date of the current installation.</summary>
    public string? InitialInstallDate;
    public string? ReInstallDate;
    public bool SearchAdDataAvailable;
    public int TotalAdsSeen;

    /// <summary>App codes, separated by commas.</summary>
    public string? ListOfInstalledApps = "Unknown";
    public int NbDaysSinceInitialInstall;
    public int NbDaysSinceReInstall;
    public int TotalRewardedAdsCached;
    public int TotalRewardedAdsViewed;
    public int TotalRewardedAdButtonTaps;
    public int TotalCurrencyFromRewardedAds;
    public bool RewardedAdsEligible = true;
}
