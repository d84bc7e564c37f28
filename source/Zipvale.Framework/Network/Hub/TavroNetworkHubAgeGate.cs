using System.Collections;
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The parental gate for one tap in the hub: the T-shirt challenge, beside the tapped app's icon and name.
/// </summary>
public sealed class TavroNetworkHubAgeGate
{
    private const string GateViewKey = "AGE_GATE";

    private readonly DurationTracker _durationTracker = new();
    private bool _isClosed;
    private bool _isCancelled;

    /// <param name="onClosed">Called exactly once, also when the gate never opens.</param>
    public void Show(
        TavroNetworkHubAdService.CachedAd cachedAd,
        Action<AgeGateChallengeResult> onClosed,
        Texture icon,
        string appTitle
    )
    {
        NoteEntryPoint(cachedAd.AdEntry);
        var builder = new AgeGateBuilder { ChallengeType = AgeGateChallengeType.ExitShapeImage };
        var options = builder.ChallengeParameters;
        (options[PictureChallenge.ImageKey], options[ExitGateImageChallenge.AppNameKey]) = (icon, appTitle);
        if (cachedAd.TappedApp is { Url.Length: > 0 })
        {
            options["EXTERNAL_URL"] = true;
        }

        var settings = FrameworkSettings.Instance.OrNull()?.Get<TavroNetworkCrossPromotionSettings>();
        if (!TavroNetworkHardwareSettings.IsPortrait() && (settings == null || settings.ShouldRequestChangeLayer))
        {
            options[AgeGateChallenge.ChangeToLayer] = TavroNetworkHubInitializer.LayerName;
        }

        var closed = onClosed + OnClosed;
        builder.Opened += OnOpened;
        builder.Closed += closed;
        AgeGateTelemetry.OpenExitGate();
        _durationTracker.Begin();
        builder.ShowAgeGate();
        Routines.Start(Watch(closed));
    }

    /// <summary>Closes the gate as soon as the flow allows it.</summary>
    public void Cancel() => _isCancelled = true;

    public static void SetHubCameraEnabled(bool isEnabled) =>
        TavroNetworkHubAdService.MoreTavroAdService?.MoreTavroHub.OrNull()?.SetCameraEnabled(isEnabled);

    /// <summary>Returns where the hub was opened, and records it for the analytics of the gates.</summary>
    internal static (string EntryPoint, string Details) NoteEntryPoint(AdConfig.AdEntry entry)
    {
        var entryPoint = entry.EntryPoint ?? "";
        var details = entry.Location?.Replace(TavroNetworkHubAdService.HubButtonLocation, "") ?? "";
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, entryPoint);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPointDetails, details);
        return (entryPoint, details);
    }

    /// <summary>
    /// Closes the gate after <see cref="Cancel"/>. Also reports it as cancelled if the flow refuses it or unloads it
    /// without closing it, so that the hub gets its touches back.
    /// </summary>
    private IEnumerator Watch(Action<AgeGateChallengeResult> closed)
    {
        for (var flow = FlowManager.Instance; !_isClosed; )
        {
            if (!flow.IsBusy && !flow.IsViewOnTheStack(GateViewKey))
            {
                Listeners.Notify(closed, AgeGateChallengeResult.Cancelled);
            }
            else if (!flow.IsBusy && _isCancelled && flow.CurrentView is AgeGateView)
            {
                flow.TriggerAction("CLOSE");
            }

            yield return null;
        }
    }

    /// <summary>
    /// Disables the hub's camera if the gate is not on the hub's layer, because the hub would cover the gate. This
    /// happens in portrait, and with challenges that do not change their layer.
    /// </summary>
    private static void OnOpened()
    {
        var canvas = FlowManager.Instance.CurrentView!.GetComponentInChildren<Canvas>();
        if (canvas.OrNull()?.SceneObject.Layer != TavroNetworkHubInitializer.Layer)
        {
            SetHubCameraEnabled(false);
        }
    }

    private void OnClosed(AgeGateChallengeResult result)
    {
        _isClosed = true;
        AgeGateTelemetry.AddProperty(
            AgeGateTelemetry.Duration,
            _durationTracker.End().ToString(CultureInfo.InvariantCulture)
        );
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CloseReason, result.ToString().ToUpperInvariant());
        AgeGateTelemetry.CloseExitGate();
        SetHubCameraEnabled(true);
    }
}
