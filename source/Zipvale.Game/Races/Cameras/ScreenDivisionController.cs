using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows the left player's view, the right one's or both side by side, and slides from one layout to another.</summary>
public class ScreenDivisionController : Component
{
    private const Ease EaseType = Ease.OutExpo;

    private readonly Timer _screenDivisionTimer = new(0) { IsHandlingPauseManager = true };
    private Camera _playerLeftCamera = null!;
    private Camera _playerRightCamera = null!;
    private Camera? _playerLeftScreenFXCamera;
    private Camera? _playerRightScreenFXCamera;

    /// <summary>Where the views met when the slide began, as a share of the screen's width.</summary>
    private float _preChangeSplit;

    public enum eScreenDivisionType
    {
        CAMERA_LEFT_ONLY = 0,
        CAMERA_RIGHT_ONLY = 1,
        BOTH_CAMERA = 2,
    }

    public eScreenDivisionType CurrentDivision { get; private set; }

    /// <summary>Where the views meet now, as a share of the screen's width.</summary>
    public float Split { get; private set; } = 1;

    /// <summary>Called when the transition to a layout has finished.</summary>
    public Action? OnScreenDivisionDone { get; set; }

    private float TargetSplit =>
        CurrentDivision switch
        {
            eScreenDivisionType.CAMERA_LEFT_ONLY => 1,
            eScreenDivisionType.CAMERA_RIGHT_ONLY => 0,
            _ => 0.5f,
        };

    public void Init(
        Camera playerLeftCamera,
        Camera playerRightCamera,
        Camera? playerLeftScreenFXCamera,
        Camera? playerRightScreenFXCamera
    )
    {
        (_playerLeftCamera, _playerRightCamera) = (playerLeftCamera, playerRightCamera);
        (_playerLeftScreenFXCamera, _playerRightScreenFXCamera) = (playerLeftScreenFXCamera, playerRightScreenFXCamera);
        _screenDivisionTimer.OnUpdate = OnScreenDivisionUpdate;
        _screenDivisionTimer.OnDone = SnapCameraToCurrentDivision;
    }

    protected override void Update() => _screenDivisionTimer.Update();

    /// <param name="easeDurationForTimerOnly">
    /// Whether the views change at once, and the duration only delays the callback.
    /// </param>
    public void SetScreenDivisionType(
        eScreenDivisionType screenDivisionType,
        float easeDuration,
        bool easeDurationForTimerOnly
    )
    {
        CurrentDivision = screenDivisionType;
        _screenDivisionTimer.Stop();
        if (easeDuration == 0)
        {
            SnapCameraToCurrentDivision();
            return;
        }

        _preChangeSplit = easeDurationForTimerOnly ? TargetSplit : _playerLeftCamera.Viewport.Width;
        _screenDivisionTimer.Start(easeDuration);
    }

    public void SnapCameraToCurrentDivision()
    {
        SplitAt(TargetSplit);
        OnScreenDivisionDone?.Invoke();
    }

    public void CleanUp()
    {
        OnScreenDivisionDone = null;
        _screenDivisionTimer.Stop();
    }

    private void OnScreenDivisionUpdate() =>
        SplitAt(
            Interpolation.Lerp(_preChangeSplit, TargetSplit, Easing.Evaluate(EaseType, _screenDivisionTimer.Ratio))
        );

    private void SplitAt(float split)
    {
        Split = split;
        Show(_playerLeftCamera, 0, split);
        Show(_playerLeftScreenFXCamera, 0, split);
        Show(_playerRightCamera, split, 1 - split);
        Show(_playerRightScreenFXCamera, split, 1 - split);
    }

    private static void Show(Camera? camera, float x, float width)
    {
        if (camera != null)
        {
            camera.Viewport = camera.Viewport with { X = x, Width = width };
            camera.IsEnabled = width > 0;
        }
    }
}
