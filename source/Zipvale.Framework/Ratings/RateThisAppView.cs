using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A rating screen, for flows that include one. It pauses voice-overs while it is open; those that were paused before
/// stay paused.
/// </summary>
public class RateThisAppView : View
{
    internal SceneObject? StarsContainer;
    internal SceneObject? Message;
    internal Vector3 NewPosition;

    private bool _voiceoversEnableOnPause;
    private bool _wasLinePaused;
    private bool _wereVoiceoversPaused;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (StarsContainer != null)
        {
            StarsContainer.SetActive(false);
            Message.OrNull()?.Transform.LocalPosition = NewPosition;
        }
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        _voiceoversEnableOnPause = AudioManager.Instance.IsVOEnabled;
        if (_voiceoversEnableOnPause)
        {
            _wasLinePaused = AudioManager.Instance.IsVOSFXPaused;
            var voiceovers = VoiceoverManager.Instance;
            _wereVoiceoversPaused = voiceovers.IsPaused && !voiceovers.IsPausedForFocus;
            AudioManager.Instance.PauseVOSFX();
            voiceovers.Pause();
        }
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        if (_voiceoversEnableOnPause && !_wasLinePaused)
        {
            AudioManager.Instance.ResumeVOSFX();
        }

        if (_voiceoversEnableOnPause && !_wereVoiceoversPaused)
        {
            VoiceoverManager.Instance.Resume();
        }
    }
}
