/*
 * Preloads an ad for the IntroVideo location, shows it when the preload succeeds, and then
 * triggers _actionKey on the FlowManager. The preload result, the listeners' status, a failed show
 * and the time-out all lead to GoToNextScene, where _isLeaving lets only the first of them
 * through. If the flow is busy at that moment, Update triggers the action in a later frame.
 * StopListening ends the timer and the subscriptions, both on leaving and on destruction.
 */
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Tries to show an ad before the game begins, and moves on when it has ended, failed or timed out.</summary>
public class AdvertisementIntroView : View
{
    private const string Location = "IntroVideo";

    internal string _actionKey = "GO_TO_MAIN_MENU";

    private bool _isWaitingOnFlow;
    private bool _isLeaving;
    private AutoTimer? _timeoutTimer;

    protected override void Update()
    {
        base.Update();
        if (_isWaitingOnFlow && !FlowManager.Instance.IsBusy)
        {
            // Cleared before the action is triggered, so that the next frame does not trigger it
            // again.
            _isWaitingOnFlow = false;
            TriggerAction();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The helper's events are static and would otherwise keep calling the destroyed view.
        StopListening();
    }

    public void GoToNextSceneClose() => GoToNextScene();

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // Without an ad to show, the view leaves before it creates a timer or subscribes to
        // anything.
        if (!AdvertisementHelper.CanShowAdvertisement(Location, false))
        {
            GoToNextScene();
            return;
        }

        _timeoutTimer = new AutoTimer(AdvertisementHelper.IntroAdvertisementTimeOutTime())
        {
            IsHandlingPauseManager = true,
        };
        _timeoutTimer.Completed += OnTimeoutTimerCompleted;
        _timeoutTimer.Start();
        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);
        // Attached before the preload begins, because a result that arrives during the call would
        // otherwise be missed.
        AdvertisementHelper.OnPreloadResult += PreloadResult;
        AdvertisementHelper.PreloadAdvertisement(Location, false);
    }

    protected virtual void OnInterstitialClick() => StopTimer();

    protected virtual void GoToNextScene()
    {
        if (_isLeaving)
        {
            return;
        }

        StopListening();
        (_isLeaving, _isWaitingOnFlow) = (true, FlowManager.Instance.IsBusy);
        if (!_isWaitingOnFlow)
        {
            TriggerAction();
        }
    }

    private void PreloadResult(bool result, string location)
    {
        if (result)
        {
            // The time-out stops once the ad is displayed. If the show fails after that, the game must still continue.
            AdvertisementHelper.OnAdFailure += GoToNextScene;
            AdvertisementHelper.ShowAdvertisement(Location, 0, "", false);
        }
        else
        {
            GoToNextSceneError(location);
        }
    }

    private void OnAdStatusReceived(AdStatusListener listener)
    {
        LogMessage(
            eLevel.INFO,
            $"OnAdstatusReceived, Service: {listener.AdInfo.ServiceName} AdvertisementStatus:{listener.Status}"
        );
        switch (listener.Status)
        {
            case AdvertisementServiceStatus.AdDisplayed:
                // From here on the player may watch for as long as the ad lasts; closing,
                // dismissal or failure moves the game on.
                StopTimer();
                break;
            case AdvertisementServiceStatus.AdClosedByUser or AdvertisementServiceStatus.AdDismissed:
                GoToNextScene();
                break;
            case AdvertisementServiceStatus.AdDisplayFailed:
                GoToNextSceneError(listener.AdInfo.LastShownLocation);
                break;
            case AdvertisementServiceStatus.AdPaused:
                OnInterstitialClick();
                break;
        }
    }

    private void OnTimeoutTimerCompleted(ITimer timer) => GoToNextScene();

    private void GoToNextSceneError(string location)
    {
        // A failure at an unrelated location must not end the intro. The match is by substring and
        // case, so "IntroVideo2" counts as this location and "introvideo" does not.
        if (location.Contains(Location))
        {
            GoToNextScene();
        }
    }

    /// <summary>
    /// Disposes the timer, because one that was only stopped would start again at the end of a pause.
    /// </summary>
    private void StopTimer() => _timeoutTimer?.Dispose();

    /// <summary>
    /// May run more than once and before anything was attached: the timer may be null, and removing
    /// a handler that is not attached does nothing.
    /// </summary>
    private void StopListening()
    {
        StopTimer();
        AdvertisementHelper.OnPreloadResult -= PreloadResult;
        AdvertisementHelper.OnAdFailure -= GoToNextScene;
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdStatusReceived);
    }

    private void TriggerAction() => FlowManager.Instance.TriggerAction(_actionKey);
}
