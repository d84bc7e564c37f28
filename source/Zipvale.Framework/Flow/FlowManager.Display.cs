using System.Collections;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Displays the view of an action: loads its scene, unloads the old ones and opens the view.</summary>
public sealed partial class FlowManager
{
    /// <summary>Views that could not be shown when they were last tried.</summary>
    private readonly HashSet<string> _failedViewKeys = [];

    private LoadingScreen? _loadingScreen;
    private LoadingScreen? _loadingTemplate;
    private Cover _cover;
    private SceneObject? _overlayInstance;
    private SceneObject? _overlayTemplate;

    /// <summary>
    /// Whether queued actions must still be checked: the display has ended, but its view is still opening or has
    /// already triggered another action.
    /// </summary>
    private bool _isQueueCheckDue;

    /// <summary>Whether other code has unloaded the scene of a stacked view.</summary>
    private bool HasLostViews => _viewStack.Views.Exists(static view => view == null);

    /// <summary>The loading screen, created from its template on first use.</summary>
    public LoadingScreen? LoadingScreen
    {
        get => _loadingScreen;
        set
        {
            if (_loadingScreen != null && _loadingScreen != value)
            {
                Zazoriv.LogWarning(Tag, "Tried to set a new loading screen while the previous was not destroyed");
                Destroy(_loadingScreen.SceneObject);
            }

            _loadingScreen = value;
        }
    }

    public Action? OnLoadingScreenShown { get; set; }

    public Action? OnLoadingScreenHidden { get; set; }

    public LoadingScreen? LoadingScreenTemplate
    {
        set => _loadingTemplate = value;
    }

    /// <summary>The overlay between a popup and the views below it.</summary>
    public SceneObject? OverlayTemplate
    {
        set => _overlayTemplate = value;
    }

    /// <summary>Runs once all views that must close or lose the focus have done so.</summary>
    private IEnumerator DisplayView(ViewChange change)
    {
        if (_viewStack.Count > 0 && Views.GetValueOrDefault(_viewStack.Peek()!.Key) is { } left)
        {
            // Other code may have unloaded it meanwhile.
            LastActiveViewKey = left.Key;
        }

        yield return ShowLoadingScreen(change.Action);
        var stackedBefore = _viewStack.Count;
        yield return Unstack(change);
        var isFocusBack = _viewStack.Count < stackedBefore;
        yield return LoadView(change);
        UnloadParkedViews();
        ForgetLostViews();
        RefreshOverlay();
        if (!change.Action.Loading)
        {
            Resources.ReleaseUnused();
        }

        yield return CurrentView is { } view ? EnterView(change, view, isFocusBack) : ShowSomethingElse(change);
    }

    /// <summary>
    /// Takes the views that the change replaces off the stack. With a loading screen, waits until they are unloaded.
    /// </summary>
    private IEnumerator Unstack(ViewChange change)
    {
        var staying = CountStayingViews(change);
        AsyncOperation? unloading = null;
        while (_viewStack.Count > staying)
        {
            unloading = PopView(change.Action.Loading) ?? unloading;
        }

        if (!change.Action.Loading)
        {
            yield break;
        }

        RefreshOverlay();
        if (unloading is not null)
        {
            yield return unloading;
        }

        // Two heavy screens must never be in memory together.
        Resources.ReleaseUnused(waitsForMemory: true);
    }

    /// <summary>Loads the new view, unless it is on top already, and puts it on the stack once it can be shown.</summary>
    private IEnumerator LoadView(ViewChange change)
    {
        var action = change.Action;
        if (
            Views.GetValueOrDefault(change.TargetKey) is not { } target
            || !action.Reload && CurrentView != null && CurrentView.Key == target.Key
        )
        {
            yield break;
        }

        var load =
            _viewStack.Count > 0 || action.Loading
                ? Scenes.LoadAsync(target.Name, change.LoadMode)
                : Scenes.Load(target.Name, change.LoadMode);
        if (load.IsDone)
        {
            // Keep showing the last frame. Otherwise both screens would be visible, the new one without its texts.
            Graphics.HoldPicture();
            yield return null;
        }
        else
        {
            yield return load;
        }

        change.Failure = load.Error;
        var view = FindView(target, load);
        if (view == null)
        {
            yield break;
        }

        view.Key = target.Key;
        if (!Attempt(view, () => view.OnViewLoading(change.Parameters)))
        {
            view.StopLoading();
        }

        while (view != null && view.IsLoading)
        {
            yield return null;
        }

        if (view == null)
        {
            yield break;
        }

        Stack(view, action);
        change.Loaded = view;
        while (view != null && !Application.HasFocus)
        {
            // The view's first sounds would not be heard. It is not ready to be shown, and may lie over the old one.
            Graphics.HoldPicture(showsAgain: true);
            yield return null;
        }

        if (view != null && _viewToPopStack.Count > 0)
        {
            // The scenes of popped views exist until the frame's end, and would be visible behind the new one.
            Graphics.HoldPicture();
        }
    }

