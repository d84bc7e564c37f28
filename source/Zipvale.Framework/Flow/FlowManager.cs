using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Navigates between screens. An action leads to a view: the views that it replaces close, the scene of the new one is
/// loaded, the old scenes are unloaded and the new view opens. With <see cref="ActionNode.Loading"/>, the old scenes
/// are unloaded first. When a new view replaces several on top of each other, these close only as they are unloaded,
/// without their closing sequences. Even if a view throws meanwhile, the next action works.
/// </summary>
public sealed partial class FlowManager : SingletonComponent<FlowManager>
{
    public const float LoadingDepth = -75;
    public const float PopupDepth = -3;
    public const float PopupDepthOffset = -1;
    public const float OverlayDepth = -2.9f;
    public const float OverlayOffset = 1;

    private const string Tag = nameof(FlowManager);

    public Dictionary<string, ViewNode> Views = [];
    public Dictionary<string, ActionNode> FlowActions = [];

    /// <summary>For each stacked view, whether it was opened as a popup with the overlay behind it.</summary>
    public readonly Stack<bool> OverlayStack = new();

    /// <summary>The views shown, bottom first.</summary>
    private readonly ViewStack _viewStack = new();

    /// <summary>Views that are off the stack, whose scenes are unloaded at the end of the display.</summary>
    private readonly ViewStack _viewToPopStack = new();

    private readonly List<QueuedAction> _queuedActions = [];

    /// <summary>The change that is under way; null while the flow is free.</summary>
    private ViewChange? _change;

    /// <summary>Called when a display is complete.</summary>
    public delegate void OnViewDisplayed();

    /// <summary>
    /// Can redirect an action to another view by returning its key; an empty or unknown key closes the top view. Of
    /// several handlers, the last one's result applies.
    /// </summary>
    public event Func<ActionNode, string>? RedirectAction;

    /// <summary>Whether touches are ignored while the screen changes.</summary>
    public bool IsIgnoringTouches { get; set; } = true;

    /// <summary>The view that was on top when the last display started.</summary>
    public string LastActiveViewKey { get; set; } = "";

    public string LastUsedActionKey { get; set; } = "";

    public View? CurrentView => _viewStack.Peek().OrNull();

    public ViewNode? CurrentViewNode => CurrentView == null ? null : Views.GetValueOrDefault(CurrentView.Key);

    public bool IsBusy => _change is not null;

