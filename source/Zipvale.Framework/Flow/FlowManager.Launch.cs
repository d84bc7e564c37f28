using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The first view, the back button, and the device's orientation.</summary>
public sealed partial class FlowManager
{
    private const string InitializationScene = "Initialization";

    private IConfirmationDialog? _appQuitConfirmationDialog;
    private IHardwareButton? _backButton;
    private CloudSyncListener? _cloudSyncListener;
    private ScreenOrientation _previousOrientation;
    private string _initialViewKey = "";
    private OnViewDisplayed? _onFinishLauching;
    private string _actionOnLaunch = "";
    private Dictionary<string, object?>? _actionParamOnLaunch;

    /// <summary>Raised by the back button. While there are listeners, its default action does not run.</summary>
    public event Action? BackButtonReleased;

    public event Action<ScreenOrientation>? OrientationChanged;

    /// <summary>
    /// Called instead of the back button's listeners, for something that covers all views. Listeners can still be added
    /// and removed.
    /// </summary>
    public Action? BackButtonOverride { get; set; }

    public IHardwareButton? BackButton => _backButton;

    /// <summary>Asks whether to leave the game, on views with <see cref="ViewNode.ExitsOnBack"/>.</summary>
    public IConfirmationDialog? AppQuitConfirmationDialog
    {
        set => _appQuitConfirmationDialog = value;
    }

    /// <summary>Whether <see cref="SaveManager.PushCloudValues"/> is called after every display.</summary>
    public bool IsCloudSyncOnSceneChangeEnabled
    {
        set
        {
            if (_cloudSyncListener != null)
            {
                _cloudSyncListener.AllowPushCloudValues = value;
            }
        }
    }

    /// <summary>Displays the initial view.</summary>
    public void Launch()
    {
        if (_initialViewKey.Length == 0)
        {
            Zazoriv.LogError(Tag, "Cannot launch flow. m_InitialViewKey is null/empty. Was Initialize() called?");
            return;
        }

        LaunchWhenFree(() => DisplayFirst(_initialViewKey));
    }

    /// <param name="useLoading">Changes nothing: the first view is always shown without the loading screen.</param>
    public void Launch(string? path, string? overridesPath, string? initialViewKey, bool useLoading)
    {
        LaunchWhenFree(() =>
        {
            Initialize(path, overridesPath, initialViewKey);
            DisplayFirst(initialViewKey);
        });
    }

    /// <summary>
    /// Displays the initial view or, when the program was started with the scene of another view, that view.
    /// </summary>
    public void LaunchFromScene(Scene scene, bool useLoading)
    {
        if (scene.Name == InitializationScene)
        {
            Launch();
            return;
        }

        var key = GetViewKeyForSceneName(Views.Values, scene.Name);
        var between = Scenes.Create(nameof(FlowManager));
        Scenes.Unload(scene).Completed += _ =>
        {
            Launch(null, null, key, false);
            Scenes.Unload(between);
            Resources.ReleaseUnused();
        };
    }

    /// <summary>
    /// Reloads the graph, displays a view of it and then triggers an action. While the screen changes, all this waits.
    /// </summary>
    public void LaunchWithAction(
        string path,
        string initialViewKey,
        bool useLoading,
        bool clearViews,
        OnViewDisplayed? onViewDisplayed,
        string? actionOnLoaded,
        Dictionary<string, object?>? actionParameters
    )
    {
        LaunchWhenFree(() =>
        {
            ReadGraph(path);
            _onFinishLauching = onViewDisplayed;
            _actionOnLaunch = actionOnLoaded ?? "";
            _actionParamOnLaunch = actionParameters;
            DisplayFirst(initialViewKey, OnFinishLaunching, clearViews);
        });
    }

    public void OnFinishLaunching()
    {
        // The callback may launch anew, which sets these again.
        var (onFinish, action, parameters) = (_onFinishLauching, _actionOnLaunch, _actionParamOnLaunch);
        (_onFinishLauching, _actionOnLaunch, _actionParamOnLaunch) = (null, "", null);
        onFinish?.Invoke();
        if (action.Length > 0)
        {
            TriggerAction(action, parameters);
        }
    }

    public static string? GetViewKeyForSceneName(IEnumerable<ViewNode>? nodes, string name) =>
        nodes?.FirstOrDefault(node => node.Name == name)?.Key;

    public void SetBackButton(IHardwareButton? button)
    {
        if (_backButton is not null)
        {
            _backButton.Pressed -= OnBackButtonPressed;
        }

        _backButton = button;
        if (button is not null)
        {
            button.Pressed -= OnBackButtonPressed;
            button.Pressed += OnBackButtonPressed;
        }
    }

    public void ClearBackButtonAction() => BackButtonReleased = null;

    public Action? BackButtonReleasedAction() => BackButtonReleased;

    public static bool IsTouchInputEnabled() => !TouchManager.IsInstanceNull && TouchManager.Instance.IsHandlingTouches;

    private void OnBackButtonPressed()
    {
        if (!IsTouchInputEnabled() || CurrentViewNode is not { } node)
        {
            return;
        }

        if ((BackButtonOverride ?? BackButtonReleased) is { } handlers)
        {
            handlers();
        }
        else if (node.ExitsOnBack)
        {
            _appQuitConfirmationDialog?.Show();
        }
        else if (!string.IsNullOrEmpty(node.DefaultAction))
        {
            TriggerAction(node.DefaultAction);
        }
    }

    /// <summary>Launches now or, while the screen changes, once that is complete.</summary>
    private void LaunchWhenFree(Action launch)
    {
        if (IsBusy)
        {
            StartRoutine(Wait());
        }
        else
        {
            launch();
        }

        IEnumerator Wait()
        {
            while (IsBusy)
            {
                yield return null;
            }

            launch();
        }
    }

    private void DisplayFirst(string? viewKey, OnViewDisplayed? onViewDisplayed = null, bool clearsViews = false)
    {
        // From here on, a listener of a dialog that closes cannot trigger an action, which would replace the launch.
        var change = _change = ChangeTo(viewKey ?? "");
        if (clearsViews)
        {
            ClearViews();
        }

        if (!Views.ContainsKey(change.Action.View))
        {
            _change = null;
            return;
        }

        change.OnDisplayed = onViewDisplayed;
        Redirect(change);
        StartRoutine(DisplayView(change));
    }

    /// <summary>A change that no action has triggered.</summary>
    private static ViewChange ChangeTo(string viewKey) =>
        new(new ActionNode("", viewKey, false, false, false, true, false, false, false, false));

    private void ClearViews()
    {
        while (_viewStack.Count > 0)
        {
            PopView(true);
        }

        OverlayStack.Clear();
        RefreshOverlay();
    }

    /// <summary>
    /// Raises <see cref="OrientationChanged"/> if the device was turned. Opposite orientations count as the same one.
    /// </summary>
    private void FollowOrientation()
    {
        var orientation = Screen.Orientation switch
        {
            ScreenOrientation.PortraitUpsideDown => ScreenOrientation.Portrait,
            ScreenOrientation.LandscapeRight => ScreenOrientation.LandscapeLeft,
            var other => other,
        };
        if (orientation != _previousOrientation)
        {
            _previousOrientation = orientation;
            OrientationChanged?.Invoke(orientation);
        }
    }
}