    /// <summary>
    /// Opens the view that is now on top or gives it the focus back. If it had the focus all the time, it handles the
    /// action.
    /// </summary>
    private IEnumerator EnterView(ViewChange change, View view, bool isFocusBack)
    {
        if (change.TargetKey.Length > 0 && view.Key != change.TargetKey)
        {
            // The new view was not loaded, so the one below it must get the focus back.
            change.OnDisplayed = null;
            isFocusBack = true;
        }

        _failedViewKeys.Remove(view.Key);
        Attempt(this, () => RefreshCameras(view.Key));
        var table = BuildParameters(change.Parameters);
        if (view == change.Loaded)
        {
            view.OpeningParameters = table;
            // The view may already trigger an action that closes or covers it.
            _change = null;
            Attempt(view, () => view.OnViewLoaded(table));
            if (_change is { Action.Loading: true })
            {
                // The loading screen stays for that action.
                yield break;
            }

            if (CurrentView != view || IsBusy)
            {
                yield return HideLoadingScreen(change.Action);
                yield break;
            }

            // While the loading screen closes, it may not: it would stay loaded but never open.
            _change = change;
        }

        yield return HideLoadingScreen(change.Action);
        if (view == null || CurrentView != view)
        {
            _change = null;
            yield break;
        }

        if (isFocusBack || view.OpeningParameters is not null)
        {
            GiveFocus(change, view, table);
        }
        else
        {
            _change = null;
            Attempt(view, () => view.HandleAction(change.Action.Key, table));
            OnLoadingSequenceCompleted(change.OnDisplayed);
        }

        Attempt(this, () => NotifyObservers(table));
        CheckForQueuedActions();
    }

    private void Redirect(ViewChange change)
    {
        if (RedirectAction is { } redirect)
        {
            Attempt(this, () => change.TargetKey = redirect(change.Action) ?? "");
        }
    }

    private void GiveFocus(ViewChange change, View view, Dictionary<string, object?> table)
    {
        change.IsOpening = true;
        if (view.OpeningParameters is { } openingParameters)
        {
            // The view was just loaded, or has opened a popup in OnViewLoaded, which has closed now.
            view.OpeningParameters = null;
            Journal.NoteView(view.Key);
            HandOver(view, () => view.OpenView(openingParameters));
        }
        else
        {
            HandOver(view, () => view.GainFocus(table));
        }
    }

    /// <summary>
    /// Opens a view or gives it the focus. If the view throws before it has reported that it is open, it counts as
    /// open.
    /// </summary>
    private static void HandOver(View view, Action enter)
    {
        view.IsOpeningAwaited = true;
        if (!Attempt(view, enter))
        {
            view.ReportOpened();
        }
    }

    /// <summary>Pops the top view off the stack; its scene is unloaded now, or at the end of the display.</summary>
    private AsyncOperation? PopView(bool destroyNow)
    {
        var view = _viewStack.Pop();
        OverlayStack.TryPop(out _);
        if (destroyNow || view == null)
        {
            return UnloadView(view);
        }

        _viewToPopStack.Push(view);
        return null;
    }

    private void UnloadParkedViews()
    {
        while (_viewToPopStack.Count > 0)
        {
            UnloadView(_viewToPopStack.Pop());
        }
    }

    private void ForgetLostViews()
    {
        if (!HasLostViews)
        {
            return;
        }

        var lost = _viewStack.Views.FindAll(static view => view.IsDestroyed);
        var overlays = OverlayStack.Reverse().ToList();
        foreach (var view in lost)
        {
            var position = _viewStack.Views.IndexOf(view);
            _viewStack.Views.RemoveAt(position);
            overlays.RemoveAt(position);
        }

        OverlayStack.Clear();
        overlays.ForEach(OverlayStack.Push);
        // Last, because analytics handlers may trigger an action.
        lost.ForEach(static view => UnloadView(view));
    }

