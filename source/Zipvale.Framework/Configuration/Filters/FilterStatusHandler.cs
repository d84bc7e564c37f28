using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Lets modules evaluate all filters again when something that the filters test has changed. A value that was replaced
/// before stays replaced, even if its filter no longer matches.
/// </summary>
public static class FilterStatusHandler
{
    private static Action? s_callbacks;

    static FilterStatusHandler() => Application.WorldEmptied += static () => s_callbacks = null;

    /// <summary>Registers a callback. It is called only once for each update, however often it is registered.</summary>
    public static void RegisterCallback(Action? callback) => s_callbacks = s_callbacks - callback + callback;

    public static void DeregisterCallback(Action? callback) => s_callbacks -= callback;

    public static void UpdateFilterStatuses() => Listeners.Notify(s_callbacks);
}
