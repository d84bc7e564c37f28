using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A screen, on the root object of its scene. The flow opens and closes views. A view reports when it has opened or
/// closed, which may take several frames. Overrides must call the base, which updates the state, notifies the components
/// and reports to the flow.
/// </summary>
public class View : SubjectObserver
{
    /// <summary>How long the flow waits for a view that has failed partly, in seconds.</summary>
    private const float LongestWait = 5;

    protected ViewStateId CurrentStateId = ViewStateId.Closed;
    protected List<ViewComponent> ViewComponents = [];

    /// <summary>Collects analytics events while the view is open.</summary>
    protected TelemetryContext? TelemetryContext;

    protected Action? _viewLoaded;

    /// <summary>Whether the analytics context has started and not ended.</summary>
    private bool _isTracked;

    /// <summary>The parameters with which the flow last changed the view's state.</summary>
    public Dictionary<string, object?>? Parameters { get; private set; }

    /// <summary>The view's key in the flow graph.</summary>
    public string Key { get; set; } = "";

    /// <summary>While true, the flow waits before it shows the view.</summary>
    public bool IsLoading { get; set; }

    public ViewStateId State => CurrentStateId;

    /// <summary>The view that was on top when this one was loaded.</summary>
    public string FromViewKey { get; private set; } = "";

    /// <summary>The parameters with which the flow still has to open the view; null once it has.</summary>
    internal Dictionary<string, object?>? OpeningParameters { get; set; }

    /// <summary>
    /// Whether the flow waits for the view to open or to gain the focus. It is reported once, also when a routine has
    /// failed meanwhile.
    /// </summary>
    internal bool IsOpeningAwaited { get; set; }

    /// <summary>The same for closing and for losing the focus.</summary>
    internal bool IsClosingAwaited { get; set; }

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

    /// <summary>Called when the scene is loaded but nothing is visible yet; see <see cref="IsLoading"/>.</summary>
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

    /// <summary>Called when the view that covered this one has closed.</summary>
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

    /// <summary>Called when another view is about to cover this one.</summary>
    public virtual void LoseFocus(Dictionary<string, object?>? parameters)
    {
        Enter(ViewStateId.FocusLosing, parameters);
        NotifyComponents(component => component.LoseFocus(parameters));
        StartFocusLosingSequence();
    }

    /// <summary>Called when an action leads to this view while it is already on top.</summary>
    public virtual void HandleAction(string action, Dictionary<string, object?>? parameters) =>
        NotifyComponents(component => component.HandleAction(action, parameters));

    /// <summary>Whether the flow may run this action. Every component is queried, and one refusal is enough.</summary>
    public virtual bool OnTriggerAction(string action, Dictionary<string, object?>? parameters)
    {
        var isAllowed = true;
        NotifyComponents(component => isAllowed &= component.OnTriggerAction(action, parameters));
        return isAllowed;
    }

    /// <summary>Must end by calling <see cref="OnViewOpened"/>; this implementation does so at once.</summary>
    protected virtual void StartOpeningSequence()
    {
        NotifyComponents(static component => component.StartOpeningSequence());
        OnViewOpened();
    }

    /// <summary>Must end by calling <see cref="OnFocusGain"/>; this implementation does so at once.</summary>
    protected virtual void StartFocusGainingSequence()
    {
        NotifyComponents(static component => component.StartFocusGainingSequence());
        OnFocusGain();
    }

    /// <summary>Must end by calling <see cref="OnViewClosed"/>; this implementation does so at once.</summary>
    protected virtual void StartClosingSequence()
    {
        NotifyComponents(static component => component.StartClosingSequence());
        OnViewClosed();
    }

