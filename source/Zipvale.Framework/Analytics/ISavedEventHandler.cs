namespace Zipvale.Framework;

/// <summary>Notified of the event names that an earlier run has collected.</summary>
public interface ISavedEventHandler
{
    void OnEventLoaded(string name, IDictionary<string, string>? parameters, bool isWhitelisted);
}
