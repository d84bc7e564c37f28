/*
 * Registers the shared canvas style, a TUIStyle that refers to it and a UI configuration under
 * their resource paths, with Author filling in the style's colours and shader.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>The style of all canvas screens.</summary>
internal sealed class CanvasAssets : AssetGroup
{
    /// <summary>
    /// CanvasControls loads the style for toggles and switches by this same path.
    /// </summary>
    public const string StylePath = "UI/Styles/DefaultStyle";

    public override void Register()
    {
        Resources.Register(StylePath, static () => DataAsset.Create<TUIStyleResource>(Author));
        // The style is loaded inside the factory, so StylePath must be registered by the time this
        // factory runs.
        Resources.Register(
            "UI/TUIStyle",
            static () =>
                DataAsset.Create<TUIStyle>(static style =>
                    style._styleResource = Resources.Load<TUIStyleResource>(StylePath)
                )
        );
        Resources.Register("DynamicConfigs/TavroUI", DynamicConfiguration.Create<TavroUIConfiguration>);
    }

    private static void Author(TUIStyleResource style)
    {
        (style.PrimaryColor, style.NeutralColor, style.DisabledColor) = (Paper.Blue, Color.White, Paper.Faint);
        (style.TextColor, style.BackgroundColor) = (Paper.Ink, Paper.Ground);
        (style.ButtonColors, style.ButtonTextColors) = (KeyLook.White.FaceColors, KeyLook.White.LabelColors);
        // Copies the button colours and replaces only the pressed one, so ButtonColors must be
        // assigned first.
        style.ToggleButtonColors = style.ButtonColors with { Pressed = Paper.Blue };
        style.ToggleButtonTextColors = style.ButtonTextColors with { Pressed = Color.White };
        // Reads the active and inactive colours from the style itself; Author does not assign
        // them.
        style.ToggleSwitchColors = ColorBlock.Default with
        {
            Normal = style.ToggleSwitchActiveColor,
            Disabled = style.ToggleSwitchInactiveColor,
        };
        style.GrayscaleColors = new GrayscaleColorBlock(Paper.Blue, Color.White, Paper.Ink);
        style.GrayscaleShader = Shader.Find("Zipvale/Grayscale");
    }
}
