/*
 * Builds a store address from the package name and three campaign values, logs it and passes it to
 * the device's plug-in. Nothing is loaded ahead here, so opening a preloaded page takes the same
 * path as opening any other.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Opens product pages outside the game. Their address names the campaign that led to them.</summary>
public sealed class GooglePlay : AppDistributor
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        ArgumentNullException.ThrowIfNull(parameters);
        var address =
            $"{TavroNetworkSettings.StoreAddress}?id={Escaped(appIdentifier)}&utm_campaign={Escaped(parameters["utm_campaign"])}&utm_medium={Escaped(parameters["utm_medium"])}&utm_source={Escaped(parameters["utm_source"])}";
        TavroTelemetry.LogDebug("DEBUG", new Dictionary<string, string> { ["url"] = address });
        TavroNetworkNativeUtilities.OpenGoogleStore(address);

        // Escaping keeps a value inside its parameter: "a&b" becomes "a%26b". A null value becomes
        // an empty text.
        static string Escaped(object value) =>
            Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
    }

    public override void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters) =>
        OpenProductPage(appIdentifier, parameters);

    public override void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters) { }
}
