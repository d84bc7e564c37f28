using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Lets the game decide which items are locked, and which object appears when an item is pulled out of its list.
/// </summary>
public class ScrollItemAssetManager : SingletonComponent<ScrollItemAssetManager>
{
    public delegate void IsUnlockedHandler(string itemId, ref bool isUnlocked);

    public delegate void LoadedDropItemHandler(string itemId, ref SceneObject? dropItem);

    /// <summary>The folder of the items' templates, each named after its item.</summary>
    internal string? TemplatePath;

    /// <summary>If false, a listener of <see cref="OnLoadedDropItem"/> provides the object.</summary>
    internal bool UseDefaultLoadDropItem = true;

    public event IsUnlockedHandler? OnIsUnlocked;
    public event LoadedDropItemHandler? OnLoadedDropItem;

    public virtual SceneObject? LoadDropItem(string itemId)
    {
        if (!UseDefaultLoadDropItem)
        {
            SceneObject? dropItem = null;
            OnLoadedDropItem?.Invoke(itemId, ref dropItem);
            return dropItem;
        }

        var template = string.IsNullOrEmpty(TemplatePath)
            ? null
            : Resources.Load<SceneObject>($"{TemplatePath}/{itemId}");
        return template == null ? null : SceneObject.Copy(template);
    }

    /// <summary>Returns true, unless a listener of <see cref="OnIsUnlocked"/> locks the item.</summary>
    public virtual bool IsUnlocked(string itemId)
    {
        var isUnlocked = true;
        OnIsUnlocked?.Invoke(itemId, ref isUnlocked);
        return isUnlocked;
    }
}
