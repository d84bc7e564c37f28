namespace Zipvale.Framework;

/// <summary>
/// The base of typed events: a subclass gives the name, and adds its parameters in <see cref="Build"/>.
/// </summary>
public class Event : IEvent
{
    private AutoTimer? _timer;

    public event Action? DelayComplete;

    public TelemetryEvent? TelemetryEvent { get; private set; }

    public virtual string? EventName => null;

    public void Create()
    {
        if (string.IsNullOrEmpty(EventName))
        {
            throw new InvalidOperationException("EventName cannot be null or empty");
        }

        TelemetryEvent ??= new TelemetryEvent(EventName);
    }

    public void AddProperty(string key, string value) => TelemetryEvent?.AddParameter(key, value);

    public void DelayBy(float duration)
    {
        _timer?.Dispose();
        _timer = new AutoTimer(duration);
        _timer.Completed += _ => DelayComplete?.Invoke();
        _timer.Start();
    }

    public virtual void Build() { }

    public void Dispose()
    {
        _timer?.Dispose();
        DelayComplete = null;
        GC.SuppressFinalize(this);
    }
}
