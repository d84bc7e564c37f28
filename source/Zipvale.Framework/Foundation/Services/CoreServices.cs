using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The program-wide service locator, with services by interface. Modules register theirs at start-up;
/// callers handle a missing one.
/// </summary>
public static class CoreServices
{
    private static ServiceLocator s_services = new();

    static CoreServices() => Application.WorldEmptied += static () => s_services = new ServiceLocator();

    public static T? Get<T>()
        where T : class => s_services.Get<T>();

    /// <summary>The last registration wins; null unregisters the service.</summary>
    public static void Set<T>(T? service)
        where T : class => s_services.Set(service);

    public static bool TryGet<T>([NotNullWhen(true)] out T? service)
        where T : class
    {
        service = Get<T>();
        return service is not null;
    }
}
