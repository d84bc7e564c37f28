namespace Zipvale.Framework;

/// <summary>Notified of every event that is logged.</summary>
public interface IEventHandler
{
    void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted);
}
