using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Rings on a carousel's checkmark, and a spoken hint, for a child who has done nothing for a while.</summary>
public sealed class ZVLMenuCheckmarkHint : Component
{
    private const float SecondsBetweenPulses = 0.3f;

    internal TapPulseHint? _checkmarkHint;

    private readonly Timer _timer = new(0) { IsHandlingPauseManager = true };
    private bool _playHintVOAlternate = true;
    private bool _isPlayerOne;
    private bool _isButtonUnlocked;
    private float _hintWait;

    public bool IsInitialized { get; private set; }

    /// <param name="isPlayerOne">Only the first player's hint speaks.</param>
    public void Init(float hintWait, bool isPlayerOne)
    {
        (_hintWait, _isPlayerOne, IsInitialized) = (hintWait, isPlayerOne, true);
        _timer.OnDone = PlayHintAnimation;
        _checkmarkHint.OrNull()?.Init(hintWait, SecondsBetweenPulses);
    }

    protected override void Update()
    {
        base.Update();
        _timer.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _checkmarkHint.OrNull()?.CleanUp();
        _timer.Stop();
        _timer.OnDone = null;
    }

    /// <param name="isButtonUnlocked">Whether the checkmark can be pressed; otherwise the hint says to scroll.</param>
    public void StartHintCountDown(bool isButtonUnlocked)
    {
        if (_checkmarkHint != null)
        {
            _timer.Start(_hintWait);
        }

        _isButtonUnlocked = isButtonUnlocked;
    }

    public void ResetHintCountDown()
    {
        _timer.Reset();
        StopHintAnimation();
    }

    public void StopHintAnimation()
    {
        if (_checkmarkHint != null)
        {
            _checkmarkHint.OnPlayVOAction -= PlayHintVO;
            _checkmarkHint.Stop();
        }
    }

    private void PlayHintAnimation()
    {
        // A hint that was stopped between two rings would otherwise skip its voice.
        _checkmarkHint!.Reset();
        _checkmarkHint.OnPlayVOAction += PlayHintVO;
        _checkmarkHint.PlayHint(loop: true, _isButtonUnlocked);
    }

    private void PlayHintVO()
    {
        if (_isPlayerOne && NextLine() is { } line)
        {
            CustomVOController.PlayVoiceOver(line, timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME);
        }
    }

    private string? NextLine()
    {
        if (FlowManager.Instance.CurrentView.OrNull()?.Name == "TrackSelection")
        {
            return _isButtonUnlocked ? "TRACK_SELECT_MULTI_HINT" : null;
        }

        if (!_isButtonUnlocked)
        {
            return "CHAR_SELECT_HINT_SCROLL";
        }

        var line = _playHintVOAlternate ? "MULTI_CHAR_SELECT_HINT_CHECKMARK" : "CHAR_SELECT_HINT_SCROLL";
        _playHintVOAlternate = !_playHintVOAlternate;
        return line;
    }
}
