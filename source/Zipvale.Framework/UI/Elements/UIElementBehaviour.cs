using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Makes an object an element of the screen that is shown and hidden by two transitions.</summary>
public class UIElementBehaviour : Component, IUIElement
{
    internal string _id = "";
    internal TransitionAsset? _hideTransition;
    internal TransitionAsset? _showTransition;

    private bool _isHideRequested;
    private bool _isShowRequested;

    public virtual event Action<IHideable>? Hidden;
    public virtual event Action<IShowable>? Shown;
    public event Action? HideTransitionStarted;
    public event Action? ShowTransitionStarted;

    public virtual string ID
    {
        get => _id;
        set => _id = value;
    }

    /// <summary>The element's own copy of the shared asset.</summary>
    [field: NotStored]
    public TransitionAsset? HideTransitionInstance { get; set; }

    /// <summary>The element's own copy of the shared asset.</summary>
    [field: NotStored]
    public TransitionAsset? ShowTransitionInstance { get; set; }

    /// <summary>
    /// Starts the hide transition, if there is one. Before the element is created, the call is postponed, and
    /// <see cref="Show"/> takes precedence, whatever the order.
    /// </summary>
    public virtual void Hide()
    {
        if (ShowTransitionInstance != null)
        {
            ShowTransitionInstance.StopTransition();
        }

        if (HideTransitionInstance == null)
        {
            _isHideRequested = true;
            return;
        }

        HideTransitionInstance.StartTransition();
        HideTransitionStarted?.Invoke();
    }

    /// <summary>
    /// Starts the show transition, if there is one. Before the element is created, the call is postponed.
    /// </summary>
    public virtual void Show()
    {
        if (HideTransitionInstance != null)
        {
            HideTransitionInstance.StopTransition();
        }

        if (ShowTransitionInstance == null)
        {
            _isShowRequested = true;
            return;
        }

        ShowTransitionInstance.StartTransition();
        ShowTransitionStarted?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        HideTransitionInstance = OwnCopy(_hideTransition);
        if (_isHideRequested && HideTransitionInstance != null)
        {
            _isHideRequested = false;
            Hide();
        }

        ShowTransitionInstance = OwnCopy(_showTransition);
        if (_isShowRequested && ShowTransitionInstance != null)
        {
            _isShowRequested = false;
            Show();
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        if (HideTransitionInstance != null)
        {
            HideTransitionInstance.Completed += OnHideCompleted;
        }

        if (ShowTransitionInstance != null)
        {
            ShowTransitionInstance.Completed += OnShowCompleted;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (HideTransitionInstance != null)
        {
            HideTransitionInstance.Completed -= OnHideCompleted;
        }

        if (ShowTransitionInstance != null)
        {
            ShowTransitionInstance.Completed -= OnShowCompleted;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyNow(HideTransitionInstance);
        DestroyNow(ShowTransitionInstance);
    }

    private TransitionAsset? OwnCopy(TransitionAsset? transition)
    {
        if (transition == null)
        {
            return null;
        }

        var copy = DataAsset.Copy(transition);
        copy.Subject = Transform;
        return copy;
    }

    private void OnHideCompleted(ITransition transition) => Hidden?.Invoke(this);

    private void OnShowCompleted(ITransition transition) => Shown?.Invoke(this);
}
