using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets modules have all filters evaluated again when something that they test has changed.</summary>
public static class FilterStatusHandler
{
    private static Action? s_callbacks;

    static FilterStatusHandler() => Application.WorldEmptied += static () => s_callbacks = null;

    /// <summary>Holds each callback once, however often it is registered.</summary>
    public static void RegisterCallback(Action? callback) => s_callbacks = s_callbacks - callback + callback;

    public static void DeregisterCallback(Action? callback) => s_callbacks -= callback;

    public static void UpdateFilterStatuses() => s_callbacks?.Invoke();
}
