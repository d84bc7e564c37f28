using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The start-up screen. Derived screens that fade in or out raise the events later.</summary>
public class InitializationScreen : Component
{
    /// <summary>The object that is shown and hidden, if any.</summary>
    internal SceneObject? _root;

    /// <summary>Raised when the screen is hidden and can be destroyed.</summary>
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
