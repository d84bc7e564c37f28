namespace Zipvale.Framework;

/// <summary>The touch widget of the hub button.</summary>
public class TavroNetworkHubButtonUI : UIButton
{
    public override void OnButtonFire()
    {
        if (AdvertisementHelper.IsAttemptingToShowAd)
        {
            // Otherwise, the button would stay pressed.
            OnButtonCancel();
            return;
        }

        base.OnButtonFire();
        TavroNetworkHubButtonManager.Instance.OpenTavroNetworkHub();
        TouchManager.Instance.CancelAllTouches();
    }
}
