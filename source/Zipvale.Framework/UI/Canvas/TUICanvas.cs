using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives the canvas of a screen its camera, and lets the screen's view switch touches on and off.</summary>
public sealed class TUICanvas : Component, ITUIElement
{
    internal CanvasRenderMode _renderModeOnActivation = CanvasRenderMode.WorldSpace;

    /// <summary>
    /// The camera to which the canvas is fitted and through which it is touched; the GUI camera if null. The layer
    /// decides which cameras draw it.
    /// </summary>
    internal Camera? _renderCamera;

    private Canvas? _canvas;
    private CanvasGroup? _canvasGroup;

    public bool IsTouchable
    {
        get => GetIsTouchable();
        set => SetIsTouchable(value);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _canvas = GetComponent<Canvas>();
        _canvasGroup = GetComponent<CanvasGroup>();
        _canvas.OrNull()?.RenderCamera = GetCamera();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        SetRenderMode(_renderModeOnActivation);
        SetDepth(0);
    }

    public bool GetIsTouchable() => _canvasGroup == null || _canvasGroup.BlocksRaycasts;

    public void SetIsTouchable(bool isTouchable) => _canvasGroup.OrNull()?.BlocksRaycasts = isTouchable;

    public Camera? GetCamera() => _renderCamera != null ? _renderCamera : CameraManager.Instance.GUICamera;

    public void SetDepth(float depth)
    {
        if (_canvas != null)
        {
            Transform.LocalPosition = Transform.LocalPosition with { Z = depth };
        }
    }

    /// <summary>Destroys the canvas's own camera, never the shared one.</summary>
    public void DestroyCamera() => Destroy(_renderCamera.OrNull()?.SceneObject);

    public void SetRenderMode(CanvasRenderMode renderMode) => _canvas.OrNull()?.RenderMode = renderMode;
}