    /// <summary>Must end by calling <see cref="OnFocusLost"/>; this implementation does so at once.</summary>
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
            _isTracked = TelemetryContext.TrackTelemetry;
            if (_isTracked)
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
    /// Also called, without <see cref="CloseView"/>, when an action replaces the whole stack. When this was the last
    /// view to close, the next one is displayed before the components are notified.
    /// </summary>
    protected virtual void OnViewClosed()
    {
        Enter(ViewStateId.Closed, Parameters);
        ReportClosed(Parameters);
        // One that throws must not keep the others, or the view itself, from cleaning up.
        NotifyComponents(static component =>
        {
            try
            {
                component.OnViewClosed();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, component);
            }
        });
        EndTelemetry();
    }

    /// <summary>
    /// Lets a view clean up that is unloaded before it has closed: its closing has failed, or an action replaces the
    /// whole stack without closing the views. Of a view that other code has destroyed, only the analytics context ends.
    /// </summary>
    internal void OnViewUnloading()
    {
        if (CurrentStateId == ViewStateId.Closed)
        {
            return;
        }

        try
        {
            if (this != null)
            {
                OnViewClosed();
            }
        }
        finally
        {
            EndTelemetry();
        }
    }

    /// <summary>The analytics context stays open, because the view is still loaded below the one covering it.</summary>
    protected virtual void OnFocusLost()
    {
        Enter(ViewStateId.FocusLost, Parameters);
        ReportClosed(Parameters);
        NotifyComponents(static component => component.OnFocusLost());
    }

    public void StartLoading() => IsLoading = true;

    public void StopLoading() => IsLoading = false;

    public object? GetParameter(string key) => Parameters?.GetValueOrDefault(key);

    /// <summary>
    /// Collects all view components below the view, including inactive ones. Call it after adding some; a component that
    /// does so while it is notified adds them from the next notification on.
    /// </summary>
    public void InitViewComponents()
    {
        ViewComponents = [];
        SceneObject.GetComponentsInChildren(ViewComponents, includeInactive: true);
        ViewComponents.ForEach(component => component.CurrentView = this);
    }

    private void OnRoutineFailed(Component? owner)
    {
        if (owner == this || owner is ViewComponent component && ViewComponents.Contains(component))
        {
            Routines.Start(GoOnWithoutRoutine());
        }
    }

    /// <summary>
    /// Lets the flow go on after a routine has failed that may have been the one that opens or closes the view. Another
    /// one may still do so, but not every routine ends.
    /// </summary>
    private IEnumerator GoOnWithoutRoutine()
    {
        var (state, isLoading, latest) = (CurrentStateId, IsLoading, Time.UnscaledNow + LongestWait);
        while (
            Time.UnscaledNow < latest
            && (Routines.AreRunning(this) || ViewComponents.Exists(static component => Routines.AreRunning(component)))
        )
        {
            yield return null;
            if (this == null || (CurrentStateId, IsLoading) != (state, isLoading))
            {
                yield break;
            }
        }

        IsLoading = false;
        switch (CurrentStateId)
        {
            case ViewStateId.Opening:
                Enter(ViewStateId.Opened, Parameters);
                ReportOpened();
                break;
            case ViewStateId.Closing:
                ReportClosed(Parameters);
                break;
            case ViewStateId.FocusLosing:
                OnFocusLost();
                break;
        }
    }

    private void EndTelemetry()
    {
        if (_isTracked && TelemetryContext is not null)
        {
            _isTracked = false;
            TavroTelemetry.EndTimedEvent(TelemetryContext.ContextName);
            TavroTelemetry.EndContext(TelemetryContext);
        }
    }

    private void Enter(ViewStateId state, Dictionary<string, object?>? parameters)
    {
        CurrentStateId = state;
        Parameters = parameters;
        NotifyObservers(parameters);
    }

    /// <summary>Calls `step` for each component that has not been destroyed meanwhile.</summary>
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

    internal void ReportOpened()
    {
        if (IsOpeningAwaited && !FlowManager.IsInstanceNull)
        {
            IsOpeningAwaited = false;
            FlowManager.Instance.OnViewOpenedOrFocusGained();
        }
    }

    internal void ReportClosed(Dictionary<string, object?>? parameters)
    {
        if (IsClosingAwaited && !FlowManager.IsInstanceNull)
        {
            IsClosingAwaited = false;
            FlowManager.Instance.OnViewClosedOrFocusLost(parameters);
        }
    }
}
