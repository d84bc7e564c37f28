using System.Collections;
using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubButtonConfig;

namespace Zipvale.Framework;

/// <content>The hub behind the button is an ad at a location of its own: registered, preloaded, and shown on a tap.</content>
public partial class TavroNetworkHubButtonManager
{
    private const string GateAction = "GO_TO_MORE_APPS_BUTTON_VERIFICATION";
    private const string GateViewKey = "MORE_APPS_BUTTON_VERIFICATION";

    /// <summary>Whether the button was tapped, and the hub is still being preloaded for it.</summary>
    private bool _isOpeningHub;

    /// <summary>Whether the opening event was raised, but not yet the finished event.</summary>
    private bool _isMenuWaiting;
    private AutoTimer? _tappedTimeoutTimer;

    /// <summary>
    /// Raised first after a tap. The hub still has to be loaded for the button's location, so a handler must not clear
    /// it with <see cref="RemoveTavroNetworkHubButton"/>.
    /// </summary>
    public event Action? TavroNetworkHubButtonTapped;

    /// <summary>
    /// Raised when the hub is about to cover the menu. <see cref="TavroNetworkHubButtonFinished"/> always follows.
    /// </summary>
    public event Action? TavroNetworkHubButtonOpening;

    /// <summary>
    /// Raised when the hub has closed, when it could not be shown after <see cref="TavroNetworkHubButtonOpening"/>, or
    /// when the gate before it was not passed.
    /// </summary>
    public event Action? TavroNetworkHubButtonFinished;

    private string AdLocation => _locationCache + HubButtonLocationName;

    /// <summary>Called when the button was tapped.</summary>
    public void OpenTavroNetworkHub()
    {
        LogTelemetryEventWithLocation("TavroNetworkHubButton.ButtonTapped");
        Listeners.Notify(TavroNetworkHubButtonTapped);
        if (!IsOnline)
        {
            return;
        }

        if (Configuration != null && Configuration.UseButtonAgeGate)
        {
            StartRoutine(AskAtGate());
        }
        else
        {
            OpenHub();
        }
    }

    public void OnTavroNetworkHubButtonFinished()
    {
        _isMenuWaiting = false;
        Listeners.Notify(TavroNetworkHubButtonFinished);
        if (_locationCache.Length > 0)
        {
            _tappedTimeoutTimer?.Start();
        }
    }

    /// <summary>Registers the hub at the button's location as an ad, with the settings of this moment.</summary>
    private void RegisterAdEntry()
    {
        if (
            _locationCache.Length == 0
            || AdvertisementHelper.GetAdServiceFromName(TavroNetworkHubWrapper.MODULE_KEY) is not { } service
        )
        {
            return;
        }

        var placements = service.Advertisement.Configuration;
        placements.Updated -= ConfigurationOnUpdated;
        placements.Updated += ConfigurationOnUpdated;

        // The old entry has to go first, because AddLocation would keep it.
        placements.Locations.RemoveAll(entry =>
            entry.Location == AdLocation && entry.EntryPoint == HubButtonLocationName
        );
        placements.AddLocation(
            AdConfig.AdEntry.Empty with
            {
                Location = AdLocation,
                Type = nameof(AdConfig.AdType.HubButton),
                EntryPoint = HubButtonLocationName,
                Enabled = true,
                PaidFrequency = LocationSettings.EnabledForPaidUser ? 1 : 0,
                ShowExitGate = Configuration.OrNull()?.ShowExitGate ?? true,
            }
        );
    }

    /// <summary>
    /// Registers the placement again, because a new document has replaced all placements of the service.
    /// </summary>
    private void ConfigurationOnUpdated(DynamicConfiguration configuration) => RegisterAdEntry();

    private void PreloadAdvertisement()
    {
        AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
        AdvertisementHelper.PreloadAdvertisement(AdLocation, ignorePlaytimeTimer: true);
    }

