using Zipvale.Framework;

namespace Zipvale.Game.Tests;

/// <summary>Keeps the latest event and property of each name. All tests share one listener.</summary>
internal sealed class TelemetryListener : IEventHandler, IUserPropertyHandler
{
    private static readonly TelemetryListener s_shared = new();

    private TelemetryListener()
    {
        TavroTelemetry.AddEventHandler(this);
        TavroTelemetry.AddUserPropertyHandler(this);
    }

    public Dictionary<string, IDictionary<string, string>> Events { get; } = [];
    public Dictionary<string, string?> Properties { get; } = [];

    /// <summary>Clears all events and properties, and returns the shared listener.</summary>
    public static TelemetryListener Begin()
    {
        s_shared.Events.Clear();
        s_shared.Properties.Clear();
        return s_shared;
    }

    public void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted) =>
        Events[name] = parameters!;

    public void OnUserPropertyUpdated(string name, string? value) => Properties[name] = value;
}
