using System.Collections.Specialized;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens an app's product page in a store.</summary>
public abstract class DistributionService : IDistributionService
{
    /// <param name="parameters">The address's query. The app's identifier is added to this collection.</param>
    public abstract void OpenProductPage(string appIdentifier, NameValueCollection? parameters = null);

    /// <summary>Escaped pairs in their order, without a leading question mark.</summary>
    public static string ToQueryString(NameValueCollection parameters)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        var pairs = parameters.AllKeys.SelectMany(
            key => parameters.GetValues(key) ?? [],
            static (key, value) => $"{Uri.EscapeDataString(key ?? "")}={Uri.EscapeDataString(value)}"
        );
        return string.Join('&', pairs);
    }

    protected static void Open(
        string host,
        string path,
        string key,
        string appIdentifier,
        NameValueCollection? parameters
    )
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        parameters ??= [];
        parameters[key] = appIdentifier;
        Browser.Open($"https://{host}/{path}?{ToQueryString(parameters)}");
    }
}