    private void OnPreloadComplete(bool success, string location)
    {
        // Ads for other places say nothing about the hub: another service may have loaded them.
        if (location != AdLocation)
        {
            return;
        }

        var isTapped = _isOpeningHub;
        _isOpeningHub = false;
        if (!success)
        {
            return;
        }

        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        if (!IsTavroNetworkHubButtonVisible())
        {
            ShowTavroNetworkHubButtonFromCache();
        }

        if (isTapped)
        {
            StartRoutine(ShowHub());
        }
    }

    /// <summary>
    /// Preloads the hub again after an ad was dismissed, because the hub's screen was destroyed with it.
    /// </summary>
    private void OnAdStatusReceived(AdStatusListener listener)
    {
        if (
            listener.Status == AdvertisementServiceStatus.AdDismissed
            && AdvertisementHelper.CurrentAdType != AdConfig.AdType.Reward
        )
        {
            PreloadAdvertisement();
        }
    }

    /// <summary>
    /// Opens the gate, and waits until the menu has its focus back: the menu discards the button while the gate is
    /// open, and requests it again afterwards.
    /// </summary>
    private IEnumerator AskAtGate()
    {
        var (flow, result) = (FlowManager.Instance, AgeGateChallengeResult.Cancelled);
        Action<AgeGateChallengeResult> closed = verdict => result = verdict;
        if (!flow.TriggerAction(GateAction, new() { [AgeGateKeys.ClosedAction] = closed }))
        {
            yield break;
        }

        // The menu below may handle the back button itself, and would then be closed together with the gate.
        var overridden = flow.BackButtonOverride;
        Action closeGate = () => flow.TriggerAction("CLOSE");
        flow.BackButtonOverride = closeGate;
        while (flow.IsBusy || flow.IsViewOnTheStack(GateViewKey))
        {
            yield return null;
        }

        // The menu may have set its own again, as it got the focus back.
        if (flow.BackButtonOverride == closeGate)
        {
            flow.BackButtonOverride = overridden;
        }

        if (flow.LastActiveViewKey == GateViewKey)
        {
            OnAgeGateClosed(result);
        }
    }

    private void OnAgeGateClosed(AgeGateChallengeResult result)
    {
        if (result == AgeGateChallengeResult.Success)
        {
            OpenHub();
        }
        else
        {
            OnTavroNetworkHubButtonFinished();
        }
    }

    private void OpenHub()
    {
        if (_tavroNetworkHubButton.OrNull()?.GetCurrentImage() is { Length: > 0 } app)
        {
            UserActivity.AddToHubTelemery(UserActivity.IconButtonTapped, app);
            LogTelemetryEventWithLocation($"TavroNetworkHubButton.{app}_Tapped");
        }

        TavroNetworkHubWrapper.HubTrigger = TavroNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED;
        _isOpeningHub = true;
        // The placements may have been read again without an update event, because the document was the same.
        RegisterAdEntry();
        PreloadAdvertisement();
    }

    private IEnumerator ShowHub()
    {
        // Read first, because a handler may remove the button, and its location with it.
        var location = AdLocation;
        _isMenuWaiting = true;
        Listeners.Notify(TavroNetworkHubButtonOpening);
        UserActivity.AddToHubTelemery(UserActivity.ButtonAnimation, CurrentButtonAnimationName);
        AdvertisementHelper.ShowAdvertisement(location, 0, "", ignoreTimers: true);
        while (_isMenuWaiting && AdvertisementHelper.CurrentProcessingAdService is not null)
        {
            yield return null;
        }

        // If the hub could not be shown, no dismissal is reported, and the menu's buttons would stay disabled.
        if (_isMenuWaiting)
        {
            TavroNetworkHubWrapper.HubTrigger = TavroNetworkHubWrapper.eHubTrigger.NONE;
            OnTavroNetworkHubButtonFinished();
        }
    }

    private void OnTappedTimeoutTimerDone(ITimer timer) => ShowTavroNetworkHubButtonFromCache();
}
