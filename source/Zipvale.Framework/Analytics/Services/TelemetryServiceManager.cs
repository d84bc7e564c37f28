/*
 * Keeps the registered analytics back ends, the subset that is active, and one shared table of
 * user properties. Registering a back end initializes it, activates it if the current selection
 * allows, and hands it the properties known so far, so properties and selection may be set before
 * or after it. Setting a property stores it under its upper-case key and then copies the whole
 * table to the registered back ends. When the world is emptied, the back ends, the properties and
 * the selection return to their starting state.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Holds the analytics back ends and the user properties. All back ends get the properties and the timed events; only
/// the active ones get other events, and values added or appended to properties.
/// </summary>
public static class TelemetryServiceManager
{
    private const string NameEnding = nameof(TelemetryService);

    private static readonly OrderedDictionary<string, TelemetryService> s_services = [];
    private static readonly List<TelemetryService> s_activeServices = [];
    private static readonly List<string> s_activeServiceNames = [];
    private static readonly UserProperties s_currentUserProperties = new();
    private static bool s_useAllServices = true;

    /// <summary>A copy, because back ends may add others whenever they are called.</summary>
    private static TelemetryService[] AllServices => [.. s_services.Values];

    /// <summary>
    /// Subscribes once, before the class is first used. The back ends are cleared first, so that
    /// selecting all of them leaves the active list empty too.
    /// </summary>
    static TelemetryServiceManager() =>
        Application.WorldEmptied += static () =>
        {
            s_services.Clear();
            s_currentUserProperties.ClearAll();
            UpdateActiveServices([], useAllServices: true);
        };

    public static event Action<TelemetryService>? ServiceAdded;

    /// <summary>The active back ends.</summary>
    public static IReadOnlyList<TelemetryService> ListOfServices => s_activeServices;

    /// <summary>
    /// Each read runs the computed properties and builds a new table, so changing the result does
    /// not change the stored properties.
    /// </summary>
    public static Dictionary<string, string> UserProperties => s_currentUserProperties.GetUserProperties();

    public static void Add<T>(T service)
        where T : TelemetryService
    {
        service.Initialize("TavroTelemetryWrapper");
        // The key comes from the type argument of the call, not from the object's own class.
        // GetService and DestroyService must therefore name the same type, and a second
        // registration under it replaces the first entry.
        var key = typeof(T).FullName!;
        s_services[key] = service;
        if (s_useAllServices || s_activeServiceNames.Exists(name => key.EndsWith(name, StringComparison.Ordinal)))
        {
            Activate(service);
        }

        CopyProperties(service);
        ServiceAdded?.Invoke(service);
    }

    public static T? GetService<T>()
        where T : TelemetryService => s_services.GetValueOrDefault(typeof(T).FullName!) as T;

    /// <summary>Unregisters a back end. It stays active until <see cref="UpdateActiveServices"/> is called.</summary>
    public static void DestroyService<T>()
        where T : TelemetryService => s_services.Remove(typeof(T).FullName!);

    /// <summary>
    /// Selects the active back ends, also among those registered later, by the names of their classes. These must end
    /// in "TelemetryService"; the given names may omit that.
    /// </summary>
    public static void UpdateActiveServices(IEnumerable<string> names, bool useAllServices)
    {
        // Cleared in place, because ListOfServices exposes this very list. Code that calls back
        // ends while looping over it needs a copy.
        s_activeServices.Clear();
        s_activeServiceNames.Clear();
        s_useAllServices = useAllServices;
        if (useAllServices)
        {
            s_activeServices.AddRange(s_services.Values);
            return;
        }

        foreach (var given in names)
        {
            // "Amplitude" becomes "AmplitudeTelemetryService", which matches a full class name
            // with that ending in whatever namespace.
            var name = given.EndsWith(NameEnding, StringComparison.Ordinal) ? given : given + NameEnding;
            s_activeServiceNames.Add(name);
            foreach (var (key, service) in s_services)
            {
                if (key.EndsWith(name, StringComparison.Ordinal))
                {
                    Activate(service);
                }
            }
        }
    }

    public static string? GetUserProperty(string key) => s_currentUserProperties.Get(key.ToUpperInvariant());

    public static void SetUserProperty(string key, string? value)
    {
        s_currentUserProperties.Set(key.ToUpperInvariant(), value);
        UpdateUserProperties();
    }

    public static void SetUserProperty(string key, Func<string?>? provider)
    {
        s_currentUserProperties.Set(key.ToUpperInvariant(), provider);
        UpdateUserProperties();
    }

    public static void SetUserProperties(IReadOnlyDictionary<string, string> properties)
    {
        foreach (var (key, value) in properties)
        {
            // Null values are skipped here, whereas SetUserProperty stores the text "null" for
            // them. The back ends are updated once after the loop, not once for each property.
            if (value is not null)
            {
                s_currentUserProperties.Set(key.ToUpperInvariant(), value);
            }
        }

        UpdateUserProperties();
    }

    public static void RemoveUserProperty(string key)
    {
        key = key.ToUpperInvariant();
        s_currentUserProperties.Remove(key);
        // The back ends must be told directly: UpdateUserProperties only sets what the table still
        // holds, so it would not delete the property from them.
        foreach (var service in AllServices)
        {
            service.RemoveUserProperty(key);
        }
    }

    /// <summary>
    /// The values go straight to the active back ends and are not stored in the table, so a back
    /// end that is registered or activated later does not get them.
    /// </summary>
    public static void AddUserProperty(string key, IDictionary<string, string> parameters) =>
        Array.ForEach(s_activeServices.ToArray(), service => service.AddUserProperty(key, parameters));

    public static void AppendUserProperty(string key, IDictionary<string, string> parameters) =>
        Array.ForEach(s_activeServices.ToArray(), service => service.AppendUserProperty(key, parameters));

    public static void UpdateUserProperties()
    {
        foreach (var service in AllServices)
        {
            // The table is built anew for each back end. With three back ends, setting one
            // property runs each provider three times, even a provider whose result is overridden
            // by a fixed value.
            CopyProperties(service);
            service.UpdateUserProperties();
        }
    }

    public static void StartTimedEvent(string eventName, IDictionary<string, string>? parameters)
    {
        foreach (var service in AllServices)
        {
            service.StartTimedEvent(eventName, parameters);
        }
    }

    public static void EndTimedEvent(string eventName, IDictionary<string, string>? parameters)
    {
        foreach (var service in AllServices)
        {
            service.EndTimedEvent(eventName, parameters);
        }
    }

    private static void Activate(TelemetryService service)
    {
        // Without this check, a back end that matches two of the given names would be listed twice
        // and get each event twice.
        if (!s_activeServices.Contains(service))
        {
            s_activeServices.Add(service);
        }
    }

    private static void CopyProperties(TelemetryService service)
    {
        foreach (var (key, value) in UserProperties)
        {
            service.SetUserProperty(key, value);
        }
    }
}