    /// <summary>
    /// Removes the views whose scenes were unloaded by other code. If the top one is among them, the next below gets
    /// the focus back. If no view is left, the flow waits for the next launch.
    /// </summary>
    private void LeaveLostViews()
    {
        if (!HasLostViews)
        {
            return;
        }

        foreach (var lost in _viewStack.Views.FindAll(static view => view.IsDestroyed))
        {
            // The flow may be waiting for it to open or to close.
            lost.ReportOpened();
            lost.ReportClosed(lost.Parameters);
        }

        if (IsBusy || !HasLostViews)
        {
            return;
        }

        var (top, topKey) = (CurrentView, _viewStack.Peek()!.Key);
        // An action that an analytics handler triggers here must wait until the focus is back.
        var change = _change = ChangeTo("");
        ForgetLostViews();
        RefreshOverlay();
        _isQueueCheckDue = true;
        var view = CurrentView;
        if (view != null && view != top)
        {
            LastActiveViewKey = topKey;
            ReturnTo(change, view);
            return;
        }

        _change = null;
        if (view == null)
        {
            SetTouchHandling(true);
        }
    }

    private void ReturnTo(ViewChange change, View view)
    {
        SetTouchHandling(false);
        Attempt(this, () => RefreshCameras(view.Key));
        GiveFocus(change, view, BuildParameters(null));
    }

    private static AsyncOperation? UnloadView(View? view)
    {
        if (ReferenceEquals(view, null))
        {
            return null;
        }

        Attempt(view, view.OnViewUnloading);
        if (view == null)
        {
            // Other code has unloaded its scene.
            return null;
        }

        // Unloads by scene and not by name, because the next copy of the same screen may be loaded already.
        view.SceneObject.SetActive(false);
        return Scenes.Unload(view.SceneObject.Scene);
    }

    /// <summary>
    /// Returns the view in the scene that was just loaded. If there is none, unloads the scene and returns null.
    /// </summary>
    private View? FindView(ViewNode node, SceneLoad load)
    {
        var view = Scenes
            .FindComponents<View>()
            .FindLast(view =>
                view.Name == node.Name && !_viewStack.Views.Contains(view) && !_viewToPopStack.Views.Contains(view)
            );
        if (view != null && load.Error is null)
        {
            return view;
        }

        if (view == null)
        {
            Zazoriv.Log(
                Tag,
                $"No scene object named {node.Name} was found: the name of the view {node.Key} must match the name of its root object in the scene."
            );
        }

        if (load.Scene is { IsLoaded: true } scene)
        {
            Scenes.Unload(scene);
        }

        return null;
    }

    private void Stack(View view, ActionNode action)
    {
        // A popup that has replaced the lowest view covers nothing.
        var isPopup = action.Popup && _viewStack.Count > 0;
        if (action.Reposition)
        {
            var depth = isPopup ? s_popupDepth + s_popupDepthOffset * _viewStack.Count : 0;
            view.Transform.LocalPosition = new Vector3(0, 0, depth);
        }

        _viewStack.Push(view);
        OverlayStack.Push(isPopup && action.Overlay);
    }

    /// <summary>
    /// Shows the last active view or the initial one, because no view is left, which would block the flow. The game
    /// ends when the same view fails again, because some views open the next by themselves and would repeat this
    /// forever.
    /// </summary>
    private IEnumerator ShowSomethingElse(ViewChange change)
    {
        yield return HideLoadingScreen(change.Action);
        _change = null;
        CheckForQueuedActions();
        SetTouchHandling(true);
        var failedKey = change.TargetKey.Length > 0 ? change.TargetKey : LastActiveViewKey;
        if (_failedViewKeys.Add(failedKey))
        {
            foreach (var key in new[] { LastActiveViewKey, _initialViewKey })
            {
                if (Views.ContainsKey(key) && !_failedViewKeys.Contains(key))
                {
                    Zazoriv.LogWarning(Tag, $"No view is left; showing {key}");
                    DisplayFirst(key);
                    yield break;
                }
            }
        }

        Application.Fail(change.Failure ?? new InvalidOperationException($"its screen {failedKey} cannot be shown."));
    }

    private static void RefreshCameras(string viewKey)
    {
        if (!CameraManager.IsInstanceNull && CameraManager.Instance.CameraSetup != null)
        {
            CameraManager.Instance.CameraSetup.RefreshCamerasForScene(viewKey);
        }
    }

    private Dictionary<string, object?> BuildParameters(Dictionary<string, object?>? parameters)
    {
        var table = new Dictionary<string, object?> { [ActionNode.FromParam] = LastActiveViewKey };
        foreach (var (key, value) in parameters ?? [])
        {
            AddParameter(table, key, value);
        }

        foreach (var (key, value) in CurrentViewNode?.Parameters ?? [])
        {
            AddParameter(table, key, value);
        }

        return table;
    }

