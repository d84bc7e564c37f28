/*
 * Fans one call out over the listeners of the services in AdvertisementHelper.RegisteredServices.
 * It keeps no list of its own: a call reaches the services registered at that moment, so a service
 * that registers later does not get a callback added before. The two queries read which locations
 * a listener has recorded as served.
 */
namespace Zipvale.Framework;

/// <summary>Acts on the listeners of all registered services.</summary>
public static class AdvertisementStatusHandler
{
    public static void RegisterAdvertisementCallbacks(Action<AdStatusListener> callback)
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.AdStatusReceived += callback;
        }
    }

    /// <summary>
    /// Pass the same method of the same instance as at registration, because delegates are matched
    /// by target and method.
    /// </summary>
    public static void UnRegisterAdvertisementCallbacks(Action<AdStatusListener> callback)
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.AdStatusReceived -= callback;
        }
    }

    public static void StopAdvertisementTimerForAllServices()
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.StopAdvertisementTimer();
        }
    }

    /// <param name="servicesToCheck">If it is null or empty, all services are checked.</param>
    public static bool DidShowAdAtLocation(string location, string[]? servicesToCheck) =>
        AdvertisementHelper.RegisteredServices.Any(service =>
            (servicesToCheck is null or [] || servicesToCheck.Contains(service.ServiceName))
            && CheckIfLocationWasServed(location, service)
        );

    public static bool CheckIfLocationWasServed(string location, AdService service) =>
        service.Listener.AdInfo.LocationsServed.Contains(location);
}
