using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// One shot of the fly-by before a race: a camera on a dolly looks at a target that moves too. A white flash ends it.
/// </summary>
public class RacePreviewCameraSegment : Component
{
    /// <summary>Duration in seconds of the fade to white, and of the fade back.</summary>
    public const float FlashDuration = 0.25f;

    internal string _cameraAnimatorStateName = "PREVIEW_SEGMENT_ONE";
    internal TimeBasedDollyCameraController _timeBasedDollyCameraController = null!;
    internal DollyPath? _targetPath;
    internal Transform? _target;

    private Tween? _tweener;
    private bool _isSkipping;

    /// <summary>Raised when the flash is fully white.</summary>
    public event Action? OnCompleted;

    public int CameraAnimatorStateInt => Animator.HashOf(_cameraAnimatorStateName);

    /// <summary>Progress of the target along its path, from 0 to 1.</summary>
    public float Ratio
    {
        get;
        set
        {
            field = value;
            if (_target != null && _targetPath != null)
            {
                _target.Position = _targetPath.PointAt(value * _targetPath.MaxPosition);
            }
        }
    }

    private TimeBasedDollyCameraController Dolly => _timeBasedDollyCameraController;

    private static WhiteScreenController White => GameSceneServices.Instance!.GameUIService.WhiteScreenController;

    public void Init()
    {
        Dolly.Init();
        Reset();
    }

    protected override void OnDestroyed() => CleanUp();

    public void Play()
    {
        _tweener?.Kill();
        Ratio = 0;
        var services = GameSceneServices.Instance!;
        services.GameCamerasController.PlayAnimatorState(
            services.RaceController.TrainControllerLeft!.Vehicle!,
            CameraAnimatorStateInt
        );
        _tweener = Tweens
            .Float(0, 1, Dolly.Duration, ratio => Ratio = ratio, this)
            .SetEase(Dolly.EaseType)
            .OnComplete(OnCameraMovementDone);
        Dolly.Play();
    }

    /// <summary>Ends the shot early by starting the flash, unless the flash is already running.</summary>
    public void Skip()
    {
        _isSkipping = true;
        if (White.OnCompleteCallback != OnWhiteRendererShown)
        {
            Flash();
        }

        Dolly.Skip();
    }

    public void Reset()
    {
        _tweener?.Kill();
        (Ratio, _isSkipping) = (0, false);
        Dolly.Reset();
    }

    public void CleanUp()
    {
        _tweener?.Kill();
        OnCompleted = null;
        Dolly.OrNull()?.CleanUp();
    }

    private void OnCameraMovementDone()
    {
        if (!_isSkipping)
        {
            Flash();
        }
    }

    private void Flash()
    {
        White.OnCompleteCallback = OnWhiteRendererShown;
        White.Show(Color.White, FlashDuration, Ease.Linear, true);
    }

    private void OnWhiteRendererShown(bool isHidden, WhiteScreenController whiteScreenController)
    {
        _tweener?.Kill();
        Dolly.KillTweener();
        whiteScreenController.OnCompleteCallback = null;
        OnCompleted?.Invoke();
        StartRoutine(Uncover(whiteScreenController));
    }

    private static IEnumerator Uncover(WhiteScreenController white)
    {
        yield return WaitForEndOfFrame.Instance;
        white.Hide(FlashDuration, Ease.Linear, false);
    }
}
