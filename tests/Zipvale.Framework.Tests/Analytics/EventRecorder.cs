namespace Zipvale.Framework.Tests.Analytics;

/// <summary>Keeps the analytics events that are logged while it exists, each as "Name key=value key=value".</summary>
internal sealed class EventRecorder : IEventHandler, IDisposable
{
    public EventRecorder() => TavroTelemetry.AddEventHandler(this);

    public List<string> Lines { get; } = [];

    /// <summary>Called after each event.</summary>
    public Action? Reaction { get; set; }

    public void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted)
    {
        Lines.Add(name + string.Concat(parameters?.Select(static pair => $" {pair.Key}={pair.Value}") ?? []));
        Reaction?.Invoke();
    }

    public void Dispose() => TavroTelemetry.RemoveHandler(this);
}
