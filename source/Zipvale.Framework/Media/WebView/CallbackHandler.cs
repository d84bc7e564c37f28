using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One callback for each key.</summary>
public sealed class CallbackHandler<T>
    where T : notnull
{
    private readonly Dictionary<T, Action?> _callbacks = [];

    /// <exception cref="ArgumentException">The key has a callback already, which stays.</exception>
    public void Register(T key, Action? callback) => _callbacks.Add(key, callback);

    public void Unregister(T key) => _callbacks.Remove(key);

    public void Invoke(T key) => _callbacks.GetValueOrDefault(key)?.Invoke();

    public void Clear() => _callbacks.Clear();

    /// <summary>Removes all callbacks, then calls the one that this key had.</summary>
    internal void ClearAndInvoke(T key)
    {
        var callback = _callbacks.GetValueOrDefault(key);
        _callbacks.Clear();
        callback?.Invoke();
    }
}

/// <summary>The callbacks of the web view.</summary>
public static class CallbackHandler
{
    static CallbackHandler() =>
        Application.WorldEmptied += static () =>
        {
            Native.Clear();
            User.Clear();
        };

    /// <summary>The manager's own reactions to the plug-in.</summary>
    public static CallbackHandler<NativeWebViewCallbackKey> Native { get; } = new();

    /// <summary>The callbacks that were passed as options of the open page.</summary>
    public static CallbackHandler<NativeWebViewOptionType> User { get; } = new();
}
