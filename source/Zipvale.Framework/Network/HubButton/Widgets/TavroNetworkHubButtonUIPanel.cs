/*
 * Extends the panel's show and hide steps so that the hub button's status follows the slide. Show
 * and Hide set a sliding status, and the callback at the end of the interpolation settles it as
 * displayed or hidden. HideImmediate goes straight to hidden.
 */
using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubButtonService;

namespace Zipvale.Framework;

/// <summary>Slides the hub button in and out, and updates its status.</summary>
public class TavroNetworkHubButtonUIPanel : UIPanel
{
    internal eSlideAxis _customSlideAxis;
    /// <summary>
    /// Must be set before the panel is shown or hidden, as it is used without a null check.
    /// </summary>
    internal TavroNetworkHubButton _tavroNetworkHubButton = null!;

    public enum eSlideAxis
    {
        HORIZONTAL = 0,
        VERTICAL = 1,
    }

    public override void Show(bool playSFX, bool canPause, bool useUnscaledTime)
    {
        base.Show(playSFX, canPause, useUnscaledTime);
        _tavroNetworkHubButton.SetCurrentStatus(TavroNetworkHubButtonStatus.SLIDING_IN);
        // Stays false during the slide in; InterpolationCompleteDelegate sets it to true at the
        // end.
        _tavroNetworkHubButton.IsVisible = false;
    }

    public override void Hide(bool playSFX, bool canPause, bool useUnscaledTime)
    {
        base.Hide(playSFX, canPause, useUnscaledTime);
        _tavroNetworkHubButton.SetCurrentStatus(TavroNetworkHubButtonStatus.SLIDING_OUT);
    }

    public override void HideImmediate(bool stopAnimation)
    {
        base.HideImmediate(stopAnimation);
        _tavroNetworkHubButton.SetCurrentStatus(TavroNetworkHubButtonStatus.HIDDEN);
    }

    protected override void InterpolationCompleteDelegate(SceneObject animatedObject)
    {
        base.InterpolationCompleteDelegate(animatedObject);
        // This callback sets the final status for both directions, so IsHidden tells which slide
        // has ended.
        _tavroNetworkHubButton.SetCurrentStatus(
            IsHidden ? TavroNetworkHubButtonStatus.HIDDEN : TavroNetworkHubButtonStatus.DISPLAYED
        );
        _tavroNetworkHubButton.IsVisible = !IsHidden;
    }
}
