namespace Zipvale.Framework;

/// <summary>Notified when timed events begin and end.</summary>
public interface ITimedEventHandler
{
    void OnTimedEventEnded(string name, IDictionary<string, string>? parameters, bool isWhitelisted);

    void OnTimedEventStarted(string name, IDictionary<string, string>? parameters, bool isWhitelisted);
}
