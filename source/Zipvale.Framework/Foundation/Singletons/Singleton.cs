using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A singleton that is a plain object, created on first use and kept for the rest of the run.</summary>
public abstract class Singleton<T>
    where T : Singleton<T>, new()
{
    private static T? s_instance;

    static Singleton() => Application.WorldEmptied += static () => s_instance = null;

    public static T Instance
    {
        get
        {
            PrewarmInstance();
            return s_instance!;
        }
    }

    /// <summary>Does not create the instance.</summary>
    public static bool IsInstanceNull => s_instance is null;

    public static void PrewarmInstance()
    {
        if (s_instance is null)
        {
            s_instance = new T();
            s_instance.Initialize();
        }
    }

    /// <summary>Called once, after <see cref="Instance"/> has been set.</summary>
    protected virtual void Initialize() { }
}
