using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps one service for each type under which services are registered; look-ups need that very type. A destroyed service
/// counts as none.
/// </summary>
public sealed class ServiceLocator
{
    private readonly Dictionary<Type, object> _services = [];

    public object? Get(Type type) =>
        _services.GetValueOrDefault(type) is var service and not EngineObject { IsDestroyed: true } ? service : null;

    public T? Get<T>()
        where T : class => (T?)Get(typeof(T));

    /// <summary>Null removes what was registered; a service that is not of the type is ignored.</summary>
    public void Set(Type type, object? service)
    {
        if (service is null or EngineObject { IsDestroyed: true })
        {
            _services.Remove(type);
        }
        else if (type.IsInstanceOfType(service))
        {
            _services[type] = service;
        }
    }

    public void Set<T>(T? service)
        where T : class => Set(typeof(T), service);
}
