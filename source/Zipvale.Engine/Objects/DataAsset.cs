namespace Zipvale.Engine;

/// <summary>Data that belongs to no scene: settings, tables, events. Every load returns the same instance.</summary>
public abstract class DataAsset : EngineObject
{
    protected virtual void OnCreate() { }

    protected virtual void OnActivated() { }

    protected virtual void OnDeactivated() { }

    protected virtual void OnDestroyed() { }

    /// <summary>A new asset, named after its type; `author` sets its values before the hooks run.</summary>
    public static T Create<T>(Action<T>? author = null)
        where T : DataAsset, new()
    {
        var asset = new T { Name = typeof(T).Name };
        author?.Invoke(asset);
        asset.Begin();
        return asset;
    }

    public static DataAsset Create(Type type)
    {
        var asset = (DataAsset)Activator.CreateInstance(type)!;
        asset.Name = type.Name;
        asset.Begin();
        return asset;
    }

    /// <summary>An independent asset with the same name and values; assets it refers to stay shared.</summary>
    public static T Copy<T>(T original)
        where T : DataAsset
    {
        var copy = (T)Activator.CreateInstance(original.GetType())!;
        copy.Name = original.Name;
        StoredFields.CopyAll(original, copy, []);
        copy.Begin();
        return copy;
    }

    public override EngineObject Clone() => Copy(this);

    internal void Begin()
    {
        try
        {
            OnCreate();
            OnActivated();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }

    internal override void DestroySelf()
    {
        if (IsDestroyed)
        {
            return;
        }

        try
        {
            OnDeactivated();
            OnDestroyed();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }

        MarkDestroyed();
    }
}
