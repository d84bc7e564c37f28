using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Turns the paths of creatives into addresses. Without the network service, there are no addresses.</summary>
public static class UriExtensions
{
    private static bool HasService => CoreServices.Get<ITavroNetworkService>() is not null;

    public static void BuildAssetUri(this ConfigURIs? config, ref List<string> uris)
    {
        if (config is not null && HasService)
        {
            uris.AddRange(config.Creatives.Select(static creative => BuildAssetUri(creative.URI)));
        }
    }

    public static string BuildAssetUri(string assetName) =>
        HasService ? string.Format(CultureInfo.InvariantCulture, TavroNetworkService.Uri, assetName) : "";
}