    public bool IsViewOnTheStack(string viewKey) => _viewStack.IndexOf(viewKey) >= 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        _cloudSyncListener = AddComponent<CloudSyncListener>();
    }

    protected override void Update()
    {
        base.Update();
        FollowOrientation();
        LeaveLostViews();
        if (_isQueueCheckDue && !IsBusy)
        {
            CheckForQueuedActions();
        }
    }

    /// <summary>
    /// Starts an action; false when it was refused, dropped, or has to wait. Views may already have changed when this
    /// returns.
    /// </summary>
    public bool TriggerAction(
        string actionKey,
        Dictionary<string, object?>? parameters = null,
        OnViewDisplayed? onViewDisplayed = null,
        LoadMode loadingMode = LoadMode.Additive
    )
    {
        LeaveLostViews();
        if (IsBusy)
        {
            QueueAction(actionKey, parameters, onViewDisplayed, loadingMode);
            return false;
        }

        var view = CurrentView;
        if (view == null || CurrentViewNode is not { } node)
        {
            return Refuse(" as the current view is null");
        }

        if ((node.GetAction(actionKey) ?? FlowActions.GetValueOrDefault(actionKey)) is not { } action)
        {
            return Refuse($" as it isn't defined in the view {node.Key}");
        }

        LastUsedActionKey = action.Key;
        if (action.View.Length > 0 && !Views.ContainsKey(action.View))
        {
            return Refuse($" as the view {action.View} isn't defined");
        }

        var table = MergeParameters(parameters, action);
        LeaveBreadcrumb(action, table);

        // From here on, whatever the view triggers has to wait.
        var change = _change = new ViewChange(action, table)
        {
            From = node,
            OnDisplayed = onViewDisplayed,
            LoadMode = loadingMode,
        };
        if (!MayLeave(view, actionKey, table))
        {
            _change = null;
            return Refuse($" as the current view {view.Key} canceled it in the virtual function OnTriggerAction");
        }

        Input.IgnoreSecondTap();
        SetTouchHandling(false);

        // Before any view leaves the stack, because handlers look at it.
        Redirect(change);
        if (!LeaveViews(change))
        {
            StartRoutine(DisplayView(change));
        }

        return true;

        bool Refuse(string reason)
        {
            Zazoriv.Log(Tag, $"Can't trigger the action {actionKey}{reason}");
            return false;
        }
    }

    /// <summary>
    /// Called when a view has closed or lost the focus. When no other view is still closing, the display begins.
    /// </summary>
    public void OnViewClosedOrFocusLost(Dictionary<string, object?>? parameters)
    {
        // A view that closes by itself does not start a display.
        if (_change is { ClosingViews: > 0 } change && --change.ClosingViews == 0)
        {
            change.Parameters = parameters;
            StartRoutine(DisplayView(change));
        }
    }

    /// <summary>Called when a view has opened or gained the focus, which completes the change.</summary>
    public void OnViewOpenedOrFocusGained()
    {
        if (_change is { IsOpening: true } change)
        {
            _change = null;
            OnLoadingSequenceCompleted(change.OnDisplayed);
        }
    }

    /// <summary>Returns a view's parameters for the next view, without the two that the flow adds itself.</summary>
    public static Dictionary<string, object?> ForNextView(Dictionary<string, object?>? parameters) =>
        new(
            (parameters ?? []).Where(static entry => entry.Key is not (ActionNode.ActionParam or ActionNode.FromParam))
        );

    /// <summary>Of duplicate keys, the first value is kept.</summary>
    public static void AddParameter(Dictionary<string, object?> parameters, string key, object? value)
    {
        if (!parameters.TryAdd(key, value))
        {
            Zazoriv.LogFormat(
                Tag,
                "Tried to add the parameter {0} twice with the values \"{1}\" and \"{2}\"",
                key,
                parameters[key],
                value
            );
        }
    }

    /// <summary>Makes the scene of a view the active one, to which new objects are added.</summary>
    public void SetActiveScene(View view) => Scenes.SetActive(view.SceneObject.Scene);

    /// <summary>Makes the scene that stays for the whole run the active one, to which new objects are added.</summary>
    public void ResetActiveScene()
    {
        if (Scenes.Find(InitializationScene) is { } scene)
        {
            Scenes.SetActive(scene);
        }
    }

    /// <summary>Returns the caller's parameters together with those of the action.</summary>
    private static Dictionary<string, object?> MergeParameters(
        Dictionary<string, object?>? parameters,
        ActionNode action
    )
    {
        var table = new Dictionary<string, object?>(parameters ?? []);
        foreach (var (key, value) in action.Parameters)
        {
            AddParameter(table, key, value);
        }

        return table;
    }

    /// <summary>Notes the action for crash reports.</summary>
    private static void LeaveBreadcrumb(ActionNode action, Dictionary<string, object?> table) =>
        Zazoriv.LogBacktraceBreadcrumb(
            "Tavro:Flow:Action: " + action.Key,
            LogType.Log,
            table.ToDictionary(
                static entry => entry.Key,
                static entry => Convert.ToString(entry.Value ?? "null", CultureInfo.InvariantCulture)!
            )
        );

    /// <summary>Returns whether the view allows the action. A view that throws must not block the player.</summary>
    private static bool MayLeave(View view, string actionKey, Dictionary<string, object?> table)
    {
        var mayLeave = true;
        Attempt(view, () => mayLeave = view.OnTriggerAction(actionKey, table));
        return mayLeave;
    }

    /// <summary>
    /// Closes the views that the action replaces, or takes the focus from the one that it covers. The display begins
    /// when the last of them reports, which may be at once. False when there is no view to wait for.
    /// </summary>
    private bool LeaveViews(ViewChange change)
    {
        var (targetKey, table) = (change.TargetKey, change.Parameters);
        var closing = _viewStack.Views.Where(view => IsViewWillUnload(view, change)).ToArray();
        if (
            closing.Length > 1
            && !IsViewOnTheStack(targetKey)
            && change.Action is { UnstackAllPopup: false, UnstackPreviousPopup: false }
        )
        {
            // A new view replaces them all: they close as they are unloaded.
            return false;
        }

        if (closing.Length > 0)
        {
            change.ClosingViews = closing.Length;
            foreach (var view in closing)
            {
                Leave(view, table, () => view.CloseView(table));
            }

            return true;
        }

        var top = CurrentView;
        if (targetKey.Length > 0 && top != null && top.Key != targetKey)
        {
            change.ClosingViews = 1;
            Leave(top, table, () => top.LoseFocus(table));
            return true;
        }

        return false;
    }

    private bool IsViewWillUnload(View view, ViewChange change) =>
        _viewStack.Views.IndexOf(view) >= CountStayingViews(change);

    /// <summary>
    /// How many views stay on the stack, counted from the bottom. The change closes or replaces those above them.
    /// </summary>
    private int CountStayingViews(ViewChange change)
    {
        var (action, count) = (change.Action, _viewStack.Count);
        if (_viewStack.IndexOf(change.TargetKey) is >= 0 and var position)
        {
            return action.Reload ? position : position + 1;
        }

        if (!Views.ContainsKey(change.TargetKey))
        {
            // There is no view to display, so the action closes the top one.
            return action.UnstackAllPopup ? 1 : Math.Max(count - 1, 0);
        }

        // The lowest view stays below any popup.
        return action switch
        {
            { Popup: false } => 0,
            { UnstackAllPopup: true } => 1,
            { UnstackPreviousPopup: true } => Math.Max(count - 1, 1),
            _ => count,
        };
    }

    /// <summary>
    /// Closes a view or takes its focus. If the view throws before it has reported that it is closed, it counts as
    /// closed.
    /// </summary>
    private static void Leave(View view, Dictionary<string, object?>? table, Action leave)
    {
        view.IsClosingAwaited = true;
        if (!Attempt(view, leave))
        {
            view.ReportClosed(table);
        }
    }

    private void QueueAction(
        string actionKey,
        Dictionary<string, object?>? parameters,
        OnViewDisplayed? onViewDisplayed,
        LoadMode loadingMode
    )
    {
        var boundTo = _change!.From;
        var action = boundTo?.GetAction(actionKey);
        if (action is null)
        {
            boundTo = null;
            action = CurrentViewNode?.GetAction(actionKey) ?? FlowActions.GetValueOrDefault(actionKey);
        }

        if (action is { Queue: true })
        {
            _queuedActions.Add(new QueuedAction(actionKey, parameters, onViewDisplayed, loadingMode, boundTo));
        }
    }

    private void OnLoadingSequenceCompleted(OnViewDisplayed? callback)
    {
        if (callback is not null)
        {
            Attempt(this, () => callback());
        }

        // A listener may have triggered an action already: then touches stay ignored until that is complete.
        if (!IsBusy)
        {
            SetTouchHandling(true);
        }
    }

    private void SetTouchHandling(bool isOn)
    {
        if (IsIgnoringTouches && !TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.IsHandlingTouches = isOn;
        }
    }

    /// <summary>Runs code of a view; what it throws is logged, and the flow continues. False when it threw.</summary>
    private static bool Attempt(EngineObject actor, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, actor);
            return false;
        }
    }

    /// <summary>
    /// What the flow does for one action or launch: first views close or lose the focus, then the new view is displayed,
    /// and at last it opens.
    /// </summary>
    private sealed class ViewChange(ActionNode action, Dictionary<string, object?>? parameters = null)
    {
        public ActionNode Action { get; } = action;

        public Dictionary<string, object?>? Parameters { get; set; } = parameters;

        /// <summary>The view on top when the action was triggered; none for a launch.</summary>
        public ViewNode? From { get; init; }

        /// <summary>The view to display, after any redirection; empty to close the top one.</summary>
        public string TargetKey { get; set; } = action.View;

        public LoadMode LoadMode { get; init; } = LoadMode.Additive;

        /// <summary>Called when the change is complete.</summary>
        public OnViewDisplayed? OnDisplayed { get; set; }

        /// <summary>How many views must still close or lose the focus before the display begins.</summary>
        public int ClosingViews { get; set; }

        /// <summary>The new view, once it is loaded.</summary>
        public View? Loaded { get; set; }

        /// <summary>Why the scene of the new view is incomplete.</summary>
        public Exception? Failure { get; set; }

        /// <summary>Whether the display has ended and only its view must still open or gain the focus.</summary>
        public bool IsOpening { get; set; }
    }

    /// <summary>Views on top of each other, the last one in front.</summary>
    private sealed class ViewStack
    {
        public readonly List<View> Views = [];

        public int Count => Views.Count;

        public void Push(View view) => Views.Add(view);

        public View? Pop()
        {
            if (Views.Count == 0)
            {
                return null;
            }

            var top = Views[^1];
            Views.RemoveAt(Views.Count - 1);
            return top;
        }

        public View? Peek() => Views.Count > 0 ? Views[^1] : null;

        /// <summary>The lowest position of a view with this key, or -1.</summary>
        public int IndexOf(string viewKey) => Views.FindIndex(view => view.Key == viewKey);
    }

    /// <summary>An action that waits until the flow is free. With a view node, it runs only on that view.</summary>
    private sealed class QueuedAction(
        string actionKey,
        Dictionary<string, object?>? parameters,
        OnViewDisplayed? onViewDisplayed,
        LoadMode loadingMode,
        ViewNode? viewNode
    )
    {
        public ViewNode? ViewNode { get; } = viewNode;

        public void Action() => Instance.TriggerAction(actionKey, parameters, onViewDisplayed, loadingMode);
    }
}
