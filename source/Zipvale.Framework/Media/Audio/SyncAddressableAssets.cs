using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads assets by their addresses synchronously, and keeps each until it is released.</summary>
public static class SyncAddressableAssets
{
    private static readonly Dictionary<object, EngineObject?> s_assets = [];

    /// <summary>Whether assets can be requested yet.</summary>
    public static bool Ready { get; set; }

    /// <summary>Called once the first scene is loaded.</summary>
    public static void Initialize() => MainThread.Post(static () => Ready = true);

    /// <summary>Returns null if there is no asset at the address, and caches that, too, until the release.</summary>
    public static T? LoadAsset<T>(object key)
        where T : EngineObject
    {
        ArgumentNullException.ThrowIfNull(key);
        if (!Ready)
        {
            throw new InvalidOperationException("The synchronous loader of addressable assets is not yet initialized.");
        }

        if (!s_assets.TryGetValue(key, out var asset))
        {
            asset = Resources.Load<T>(key.ToString() ?? "");
            s_assets.Add(key, asset);
            if (asset == null)
            {
                Log.Error($"There is no {typeof(T).Name} at the address {key}.");
            }
        }

        return asset as T;
    }

    public static void Release(object key)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (s_assets.Remove(key, out var asset) && asset != null)
        {
            Resources.Unload(asset);
        }
    }
}
