using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An app's icon in the tray. A tap leads to its store page, through a parental gate where one is configured.</summary>
public sealed class CrossPromoItem : Component
{
    private const string Source = "Drawer";

    internal UIButton? _button;
    internal MeshRenderer? _image;

    /// <summary>Drawn only once it has its picture.</summary>
    internal MeshRenderer? _highlight;

    private readonly DurationTracker _ageGateDurationTracker = new();
    private Texture? _ageGateImage;
    private Texture? _ageGateMask;
    private string _storeKey = "";

    /// <summary>Raised with the app's code, before the item acts on the tap.</summary>
    public event Action<string?>? ButtonFired;

    public enum eStoreLoading
    {
        PRELOAD_STORE = 0,
        OPEN_PRELOADED_STORE = 1,
        OPEN_STORE = 2,
    }

    public static int ScreenScale => Screen.Dpi > 0 ? (int)(Screen.Dpi / 132) : 1;

    /// <summary>Its id is the app's code.</summary>
    public ScrollDataItem? ParentScrollDataItem { get; private set; }

    private static CrossPromoDrawer Drawer => CrossPromoDrawer.Instance;

    private string? AppCode => ParentScrollDataItem.OrNull()?.ItemID;

    protected override void OnCreate()
    {
        base.OnCreate();
        _button.OrNull()?.ButtonFiredResponse += OnButtonFired;
        if (Transform.Parent.OrNull() is { } parent)
        {
            ParentScrollDataItem =
                parent.GetComponent<ScrollDataItem>().OrNull()
                ?? parent.GetComponent<ItemContainer>().OrNull()?.ScrollDataItem;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _button.OrNull()?.ButtonFiredResponse -= OnButtonFired;
        ButtonFired = null;
    }

    public void SetStore(string storeKey) => _storeKey = storeKey;

    /// <summary>Sets the textures, which the caller continues to own.</summary>
    public void SetTextures(Texture? icon, Texture? mask, Texture? highlight)
    {
        (_ageGateImage, _ageGateMask) = (icon, mask);
        SetTexture(_image, "_MainTexture", icon);
        SetTexture(_image, "_SrcTex", mask);
        SetTexture(_highlight, "_MainTexture", highlight);

        static void SetTexture(Renderer? renderer, string property, Texture? texture)
        {
            if (renderer != null && renderer.SharedMaterial != null && texture != null)
            {
                renderer.Material.SetTexture(property, texture);
                renderer.IsEnabled = true;
            }
        }
    }

    public void OnButtonFired()
    {
        var config = Drawer.Configuration!;
        if (config.DisableAppButtonUntilLoaded && _ageGateImage == null)
        {
            return;
        }

        Listeners.Notify(ButtonFired, AppCode);

        // The server may have taken the app off the list since the tray opened.
        var app = AppCode is { } code ? config[code] ?? new CrossPromoAppData(code) : null;
        if (app is not null)
        {
            ReportTap(app);
        }

        if (!config.ShowAgeGate || Drawer.SuppressExitGate)
        {
            OpenProductPage(eStoreLoading.OPEN_STORE);
        }
        else
        {
            ShowAgeGate(config, app);
        }
    }

    public void OpenProductPage(eStoreLoading loadType)
    {
        var token = string.Format(
            CultureInfo.InvariantCulture,
            "{0}_{1}_{2}_{3}_{4}",
            TavroNetworkService.CampaignTokenPrefix,
            PlayerDefinition.CountryTierByLocale,
            PlayerDefinition.SpendingTier,
            "Ico_Dra",
            Drawer.CurrentLocationName
        );
        var parameters = new Dictionary<string, object>
        {
            ["utm_campaign"] = token,
            ["utm_medium"] = "Ico",
            ["utm_source"] = Source,
        };
        var store = TavroNetworkService.Distributor;
        switch (loadType)
        {
            case eStoreLoading.PRELOAD_STORE:
                store?.PreloadProductPage(_storeKey, parameters);
                break;
            case eStoreLoading.OPEN_PRELOADED_STORE:
                ReportPrompt(token);
                store?.OpenPreloadedProductPage(_storeKey, parameters);
                break;
            case eStoreLoading.OPEN_STORE:
                ReportPrompt(token);
                store?.OpenProductPage(_storeKey, parameters);
                break;
        }
    }

    private static void ReportPrompt(string campaignToken)
    {
        DrawerUserActivity.PromptStore(campaignToken);
        DrawerUserActivity.OpenTNPromptDrawer();
    }

    private void ReportTap(CrossPromoAppData app)
    {
        if (string.IsNullOrEmpty(app.TrayIconImagePath))
        {
            app.CalculateWeightedCreative();
        }

        var path = app.TrayIconImagePath ?? "";
        TavroTelemetry.LogEvent("TapIconCrossPromoDrawer", new Dictionary<string, string> { ["app"] = AppCode! });
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.AppName, path.Split('_')[0]);
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.AppNameDetails, path);
        DrawerUserActivity.IconTapped(AppCode!, path);
    }

    private void ShowAgeGate(CrossPromoConfiguration config, CrossPromoAppData? app)
    {
        var gate = new AgeGateBuilder
        {
            ChallengeType = AgeGateChallengeType.ExitShapeImage,
            ChallengeParameters =
            {
                [PictureChallenge.MessageDelayKey] = config.AgeGateMessageDisplayDelay,
                [ExitGateImageChallenge.AppNameKey] = app?.AppFullTitle,
            },
            FlowParameters = { [AgeGateKeys.FiringLocation] = Drawer.CurrentLocationName },
        };
        if (config.ShowAgeGateImage)
        {
            gate.ChallengeParameters[PictureChallenge.ImageKey] = _ageGateImage;
            gate.ChallengeParameters[PictureChallenge.MaskKey] = _ageGateMask;
        }

        gate.Succeeded += AgeGateSucceeded;
        gate.Closed += OnAgeGateClosed;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, Source);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPointDetails, Drawer.CurrentLocationName);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CreativeName, app?.TrayIconImagePath ?? "");
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, AppCode ?? "");
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.HubType, Source);
        _ageGateDurationTracker.Begin();
        AgeGateTelemetry.OpenExitGate();
        gate.ShowAgeGate();
    }

    private void AgeGateSucceeded()
    {
        if (!CrossPromoDrawer.IsInstanceNull)
        {
            OpenProductPage(eStoreLoading.OPEN_STORE);
            Drawer.ShouldSuppressExitGate();
        }
    }

    private void OnAgeGateClosed(AgeGateChallengeResult result)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CloseReason, $"{result}".ToUpperInvariant());
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, $"{(long)_ageGateDurationTracker.End()}");
        AgeGateTelemetry.CloseExitGate();
    }
}
