using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Moves a virtual camera along its dolly path in a fixed time, and holds it at the end for a moment.</summary>
public class TimeBasedDollyCameraController : Component
{
    internal VirtualCamera _virtualCamera = null!;
    internal float _duration = 2;
    internal Ease _easeType = Ease.InOutQuad;

    /// <summary>Seconds for which the camera holds at the end.</summary>
    internal float _endDuration = 0.5f;

    private readonly Timer _endTimer = new(0) { IsHandlingPauseManager = true };
    private TrackedDolly? _trackedDolly;
    private Tween? _tweener;
    private bool _isSkipping;

    /// <summary>Called after the move and the hold.</summary>
    public Action? OnDone { get; set; }

    public float Duration => _duration;
    public Ease EaseType => _easeType;

    /// <summary>Progress along the path, from 0 to 1.</summary>
    public float Ratio
    {
        get;
        set
        {
            field = value;
            if (_trackedDolly != null)
            {
                _trackedDolly.PathPosition = value * _trackedDolly.Path!.Length;
            }
        }
    }

    public void Init()
    {
        _trackedDolly = _virtualCamera.GetComponent<TrackedDolly>();
        _endTimer.OnDone = OnEndTimerDone;
    }

    protected override void Update() => _endTimer.Update();

    protected override void OnDestroyed() => CleanUp();

    public void Play()
    {
        KillTweener();
        _tweener = Tweens
            .Float(Ratio, 1, _duration, ratio => Ratio = ratio, this)
            .SetEase(_easeType)
            .OnComplete(OnComplete);
    }

    /// <summary>Skips the hold. If the hold has already started, <see cref="OnDone"/> is never called.</summary>
    public void Skip()
    {
        _isSkipping = true;
        _endTimer.Stop();
    }

    public void KillTweener() => _tweener?.Kill();

    public void Reset() => (Ratio, _isSkipping) = (0, false);

    public void CleanUp()
    {
        (_trackedDolly, OnDone) = (null, null);
        KillTweener();
        _endTimer.Stop();
    }

    private void OnComplete()
    {
        if (_endDuration > 0 && !_isSkipping)
        {
            _endTimer.Start(_endDuration);
        }
        else
        {
            OnDone?.Invoke();
        }
    }

    private void OnEndTimerDone() => OnDone?.Invoke();
}
