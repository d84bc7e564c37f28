using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>What is seen while the program starts. One that comes or goes slowly raises its events later.</summary>
public class InitializationScreen : Component
{
    /// <summary>What is switched on and off, if anything.</summary>
    internal SceneObject? _root;

    /// <summary>The screen may be removed.</summary>
    public event Action<InitializationScreen>? Hidden;

    public event Action<InitializationScreen>? Shown;

    public virtual void Hide()
    {
        if (_root != null)
        {
            _root.SetActive(false);
        }

        OnHidden();
    }

    public virtual void Show()
    {
        if (_root != null)
        {
            _root.SetActive(true);
        }

        OnShown();
    }

    public void Destroy() => Destroy(SceneObject);

    protected virtual void OnHidden() => Hidden?.Invoke(this);

    protected virtual void OnShown() => Shown?.Invoke(this);
}
