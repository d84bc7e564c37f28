using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Assets that change an animator, pushed on top of each other and popped again. Each push keeps its load and its
/// change together, so that neither a failed load nor a slow one upsets the order.
/// </summary>
public abstract class AnimatorOverrideStack<TAsset, TReference> : Component
    where TAsset : EngineObject
    where TReference : AssetReference<TAsset>
{
    internal Animator? _animator;

    private readonly List<(LoadAssetReferenceCommand<TAsset> Load, ICommand? Change)> _pushes = [];

    /// <summary>Loads the asset and applies it, within the call if it is already loaded.</summary>
    public void PushOverrides(TReference reference)
    {
        ArgumentNullException.ThrowIfNull(reference);
        var load = new LoadAssetReferenceCommand<TAsset>(reference);
        load.Executed += OnOverrideAssetLoaded;
        _pushes.Add((load, null));
        load.Execute();
    }

    /// <summary>Reverts the latest push and returns its reference; null when there is none.</summary>
    public TReference? PopOverrides()
    {
        if (_pushes.Count == 0)
        {
            return null;
        }

        var (load, change) = _pushes[^1];
        _pushes.RemoveAt(_pushes.Count - 1);
        change?.Revert();
        load.Revert();
        return (TReference)load.AssetReference;
    }

    public void Clear()
    {
        while (_pushes.Count > 0)
        {
            PopOverrides();
        }
    }

    protected override void OnDestroyed()
    {
        _pushes.ForEach(static push => push.Load.Dispose());
        _pushes.Clear();
        base.OnDestroyed();
    }

    /// <summary>
    /// The command that applies an asset to the current state; null when there is nothing to apply it to.
    /// </summary>
    private protected abstract ICommand? CreateChange(TAsset asset);

    private void OnOverrideAssetLoaded(IAsyncCommand command)
    {
        // Later pushes may have loaded sooner: they are taken off and put on top again.
        var loaded = _pushes.FindIndex(push => push.Load == command);
        for (var i = _pushes.Count - 1; i >= loaded; i--)
        {
            _pushes[i].Change?.Revert();
        }

        for (var i = loaded; i < _pushes.Count; i++)
        {
            var load = _pushes[i].Load;
            var change = load.Asset != null ? CreateChange(load.Asset) : null;
            _pushes[i] = (load, change);
            change?.Execute();
        }
    }
}
