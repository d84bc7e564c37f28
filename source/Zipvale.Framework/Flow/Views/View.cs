using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A screen, on the root object of its scene. The flow opens and closes it; it reports back when it has done so,
/// and thus may take its time. Overrides call the base, which keeps state, components and the flow's counts right.
/// </summary>
public class View : SubjectObserver
{
    protected ViewStateId CurrentStateId = ViewStateId.Closed;
    protected List<ViewComponent> ViewComponents = [];

    /// <summary>What analytics collect while the view is open.</summary>
    protected TelemetryContext? TelemetryContext;

    protected Action? _viewLoaded;

    /// <summary>The parameters of the last call from the flow.</summary>
    public Dictionary<string, object?>? Parameters { get; private set; }

    /// <summary>The view's key in the flow graph.</summary>
    public string Key { get; set; } = "";

    /// <summary>While true, the flow waits before it shows the view.</summary>
    public bool IsLoading { get; set; }

    public ViewStateId State => CurrentStateId;

    /// <summary>The view that was on top when this one was loaded.</summary>
    public string FromViewKey { get; private set; } = "";

    /// <summary>The action that loaded this view.</summary>
    public string FromActionKey { get; private set; } = "";

    /// <summary>Whether actions that had to wait may run while this view is on top.</summary>
    public virtual bool HandlesQueuedActions => true;

