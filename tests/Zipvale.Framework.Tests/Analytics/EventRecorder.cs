namespace Zipvale.Framework.Tests.Analytics;

/// <summary>Keeps the analytics events that are logged while it exists, each as "Name key=value key=value".</summary>
internal sealed class EventRecorder : IEventHandler, IDisposable
{
    public EventRecorder() => TavroTelemetry.AddEventHandler(this);

    public List<string> Lines { get; } = [];

    public void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted) =>
        Lines.Add(name + string.Concat(parameters?.Select(static pair => $" {pair.Key}={pair.Value}") ?? []));

    public void Dispose() => TavroTelemetry.RemoveHandler(this);
}
