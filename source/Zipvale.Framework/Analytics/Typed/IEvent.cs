namespace Zipvale.Framework;

/// <summary>An analytics event that is a class of its own, and fills its parameters just before it is logged.</summary>
public interface IEvent : IDisposable
{
    event Action? DelayComplete;

    /// <summary>Null before <see cref="Create"/>.</summary>
    TelemetryEvent? TelemetryEvent { get; }

    void Create();

    void AddProperty(string key, string value);

    void DelayBy(float duration);

    void Build();
}