    protected virtual bool InitialLoadingState => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        CurrentStateId = ViewStateId.Closed;
        IsLoading = InitialLoadingState;
        InitViewComponents();
        Routines.Failed += OnRoutineFailed;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Routines.Failed -= OnRoutineFailed;
    }

    /// <summary>The scene is there, nothing is shown yet; see <see cref="IsLoading"/>.</summary>
    public virtual void OnViewLoading(Dictionary<string, object?>? parameters) =>
        NotifyComponents(component => component.OnViewLoading(parameters));

    public virtual void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        Enter(ViewStateId.Loaded, parameters);
        NotifyComponents(component => component.OnViewLoaded(parameters));
        _viewLoaded?.Invoke();
        if (!FlowManager.IsInstanceNull)
        {
            FromViewKey = FlowManager.Instance.LastActiveViewKey;
            FromActionKey = FlowManager.Instance.LastUsedActionKey;
        }
    }

    public virtual void OpenView(Dictionary<string, object?>? parameters)
    {
        Enter(ViewStateId.Opening, parameters);
        NotifyComponents(component => component.OpenView(parameters));
        StartOpeningSequence();
    }

    /// <summary>The view that covered this one was closed.</summary>
    public virtual void GainFocus(Dictionary<string, object?>? parameters)
    {
        Enter(ViewStateId.Opening, parameters);
        NotifyComponents(component => component.GainFocus(parameters));
        StartFocusGainingSequence();
    }

    public virtual void CloseView(Dictionary<string, object?>? parameters)
    {
        Enter(ViewStateId.Closing, parameters);
        NotifyComponents(component => component.CloseView(parameters));
        StartClosingSequence();
    }

    /// <summary>Another view is about to cover this one.</summary>
    public virtual void LoseFocus(Dictionary<string, object?>? parameters)
    {
        Enter(ViewStateId.FocusLosing, parameters);
        NotifyComponents(component => component.LoseFocus(parameters));
        StartFocusLosingSequence();
    }

    /// <summary>An action led to this view while it was on top already.</summary>
    public virtual void HandleAction(string action, Dictionary<string, object?>? parameters) =>
        NotifyComponents(component => component.HandleAction(action, parameters));

    /// <summary>
    /// Whether the flow may leave by this action. Every component is queried, and one refusal is enough.
    /// </summary>
    public virtual bool OnTriggerAction(string action, Dictionary<string, object?>? parameters)
    {
        var isAllowed = true;
        NotifyComponents(component => isAllowed &= component.OnTriggerAction(action, parameters));
        return isAllowed;
    }

    /// <summary>Ends with <see cref="OnViewOpened"/>, here at once.</summary>
    protected virtual void StartOpeningSequence()
    {
        NotifyComponents(static component => component.StartOpeningSequence());
        OnViewOpened();
    }

    /// <summary>Ends with <see cref="OnFocusGain"/>, here at once.</summary>
    protected virtual void StartFocusGainingSequence()
    {
        NotifyComponents(static component => component.StartFocusGainingSequence());
        OnFocusGain();
    }

    /// <summary>Ends with <see cref="OnViewClosed"/>, here at once.</summary>
    protected virtual void StartClosingSequence()
    {
        NotifyComponents(static component => component.StartClosingSequence());
        OnViewClosed();
    }

    /// <summary>Ends with <see cref="OnFocusLost"/>, here at once.</summary>
    protected virtual void StartFocusLosingSequence()
    {
        NotifyComponents(static component => component.StartFocusLosingSequence());
        OnFocusLost();
    }

    protected virtual void OnViewOpened()
    {
        Enter(ViewStateId.Opened, Parameters);
        ReportOpened();
        NotifyComponents(static component => component.OnViewOpened());
        if (
            // A listener may have closed the view again.
            CurrentStateId != ViewStateId.Closed
            && !FlowManager.IsInstanceNull
            && FlowManager.Instance.CurrentViewNode is { } node
        )
        {
            TelemetryContext = new TelemetryContext(node.ContextName, node.TrackTelemetry);
            if (TelemetryContext.TrackTelemetry)
            {
                TavroTelemetry.StartContext(TelemetryContext);
                TavroTelemetry.StartTimedEvent(TelemetryContext.ContextName);
            }
        }
    }

    protected virtual void OnFocusGain()
    {
        Enter(ViewStateId.Opened, Parameters);
        ReportOpened();
        NotifyComponents(static component => component.OnFocusGain());
    }

    /// <summary>
    /// When this was the last view to close, the next one is displayed before the components are notified.
    /// </summary>
    protected virtual void OnViewClosed()
    {
        Enter(ViewStateId.Closed, Parameters);
        ReportClosed();
        NotifyComponents(static component => component.OnViewClosed());
        EndTelemetry();
    }

    /// <summary>An action that replaces the whole stack unloads its views without closing them.</summary>
    internal void OnViewUnloading()
    {
        if (CurrentStateId != ViewStateId.Closed)
        {
            EndTelemetry();
        }
    }

    /// <summary>The view stays below the one that covers it, and so does its analytics context.</summary>
    protected virtual void OnFocusLost()
    {
        Enter(ViewStateId.FocusLost, Parameters);
        ReportClosed();
        NotifyComponents(static component => component.OnFocusLost());
    }

    public void StartLoading() => IsLoading = true;

    public void StopLoading() => IsLoading = false;

    public object? GetParameter(string key) => Parameters?.GetValueOrDefault(key);

    /// <summary>Includes every component below, also inactive ones.</summary>
    public void InitViewComponents()
    {
        ViewComponents.Clear();
        SceneObject.GetComponentsInChildren(ViewComponents, includeInactive: true);
        ViewComponents.ForEach(component => component.CurrentView = this);
    }

    /// <summary>The flow must not wait for ever for a view whose opening or closing was interrupted.</summary>
    private void OnRoutineFailed(Component? owner)
    {
        if (owner != this && !(owner is ViewComponent component && ViewComponents.Contains(component)))
        {
            return;
        }

        IsLoading = false;
        switch (CurrentStateId)
        {
            case ViewStateId.Opening:
                Enter(ViewStateId.Opened, Parameters);
                ReportOpened();
                break;
            case ViewStateId.Closing:
                OnViewClosed();
                break;
            case ViewStateId.FocusLosing:
                OnFocusLost();
                break;
        }
    }

    private void EndTelemetry()
    {
        if (TelemetryContext is { TrackTelemetry: true })
        {
            TavroTelemetry.EndTimedEvent(TelemetryContext.ContextName);
            TavroTelemetry.EndContext();
        }
    }

    private void Enter(ViewStateId state, Dictionary<string, object?>? parameters)
    {
        CurrentStateId = state;
        Parameters = parameters;
        NotifyObservers(parameters);
    }

    /// <summary>Components may have been destroyed since the view was made.</summary>
    private void NotifyComponents(Action<ViewComponent> step)
    {
        foreach (var component in ViewComponents)
        {
            if (component != null)
            {
                step(component);
            }
        }
    }

    private static void ReportOpened()
    {
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.OnViewOpenedOrFocusGained();
        }
    }

    private void ReportClosed()
    {
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.OnViewClosedOrFocusLost(Parameters);
        }
    }
}
