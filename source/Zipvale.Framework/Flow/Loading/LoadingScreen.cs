using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Covers the screen while the flow changes views. This class shows and hides at once; derived ones may take time, and
/// call back when they cover everything and when they are hidden.
/// </summary>
public class LoadingScreen : Component
{
    internal bool _destroyOnHidden;
    internal bool DeactivateAfterLoading = true;

    /// <summary>Called once the screen covers everything; several callbacks add up.</summary>
    protected Action? ShowDelegate;

    /// <summary>Called once the screen is hidden.</summary>
    protected Action? HideDelegate;

    /// <summary>The parameters of the action that changes the views.</summary>
    protected Dictionary<string, object?>? FlowParameters;

    /// <summary>Whether the screen is still being shown or hidden.</summary>
    public virtual bool IsBusy { get; set; }

    /// <summary>Whether the screen is destroyed when hidden; the next change of views then gets a new copy.</summary>
    public bool DestroyOnHidden
    {
        get => _destroyOnHidden;
        set => _destroyOnHidden = value;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ShowDelegate = null;
        HideDelegate = null;
    }

    public virtual void Show(Action? show, Dictionary<string, object?>? flowParameters)
    {
        FlowParameters = flowParameters;
        ShowDelegate += show;
        SceneObject.SetActive(true);
        IsBusy = true;
        StartShowSequence();
    }

    public virtual void Hide(Action? hide)
    {
        HideDelegate += hide;
        IsBusy = true;
        StartHideSequence();
    }

    protected virtual void StartShowSequence() => OnShowSequenceStarted();

    protected virtual void OnShowSequenceStarted() => OnShown();

    protected virtual void StartHideSequence() => OnHidingSequenceStarted();

    protected virtual void OnHidingSequenceStarted() => OnHidden();

    protected virtual void OnShown()
    {
        IsBusy = false;
        var show = ShowDelegate;
        ShowDelegate = null;
        show?.Invoke();
    }

    protected virtual void OnHidden()
    {
        IsBusy = false;
        var hide = HideDelegate;
        HideDelegate = null;
        if (DeactivateAfterLoading)
        {
            SceneObject.SetActive(false);
        }

        if (DestroyOnHidden)
        {
            DestroyLoadingScreen();
        }

        // Last, because the callback may show the screen again.
        hide?.Invoke();
    }

    protected virtual void DestroyLoadingScreen() => Destroy(SceneObject);
}
