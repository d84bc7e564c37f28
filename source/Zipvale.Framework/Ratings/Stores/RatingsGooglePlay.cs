using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens the store's own review prompt, or the game's dialog if that fails.</summary>
public sealed class RatingsGooglePlay : AppDistributionPlatform
{
    public override void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters) =>
        Browser.Open(BaseProductPageUri + QueryFor("id", appIdentifier, parameters));

    public override void TriggerRating()
    {
        RateThisAppManager.SendRateThisAppEvent();
        try
        {
            using var plugIn = new JavaObject("com.RateThisApp.RateThisAppWrapper");
            plugIn.Call("TryRate");
        }
        catch (JavaException)
        {
            ShowPrompt();
        }
    }
}
