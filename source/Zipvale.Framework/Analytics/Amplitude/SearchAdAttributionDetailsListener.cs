namespace Zipvale.Framework;

/// <summary>Passes on the token of a store's search ads. This platform never sends one.</summary>
public sealed class SearchAdAttributionDetailsListener : SingletonComponent<SearchAdAttributionDetailsListener>
{
    public void OnAttributionTokenReceived(string token)
    {
        if (AmplitudeWrapper.IsSearchAdAttributesEnabled)
        {
            TavroTelemetry.AttributionTokenReceived(token);
        }
    }
}
