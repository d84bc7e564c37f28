using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The program-wide service locator. Modules register their services by interface at start-up; callers must handle a
/// missing service.
/// </summary>
public static class CoreServices
{
    private static ServiceLocator s_services = new();

    static CoreServices() => Application.WorldEmptied += static () => s_services = new ServiceLocator();

    public static T? Get<T>()
        where T : class => s_services.Get<T>();

    /// <summary>Registers a service in place of any earlier one of that type; null unregisters it.</summary>
    public static void Set<T>(T? service)
        where T : class => s_services.Set(service);

    public static bool TryGet<T>([NotNullWhen(true)] out T? service)
        where T : class
    {
        service = Get<T>();
        return service is not null;
    }
}
