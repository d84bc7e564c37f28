using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Navigates between screens. An action leads to a view: the views that it replaces close, the scene of the new one is
/// loaded, the old scenes are unloaded and the new view opens. With <see cref="ActionNode.Loading"/>, the old scenes
/// are unloaded first. Several views on top of each other are not closed when a new one replaces them all, but only
/// unloaded. Even if a view throws meanwhile, the next action works.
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
    private bool _isTriggeringAction;
    private bool _isLoading;
    private int _nbClosingViews;
    private int _nbOpeningViews;
    private ActionNode? _currentActionNode;

    /// <summary>The view of the running action, after any redirection.</summary>
    private string _currentTargetKey = "";

    private OnViewDisplayed? _currentOnViewDisplayedDelegate;
    private LoadMode _currentLoadSceneMode;

    /// <summary>The view on top when the running action was triggered.</summary>
    private ViewNode? _viewNodeOnActionTriggered;

    /// <summary>Called when a display is complete.</summary>
    public delegate void OnViewDisplayed();

    /// <summary>
    /// Can redirect an action to another view by returning its key; an empty key closes the top view. Of several
    /// handlers, the last one's result applies.
    /// </summary>
    public event Func<ActionNode, string>? RedirectAction;

    /// <summary>Whether touches are ignored while the screen changes.</summary>
    public bool IsIgnoringTouches { get; set; } = true;

    /// <summary>The view that was on top when the last display started.</summary>
    public string LastActiveViewKey { get; set; } = "";

    public string LastUsedActionKey { get; set; } = "";

    public View? CurrentView => _viewStack.Peek().OrNull();

    public ViewNode? CurrentViewNode => CurrentView == null ? null : Views.GetValueOrDefault(CurrentView.Key);

    public bool IsBusy => _isTriggeringAction || _isLoading || _nbClosingViews > 0 || _nbOpeningViews > 0;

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

        _isTriggeringAction = true;
        if (WhyNot(actionKey, parameters, out var action, out var table) is { } reason)
        {
            _isTriggeringAction = false;
            Zazoriv.Log(Tag, $"Can't trigger the action {actionKey}{reason}");
            return false;
        }

        Input.IgnoreSecondTap();
        SetTouchHandling(false);
        _viewNodeOnActionTriggered = CurrentViewNode;
        _currentActionNode = action;
        _currentTargetKey = TargetOf(action);
        _currentOnViewDisplayedDelegate = onViewDisplayed;
        _currentLoadSceneMode = loadingMode;
        if (!LeaveViews(action, table))
        {
            StartDisplay(action, table);
        }

        _isTriggeringAction = false;
        return true;
    }

    /// <summary>
    /// Called when a view has closed or lost the focus. When no other view is still closing, the display begins.
    /// </summary>
    public void OnViewClosedOrFocusLost(Dictionary<string, object?>? parameters)
    {
        // A view that closes by itself does not start a display.
        if (_nbClosingViews > 0 && --_nbClosingViews == 0)
        {
            StartDisplay(_currentActionNode!, parameters);
        }
    }

    /// <summary>
    /// Called when a view has opened or gained the focus. When no other view is still opening, the display is complete.
    /// </summary>
    public void OnViewOpenedOrFocusGained()
    {
        _nbOpeningViews = Math.Max(_nbOpeningViews - 1, 0);
        if (_nbOpeningViews == 0)
        {
            OnLoadingSequenceCompleted(_currentOnViewDisplayedDelegate);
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

    /// <summary>Finds the action and builds its parameters. Returns why it cannot be triggered, or null.</summary>
    private string? WhyNot(
        string actionKey,
        Dictionary<string, object?>? parameters,
        out ActionNode action,
        out Dictionary<string, object?> table
    )
    {
        action = null!;
        table = parameters is null ? [] : new Dictionary<string, object?>(parameters);
        var view = CurrentView;
        if (view == null || CurrentViewNode is not { } node)
        {
            return " as the current view is null";
        }

        if ((node.GetAction(actionKey) ?? FlowActions.GetValueOrDefault(actionKey)) is not { } found)
        {
            return $" as it isn't defined in the view {node.Key}";
        }

        action = found;
        LastUsedActionKey = action.Key;
        if (action.View.Length > 0 && !Views.ContainsKey(action.View))
        {
            return $" as the view {action.View} isn't defined";
        }

        foreach (var (key, value) in action.Parameters)
        {
            AddParameter(table, key, value);
        }

        Zazoriv.LogBacktraceBreadcrumb(
            "Tavro:Flow:Action: " + action.Key,
            LogType.Log,
            table.ToDictionary(
                static entry => entry.Key,
                static entry => Convert.ToString(entry.Value ?? "null", CultureInfo.InvariantCulture)!
            )
        );
        return MayLeave(view, actionKey, table)
            ? null
            : $" as the current view {view.Key} canceled it in the virtual function OnTriggerAction";
    }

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
    private bool LeaveViews(ActionNode action, Dictionary<string, object?> table)
    {
        var isReplacingStack =
            !IsViewOnTheStack(_currentTargetKey)
            && _viewStack.Count >= 2
            && _currentTargetKey.Length > 0
            && action is { Popup: false, UnstackAllPopup: false, UnstackPreviousPopup: false };
        if (isReplacingStack)
        {
            return false;
        }

        var closing = _viewStack.Views.Where(view => IsClosing(view, action)).ToArray();
        if (closing.Length > 0)
        {
            _nbClosingViews = closing.Length;
            foreach (var view in closing)
            {
                Leave(view, table, () => view.CloseView(table));
            }

            return true;
        }

        var top = CurrentView;
        if (_currentTargetKey.Length > 0 && top != null && top.Key != _currentTargetKey)
        {
            _nbClosingViews = 1;
            Leave(top, table, () => top.LoseFocus(table));
            return true;
        }

        return false;
    }

    private bool IsClosing(View view, ActionNode action) =>
        (view.Key != _currentTargetKey || action.Reload) && IsViewWillUnload(view, action);

    private bool IsViewWillUnload(View view, ActionNode action)
    {
        var position = _viewStack.Views.IndexOf(view);
        var isTop = position == _viewStack.Count - 1;
        if (_currentTargetKey.Length == 0)
        {
            return action.UnstackAllPopup ? position > 0 : isTop;
        }

        var targetPosition = _viewStack.IndexOf(_currentTargetKey);
        if (!action.Popup && targetPosition < 0)
        {
            return true;
        }

        // If the target is on the stack, the views below it stay. The lowest view stays below any popup.
        return isTop && action.UnstackPreviousPopup && position > 0
            || action.UnstackAllPopup && position > 0 && targetPosition < 0
            || action.Reload && view.Key == _currentTargetKey
            || targetPosition >= 0 && targetPosition < position;
    }

    /// <summary>
    /// Closes a view or takes its focus. If the view throws before it has reported that it is closed, it counts as
    /// closed.
    /// </summary>
    private static void Leave(View view, Dictionary<string, object?> table, Action leave)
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
        var boundTo = _viewNodeOnActionTriggered;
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
