namespace Zipvale.Framework;

/// <summary>Hears of every event that is logged.</summary>
public interface IEventHandler
{
    void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted);
}
