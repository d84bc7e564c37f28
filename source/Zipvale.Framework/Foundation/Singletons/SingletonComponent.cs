using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Non-generic base class of all component singletons.</summary>
public abstract class SingletonComponent : SubjectObserver
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Clear();
    }

    protected virtual void Clear() { }

    protected virtual void Initialize() { }
}

/// <summary>
/// A singleton component, created on first use and then kept across scene loads. One that a scene creates is destroyed
/// with that scene, unless its object is kept. The latest one created is the registered instance.
/// </summary>
public abstract class SingletonComponent<T> : SingletonComponent
    where T : SingletonComponent<T>, new()
{
    private static T? s_instance;

    public static T Instance
    {
        get
        {
            PrewarmInstance();
            return s_instance!;
        }
    }

    /// <summary>Does not create the instance.</summary>
    public static bool IsInstanceNull => s_instance == null;

    /// <summary>Finds or creates the instance now, so that the first use costs nothing.</summary>
    public static void PrewarmInstance()
    {
        if (s_instance != null)
        {
            return;
        }

        var name = typeof(T).Name;
        var holder = SceneObject.Find(name).OrNull() ?? new SceneObject(name);
        s_instance = holder.GetOrAddComponent<T>();
        holder.KeepAcrossScenes();
    }

    /// <summary>Makes this the registered instance. Overrides call the base first.</summary>
    protected override void Initialize()
    {
        base.Initialize();
        s_instance = (T)this;
    }

    protected override void Clear()
    {
        base.Clear();
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }
    }
}
