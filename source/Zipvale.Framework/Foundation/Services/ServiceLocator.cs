using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps one service for each type. A service is found only by the exact type under which it was registered. A
/// destroyed service counts as missing.
/// </summary>
public sealed class ServiceLocator
{
    private readonly Dictionary<Type, object> _services = [];

    public object? Get(Type type) =>
        _services.GetValueOrDefault(type) is var service and not EngineObject { IsDestroyed: true } ? service : null;

    public T? Get<T>()
        where T : class => (T?)Get(typeof(T));

    /// <summary>
    /// Registers a service under a type; null unregisters it. A service that is not of that type is ignored.
    /// </summary>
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
