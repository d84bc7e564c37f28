namespace Zipvale.Framework;

/// <summary>
/// An app of the tray. Its values are read from the latest configuration of creatives, and are null if they are missing
/// there.
/// </summary>
public sealed class CrossPromoAppData(string appAcronym)
{
    public TavroNetworkCreativesConfiguration.AppMetadata? AppMetadata =>
        TavroNetworkCreativesConfiguration.GetAppMetadata(appAcronym);

    public string? StoreKey => AppMetadata?.StoreKey;

    public string? AppFullTitle => AppMetadata?.EndCardText;

    /// <summary>The icon that was picked last.</summary>
    public string? TrayIconImagePath => AppMetadata?.IconURI;

    public bool CheckUserInterest => AppMetadata?.CheckUserInterest ?? false;

    public void CalculateWeightedCreative() => AppMetadata?.IconURIInfo?.CalculateWeightedCreative();
}
