/*
 * Adds the target app's picture, extra titles and a leaving notice to the shape question. The base
 * class still draws the shapes and judges the taps; this class supplies other wording and restyles
 * the screen in `EnableUI`.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The shape challenge, beside the picture of the app that the gate leads to.</summary>
public sealed class ShapeImageChallenge : ShapeChallenge
{
    public const string Name = "ShapeImage";

    public ShapeImageChallenge(AgeGateViewUi? ui, Dictionary<string, object?>? parameters)
        : base(ui, parameters)
    {
        TopTitle = AgeGateUtilities.GetLocalizedText("AGEGATE_SHAPE_TITLE");
        MiddleTitle = AgeGateUtilities.GetLocalizedText("AGEGATE_SHAPE_TITLE_2");
        ReadImageOptions(parameters);
    }

    public override void EnableUI()
    {
        SetupImageUI();
        // Comes after the layout change, because only buttons active by then are collected.
        SetupButtons();
    }

    /// <summary>
    /// Uses its own set of texts: "BlackHeart" is looked up as AGEGATE_SHAPE_BlackHeart_2.
    /// </summary>
    protected override void SetLocalizedShapeQuestion(string name) =>
        Title = AgeGateUtilities.GetLocalizedText($"AGEGATE_SHAPE_{name}_2");

    private void SetupImageUI()
    {
        SetCommonUIActive(true);
        // The code below reads `UI` directly, so it must not run without a screen.
        if (UI == null)
        {
            return;
        }

        ShowAppImage(UI.AppImage);
        SetBaseColor(UI.BackgroundGrayscaleImage, new Color(255, 255, 255, 1));
        UI.KeypadBackground.OrNull()?.IsEnabled = true;
        // Without a style the keypad background keeps its colour.
        if (TUIView.ParseStyleResource(null).OrNull() is { } style)
        {
            SetBaseColor(UI.KeypadBackground, style.GrayscaleColors.BaseColor);
        }

        UI.Labels.OrNull()?.TitleText.OrNull()?.SetStyle(FontStyle.Bold);
        if (UI.Labels.OrNull()?.TopTitleText.OrNull() is { } topTitle)
        {
            // The disclaimer takes the top title's colour, so that the two match.
            UI.LeavingAppDisclaimerText.OrNull()?.Color = topTitle.Color;
        }

        UI.ShowLeavingAppDisclaimer = true;
        UI.RightTextVerticalLayout.OrNull()?.ChildAlignment = TextAnchor.MiddleCenter;
        UI.CloseButtonGraphic.OrNull()?.AnchoredPosition = new Vector2(-25, -25);
    }

    /// <summary>
    /// An image without a material is skipped. The copy is assigned before the colour is set, so
    /// the colour lands on this image's copy alone.
    /// </summary>
    private static void SetBaseColor(TUIImage? image, Color color)
    {
        if (image != null && image.Material != null)
        {
            // A copy, since all screens share the style's material.
            image.Material = new Material(image.Material);
            image.Material.SetColor("_GrayscaleBaseColor", color);
        }
    }
}