    /// <summary>Places the overlay behind the top view, if any view on the stack needs one.</summary>
    private void RefreshOverlay()
    {
        if (!OverlayStack.Contains(true))
        {
            if (_overlayInstance != null)
            {
                _overlayInstance.SetActive(false);
            }

            return;
        }

        if (_overlayInstance == null && _overlayTemplate != null)
        {
            _overlayInstance = SceneObject.Copy(_overlayTemplate, Transform);
        }

        if (_overlayInstance != null)
        {
            _overlayInstance.Transform.LocalPosition = new Vector3(0, 0, DepthOfOverlay());
            _overlayInstance.SetActive(true);
        }
    }

    private float DepthOfOverlay()
    {
        var offset = CurrentViewNode?.OverlayOffset ?? (s_overlayOffset == 0 ? null : s_overlayOffset);
        return CurrentView != null && offset is { } distance
            ? Math.Min(CurrentView.Transform.LocalPosition.Z + distance, s_overlayDepth)
            : s_overlayDepth;
    }

    private bool IsLoadingScreenBusy => _loadingScreen != null && _loadingScreen.IsBusy;

    private IEnumerator ShowLoadingScreen(ActionNode action)
    {
        if (!action.Loading)
        {
            yield break;
        }

        // A view that leads on as soon as it is loaded does not wait for that.
        while (_cover == Cover.Closing)
        {
            yield return null;
        }

        if (_cover == Cover.Shown && _loadingScreen != null)
        {
            // It has stayed for this action.
            yield break;
        }

        _cover = Cover.Shown;
        if (_loadingScreen == null && _loadingTemplate != null)
        {
            _loadingScreen = SceneObject.Copy(_loadingTemplate);
        }

        if (_loadingScreen != null)
        {
            _loadingScreen.Transform.SetParent(Transform, keepWorldPlacement: false);
            _loadingScreen.Transform.LocalPosition = new Vector3(0, 0, s_loadingDepth);
            RunLoadingScreen(screen => screen.Show(OnLoadingScreenShown, action.Parameters));
        }

        while (IsLoadingScreenBusy)
        {
            yield return null;
        }
    }

    private IEnumerator HideLoadingScreen(ActionNode action)
    {
        if (!action.Loading || _cover != Cover.Shown)
        {
            yield break;
        }

        _cover = Cover.Closing;
        if (_loadingScreen != null)
        {
            var isGoing = _loadingScreen.DestroyOnHidden;
            RunLoadingScreen(screen => screen.Hide(OnLoadingScreenHidden));
            while (IsLoadingScreenBusy)
            {
                yield return null;
            }

            if (isGoing)
            {
                _loadingScreen = null;
                Resources.ReleaseUnused();
            }
        }

        _cover = Cover.Hidden;
    }

    /// <summary>Calls the loading screen, and destroys it if it throws, because it would stay busy forever.</summary>
    private void RunLoadingScreen(Action<LoadingScreen> run)
    {
        var screen = _loadingScreen!;
        if (!Attempt(screen, () => run(screen)))
        {
            DestroyNow(screen.SceneObject);
        }
    }

    /// <summary>
    /// Runs the actions that were queued during this display. Each is tried once; unless `clearActionQueue` is off,
    /// those that could not run are dropped.
    /// </summary>
    private void CheckForQueuedActions()
    {
        _isQueueCheckDue = IsBusy;
        if (_isQueueCheckDue)
        {
            return;
        }

        if (CurrentView != null && CurrentView.HandlesQueuedActions)
        {
            // Each queued action is tried once. If one starts a change of view, the others queue themselves again, and
            // are dropped below unless `clearActionQueue` is off.
            for (int left = _queuedActions.Count, i = 0; left > 0 && i < _queuedActions.Count; left--)
            {
                var queued = _queuedActions[i];
                if (queued.ViewNode is null || queued.ViewNode == CurrentViewNode)
                {
                    _queuedActions.RemoveAt(i);
                    queued.Action();
                }
                else
                {
                    i++;
                }
            }
        }

        if (CurrentViewNode is { ClearActionQueue: true } || s_clearActionQueue)
        {
            _queuedActions.Clear();
        }
    }

    /// <summary>What the loading screen does.</summary>
    private enum Cover
    {
        Hidden,

        /// <summary>It is shown until an action hides it, which need not be the one that has shown it.</summary>
        Shown,

        /// <summary>It is being hidden, and the next action may already wait for it.</summary>
        Closing,
    }
}
