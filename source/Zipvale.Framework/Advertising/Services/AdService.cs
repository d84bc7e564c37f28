using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A service as the mediator has registered it.</summary>
public sealed class AdService(string serviceName, AdWrapper advertisement, AdStatusListener listener, int priority)
{
    public int Priority { get; } = priority;
    public AdWrapper Advertisement { get; } = advertisement;
    public AdStatusListener Listener { get; } = listener;
    public string ServiceName { get; } = serviceName;

    /// <summary>Which ad service has shown ads, and at which locations.</summary>
    /// <param name="LocationsServed">Most recent first; one list for all services together.</param>
    public readonly record struct Info(
        LinkedList<string> LocationsServed,
        string LastShownLocation,
        double LastShownTime,
        string ServiceName
    )
    {
        static Info() => Application.WorldEmptied += static () => Empty = CreateEmpty();

        public static Info Empty { get; private set; } = CreateEmpty();

        private static Info CreateEmpty() => new(new LinkedList<string>(["DEFAULT"]), "", 0, "");
    }
}
