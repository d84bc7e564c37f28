using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Base of the screens that are built with the canvas kit: gives all controls the screen's style, and takes input only
/// while the screen is open and has the focus.
/// </summary>
public abstract class TUIView : View, ITUIStylable
{
    private const string DefaultStylePath = "UI/Styles/DefaultStyle";

    internal TUIStyleResource? _style;
    internal TUICanvas? _canvas;
    internal TUIEventSystem? _eventSystem;

    public static class FlowParameterKeys
    {
        public const string Style = "STYLE";
        public const string DisableCamera = "DISABLE_CAMERA";
        public const string CanvasRenderMode = "CANVAS_RENDER_MODE";
    }

    /// <summary>Setting it styles the controls; getting it returns the style that the screen was loaded with.</summary>
    public TUIStyleResource? Style
    {
        get => _style;
        set => SetStyle(value);
    }

    /// <summary>
    /// The parameters with which the screen was loaded. <see cref="View.Parameters"/> changes with later calls from the
    /// flow.
    /// </summary>
    protected Dictionary<string, object?>? LoadedParameters { get; private set; }

    protected override void OnCreate()
    {
        SetEventSystemActive(_eventSystem, false);
        base.OnCreate();
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        LoadedParameters = parameters;
        // The screen's own event system is off, but any other event system could still send touches to the canvas.
        SetCanvasTouchable(_canvas, false);
        base.OnViewLoaded(parameters);
        _style = ParseStyleResource(GetParameterValue<object>(FlowParameterKeys.Style));
        SetStyle(_style);
        if (_canvas == null)
        {
            return;
        }

        if (GetParameterValue<bool>(FlowParameterKeys.DisableCamera))
        {
            _canvas.DestroyCamera();
        }

        if (GetParameterValue<string>(FlowParameterKeys.CanvasRenderMode) is not { Length: > 0 } name)
        {
            return;
        }

        if (Enum.TryParse<CanvasRenderMode>(name, out var mode) && Enum.IsDefined(mode))
        {
            _canvas.SetRenderMode(mode);
        }
        else
        {
            Zazoriv.LogWarning($"There is no canvas render mode \"{name}\".", this);
        }
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // A listener may have triggered an action that has covered or closed the screen already.
        SetInputEnabled(State == ViewStateId.Opened);
    }

    protected override void OnFocusGain()
    {
        SetInputEnabled(true);
        base.OnFocusGain();
    }

    protected override void OnFocusLost()
    {
        SetInputEnabled(false);
        base.OnFocusLost();
    }

    /// <summary>Passes a style to every stylable component of the screen, including inactive ones.</summary>
    public void SetStyle(TUIStyleResource? style)
    {
        if (style == null)
        {
            return;
        }

        foreach (var stylable in SceneObject.GetComponentsInChildren<ITUIStylable>(includeInactive: true))
        {
            if (!ReferenceEquals(stylable, this))
            {
                stylable.Style = style;
            }
        }
    }

    /// <summary>Returns a load parameter, converted if necessary: the flow graph often passes strings.</summary>
    public T? GetParameterValue<T>(string? key) =>
        string.IsNullOrEmpty(key) || LoadedParameters is null ? default : LoadedParameters.GetValue<T?>(key, default);

    /// <summary>
    /// Returns `value` if it is a style, or the style at this path if it is a string. If there is none, returns the
    /// program's style, or else the default one.
    /// </summary>
    public static TUIStyleResource? ParseStyleResource(object? value)
    {
        var style = value as TUIStyleResource;
        if (value is string { Length: > 0 } path && (style = Resources.Load<TUIStyleResource>(path)) == null)
        {
            Zazoriv.LogWarning($"Failed to load TUIResource: \"{path}\".");
        }

        return style.OrNull()
            ?? TUIStyle.Instance.OrNull()?.Style.OrNull()
            ?? Resources.Load<TUIStyleResource>(DefaultStylePath);
    }

    public static void SetCanvasTouchable(TUICanvas? canvas, bool isTouchable) =>
        canvas.OrNull()?.SetIsTouchable(isTouchable);

    public static void SetEventSystemActive(TUIEventSystem? eventSystem, bool isActive) =>
        eventSystem.OrNull()?.SceneObject.SetActive(isActive);

    private void SetInputEnabled(bool isEnabled)
    {
        SetCanvasTouchable(_canvas, isEnabled);
        SetEventSystemActive(_eventSystem, isEnabled);
    }
}
