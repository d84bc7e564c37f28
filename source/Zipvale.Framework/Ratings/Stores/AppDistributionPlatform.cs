using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A store in which the game can be rated.</summary>
public abstract class AppDistributionPlatform
{
    private static RateThisAppConfiguration? s_config;

    public string BaseProductPageUri { get; set; } = "";

    public static AppDistributionPlatform Create(RateThisAppConfiguration config)
    {
        ArgumentNullException.ThrowIfNull(config);
        s_config = config;
        return new RatingsGooglePlay { BaseProductPageUri = config.Url };
    }

    public static void ShowPrompt() =>
        new RateThisAppDialogBuilder { UseAgeGate = s_config.OrNull()?.UseAgeGate ?? true }.Show();

    public static string? ToQueryString(IDictionary<string, string>? parameters) =>
        parameters switch
        {
            null => null,
            { Count: 0 } => "",
            _ => "?"
                + string.Join(
                    '&',
                    parameters.Select(static entry =>
                        $"{Uri.EscapeDataString(entry.Key)}={Uri.EscapeDataString(entry.Value)}"
                    )
                ),
        };

    public abstract void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters);

    public virtual void TriggerRating() => ShowPrompt();

    /// <summary>Adds the app's identifier to the parameters, and returns their query string.</summary>
    protected static string QueryFor(string key, string appIdentifier, IDictionary<string, string>? parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        parameters ??= new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        parameters[key] = appIdentifier;
        return ToQueryString(parameters)!;
    }
}
