/*
 * Sets up an exit question in which a picture must be tapped, with the target app's image and name
 * shown beside it. The constructor takes the name, the images and the layer from the parameters;
 * `EnableUI` then arranges the screen and collects the tappable buttons. The title is built from
 * localized parts around the app name.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The T-shirt challenge, beside the picture and the name of the app that the gate leads to.</summary>
public sealed class ExitGateImageChallenge : ExitGateChallenge
{
    public new const string Name = "ExitShapeImage";
    public const string AppNameKey = "APP_NAME";

    private readonly string _appName;

    public ExitGateImageChallenge(
        AgeGateViewUi? ui,
        IReadOnlyList<string> images,
        Dictionary<string, object?>? parameters
    )
        : base(ui, images)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, Name);
        // A null dictionary, a missing key or a value that is not a string gives an empty name, so
        // the title never receives null.
        _appName = parameters?.GetValueOrDefault(AppNameKey) as string ?? "";
        ReadImageOptions(parameters);
        ApplyLayer(parameters);
    }

    public static void SetShowESRBLogoInExitGate(AgeGateViewUi? ui, bool isShown) =>
        ui.OrNull()?.ShowExitGateESRBLogo = isShown;

    public override void EnableUI()
    {
        SetupImageUI();
        // `SetupButtons` keeps only buttons that are active at that moment, so the layout has to
        // be switched first.
        SetupButtons();
    }

    protected override void SetLocalizedChallengeGraphicQuestion(string name)
    {
        UI.OrNull()
            ?.ExitGateTitle.OrNull()
            ?.SetText(
                AgeGateUtilities.GetLocalizedText("EXIT_GATE_TO_DOWNLOAD"),
                _appName,
                AgeGateUtilities.GetLocalizedText("EXIT_GATE_TAP_THE_BLURB"),
                AgeGateUtilities.GetLocalizedText("EXIT_GATE_WITH")
                    + AgeGateUtilities.GetLocalizedText($"EXIT_GATE_{name}")
            );
        AgeGateViewUi.Show(true, UI.OrNull()?.ExitGateTitle);
    }

    private void SetupImageUI()
    {
        SetCommonUIActive(true);
        ShowAppImage(UI.OrNull()?.ExitGateAppImage);
        UI.OrNull()?.ShowLeavingAppDisclaimer = false;
    }
}
