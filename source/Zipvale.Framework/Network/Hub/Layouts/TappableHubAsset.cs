namespace Zipvale.Framework;

public static class TappableHubAsset
{
    /// <summary>The kinds of creative that can be tapped. The names go into analytics and campaign tokens.</summary>
    public enum eType
    {
        None = 0,
        Img = 1,
        Ico = 2,
        Vid = 3,
        Scr = 4,
        Ban = 5,
        Log = 6,
    }

    /// <summary>Notes a tap for the analytics of the hub and of its gate.</summary>
    internal static void NoteTap(eType type, string appCode, string assetName)
    {
        UserActivity.CreativesTapped(appCode, assetName);
        UserActivity.AddToHubTelemery(UserActivity.StoreActionType, type.ToString());
        UserActivity.AddToHubTelemery(UserActivity.AppName, appCode);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, assetName);
    }
}
