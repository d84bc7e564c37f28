using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>The button's analytics.</content>
public partial class TavroNetworkHubButtonManager
{
    public void LogShowButtonTelemetry()
    {
        var apps = Configuration.OrNull()?.Apps ?? [];
        var from = FlowManager.IsInstanceNull ? "" : FlowManager.Instance.LastActiveViewKey;
        TavroTelemetry.LogEvent(
            "DisplayTNButton",
            new Dictionary<string, string>
            {
                ["location"] = _locationCache,
                ["nb_icon_displayed"] = $"{apps.Count}",
                ["list_icon_displayed"] = string.Join(
                    ',',
                    apps.Select(TavroNetworkHubButtonConfiguration.WithoutSuffix)
                ),
                ["entry_point"] =
                    from.Contains("CROSS_PROMO_DRAWER") || from.Contains("LANDING_PAGE") ? "LandingPage"
                    : from.Contains("SETTINGS") ? "Settings"
                    : "GameLoop",
                ["button_animation"] = CurrentButtonAnimationName,
            }
        );
    }

    public void LogTelemetryEventWithLocation(string eventName, Dictionary<string, string>? parameters = null)
    {
        if (_locationCache.Length > 0)
        {
            (parameters ??= [])["location"] = _locationCache;
        }

        TavroTelemetry.LogEvent(eventName, parameters);
    }
}
