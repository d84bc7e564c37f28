using System.Reflection;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Non-generic base class of all asset singletons.</summary>
public abstract class ScriptableSingleton : DataAsset;

/// <summary>
/// A singleton data asset, loaded on first use from the path that its type declares with
/// <see cref="ResourcePathAttribute"/>.
/// </summary>
public abstract class ScriptableSingleton<T> : ScriptableSingleton
    where T : ScriptableSingleton<T>
{
    private static readonly string? s_path = typeof(T).GetCustomAttribute<ResourcePathAttribute>()?.Path;
    private static T? s_instance;

    /// <summary>The asset; null if it cannot be loaded. The next access then tries again.</summary>
    public static T? Instance
    {
        get
        {
            if (s_instance == null && s_path is not null)
            {
                s_instance = Resources.Load<T>(s_path);
            }

            return s_instance;
        }
    }

    /// <summary>Does not load the asset.</summary>
    public static bool IsInstanceNull => s_instance == null;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_instance = null;
    }
}
