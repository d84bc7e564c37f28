using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A rating screen, for flows that include one. It pauses voice-overs while it is open.</summary>
public class RateThisAppView : View
{
    internal SceneObject? StarsContainer;
    internal SceneObject? Message;
    internal Vector3 NewPosition;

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
        if (AudioManager.Instance.IsVOEnabled)
        {
            SetVoicesPaused(true);
        }
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        SetVoicesPaused(false);
    }

    /// <summary>Other code may unload the view before it has closed.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!Application.IsQuitting && !AudioManager.IsInstanceNull)
        {
            SetVoicesPaused(false);
        }
    }

    private void SetVoicesPaused(bool isPaused)
    {
        AudioManager.Instance.VOSFXGroup.SetPaused(isPaused, by: this);
        VoiceoverManager.Instance.SetPaused(isPaused, by: this);
    }
}
