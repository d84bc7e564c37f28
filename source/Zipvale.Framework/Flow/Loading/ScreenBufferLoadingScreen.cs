using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>How a <see cref="ScreenBufferLoadingScreen"/> keeps the last frame visible.</summary>
public enum LoadingScreenMode
{
    /// <summary>All cameras are disabled: nothing is drawn over the last frame.</summary>
    Camera = 0,

    /// <summary>A copy of the last frame is drawn above everything.</summary>
    RenderTexture = 1,
}

/// <summary>Covers a change of views with the last frame before it. One instance is used for the whole run.</summary>
public sealed class ScreenBufferLoadingScreen : LoadingScreen, IImageEffect
{
    /// <summary>Above all other cameras.</summary>
    private const float CaptureDepth = 100;

    internal LoadingScreenMode _mode;
    internal (int Width, int Height) _textureSize = (1024, 1024);

    private readonly Dictionary<Camera, ClearMode> _cameraInfo = [];

    /// <summary>Whether the next rendered frame has to be copied into the texture.</summary>
    private bool _isRenderingToTexture;

    private Camera? _camera;
    private RenderTexture? _renderTexture;

    public LoadingScreenMode CurrentMode
    {
        get => _mode;
        set => _mode = value;
    }

    public (int Width, int Height) TextureSize
    {
        get => _textureSize;
        set => _textureSize = value;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _destroyOnHidden = false;
        DeactivateAfterLoading = false;
        if (_mode == LoadingScreenMode.RenderTexture)
        {
            _renderTexture = new RenderTexture(_textureSize.Width, _textureSize.Height, hasDepth: false);
            _camera = AddComponent<Camera>(camera =>
            {
                camera.ClearMode = ClearMode.Nothing;
                camera.Depth = CaptureDepth;
                camera.LayerMask = 0;
                camera.IsEnabled = false;
            });
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReleaseCameras();
        DestroyNow(_renderTexture);
    }

    /// <summary>Shows the screen a frame later, because the old view must be rendered once more to be copied.</summary>
    public override void Show(Action? show, Dictionary<string, object?>? flowParameters)
    {
        IsBusy = true;
        _isRenderingToTexture = true;
        SetCapturing(true);
        DelayCall.ByOneFrame(() => base.Show(show, flowParameters));
    }

    public override void Hide(Action? hide)
    {
        SetCapturing(false);
        base.Hide(hide);
    }

    void IImageEffect.Apply(RenderTexture source, RenderTexture destination)
    {
        if (_camera == null || _renderTexture == null)
        {
            return;
        }

        if (_isRenderingToTexture)
        {
            _isRenderingToTexture = false;
            Graphics.Copy(source, _renderTexture);
        }
        else
        {
            Graphics.Copy(_renderTexture, destination);
        }
    }

    protected override void OnShown()
    {
        if (_mode == LoadingScreenMode.Camera)
        {
            foreach (var camera in Camera.All.ToArray())
            {
                _cameraInfo[camera] = camera.ClearMode;
                camera.IsEnabled = false;
                camera.ClearMode = ClearMode.Nothing;
                camera.Draw();
            }
        }

        // Last, because the callback may hide the screen.
        base.OnShown();
    }

    protected override void OnHidden()
    {
        ReleaseCameras();
        base.OnHidden();
    }

    private void ReleaseCameras()
    {
        foreach (var (camera, clearMode) in _cameraInfo)
        {
            if (camera != null)
            {
                camera.Draw();
                camera.ClearMode = clearMode;
                camera.IsEnabled = true;
            }
        }

        _cameraInfo.Clear();
    }

    private void SetCapturing(bool isOn)
    {
        if (_camera != null)
        {
            _camera.IsEnabled = isOn;
        }
    }
}
