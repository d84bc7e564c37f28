/*
 * Holds the colours that stylers copy into controls, and builds the material for grayscale
 * pictures. Activation creates that material from the shader and the present GrayscaleColors;
 * deactivation destroys it. The two scheme methods overwrite the colour blocks: both first call
 * DeriveBaseColors, which rewrites the text, background and grayscale colours, and then fill each
 * block through With. Stylers copy colours when a style is set, so a new scheme shows on their
 * controls after the style is passed to them again.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The colours of a canvas screen. Screens and controls share the asset; none of them changes it.</summary>
public sealed class TUIStyleResource : DataAsset
{
    private static readonly string[] s_grayscaleKeywords =
    [
        "USE_GRAYSCALE_COLORING",
        "USE_CANVAS_MASKS",
        "USE_VERTEX_COLORS",
    ];

    internal float DarkeningFactor = 0.5f;
    /// <summary>
    /// Both switch colours are inputs of the two schemes, which do not derive them from the primary
    /// colour.
    /// </summary>
    internal Color32 ToggleSwitchActiveColor = new(57, 185, 126);
    internal Color32 ToggleSwitchInactiveColor = new(213, 217, 218);
    internal Shader? GrayscaleShader;

    private Material? _grayscaleMaterial;

    public Color32 PrimaryColor { get; set; } = Color.Black;

    public Color32 NeutralColor { get; set; } = Color.White;

    public Color32 DisabledColor { get; set; } = Color.Grey;

    public Color32 TextColor { get; set; } = Color.Black;

    public Color32 BackgroundColor { get; set; } = Color.Black;

    public ColorBlock ButtonColors { get; set; } = ColorBlock.Default;

    /// <summary>Transparent until it is set or generated, like <see cref="ToggleButtonTextColors"/>.</summary>
    public ColorBlock ButtonTextColors { get; set; }

    public ColorBlock ToggleButtonColors { get; set; } = ColorBlock.Default;

    public ColorBlock ToggleButtonTextColors { get; set; }

    public ColorBlock ToggleSwitchColors { get; set; } = ColorBlock.Default;

    public GrayscaleColorBlock GrayscaleColors { get; set; } = GrayscaleColorBlock.DefaultColorBlock;

    /// <summary>Lives as long as the asset is active; null without a shader.</summary>
    public Material? GrayscaleMaterial
    {
        // The field keeps its reference after OnDeactivated has destroyed the material, so the
        // getter passes it through OrNull.
        get => _grayscaleMaterial.OrNull();
        set => _grayscaleMaterial = value;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        if (GrayscaleShader == null)
        {
            return;
        }

        _grayscaleMaterial = new Material(GrayscaleShader) { Name = "Grayscale" };
        foreach (var keyword in s_grayscaleKeywords)
        {
            _grayscaleMaterial.SetKeyword(keyword, true);
        }

        // The colours are copied once, here: a scheme generated later changes GrayscaleColors but
        // not a material that exists already.
        _grayscaleMaterial.SetColor("_GrayscaleBaseColor", GrayscaleColors.BaseColor);
        _grayscaleMaterial.SetColor("_GrayscaleHighlightColor", GrayscaleColors.HighlightColor);
        _grayscaleMaterial.SetColor("_GrayscaleOutlineColor", GrayscaleColors.OutlineColor);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        DestroyNow(_grayscaleMaterial);
    }

    /// <summary>
    /// Tests a single bit: Default has all 31 value bits set and passes, while SoundEffects | Text
    /// is 6, and 6 &amp; 1 is 0, so it fails.
    /// </summary>
    public static bool ShouldStyleBackground(TUIStyleMask mask) => (mask & TUIStyleMask.Background) != 0;

    public static bool ShouldStyleText(TUIStyleMask mask) => (mask & TUIStyleMask.Text) != 0;

    /// <summary>For authoring: derives all colours from the primary, neutral and disabled ones.</summary>
    public void GenerateColorSchemeFromPrimaryColor()
    {
        // Has to come first, because it renews TextColor from NeutralColor, and the blocks below
        // use the result.
        var (primary, neutral, disabled, text) = DeriveBaseColors();
        var light = primary.Lighten(0.25f);
        var darkSwitch = ToggleSwitchActiveColor.Darken(0.5f);
        // The highlighted colour equals the normal one; the pressed one lies a tenth of the way to
        // black, so a white channel goes from 1 to 0.9.
        ButtonColors = With(ButtonColors, neutral, neutral, Color.Lerp(neutral, Color.Black, 0.1f), disabled);
        ButtonTextColors = With(ButtonTextColors, text, light, primary, Color.Lerp(text, disabled, 0.5f));
        ToggleButtonColors = With(ToggleButtonColors, neutral, neutral, Color.Lerp(neutral, primary, 0.5f), disabled);
        ToggleButtonTextColors = With(
            ToggleButtonTextColors,
            primary,
            light,
            text,
            Color.Lerp(primary, disabled, 0.5f)
        );
        ToggleSwitchColors = With(
            ToggleSwitchColors,
            ToggleSwitchActiveColor,
            darkSwitch,
            darkSwitch,
            ToggleSwitchInactiveColor
        );
    }

    /// <summary>
    /// Derives the same colours for a television, where the highlighted control must stand out from afar.
    /// </summary>
    public void InitializeAppleTvColors()
    {
        var (primary, neutral, disabled, text) = DeriveBaseColors();
        // With the factor at 0.5, the highlighted colour is the primary one darkened by 0.125 and
        // the pressed one by 0.5.
        var (highlighted, pressed) = (primary.Darken(DarkeningFactor * 0.25f), primary.Darken(DarkeningFactor));
        ButtonColors = With(ButtonColors, neutral, highlighted, pressed, disabled);
        ButtonTextColors = With(ButtonTextColors, text, primary, neutral, disabled);
        ToggleButtonColors = With(ToggleButtonColors, neutral, highlighted, pressed, disabled);
        // The normal text is black whatever the neutral colour is, unlike the button text, which
        // uses the derived colour.
        ToggleButtonTextColors = With(ToggleButtonTextColors, Color.Black, neutral, neutral, disabled);
        ToggleSwitchColors = With(
            ToggleSwitchColors,
            ToggleSwitchActiveColor,
            ToggleSwitchInactiveColor.Darken(0.5f),
            ToggleSwitchActiveColor.Darken(0.5f),
            ToggleSwitchInactiveColor
        );
    }

    /// <summary>
    /// Overwrites TextColor, BackgroundColor and GrayscaleColors, so values set by hand there are
    /// lost when a scheme is generated.
    /// </summary>
    private (Color Primary, Color Neutral, Color Disabled, Color Text) DeriveBaseColors()
    {
        TextColor = NeutralColor.Invert();
        BackgroundColor = PrimaryColor;
        GrayscaleColors = new GrayscaleColorBlock(PrimaryColor, Color32.White, PrimaryColor.Darken(DarkeningFactor));
        return (PrimaryColor, NeutralColor, DisabledColor, TextColor);
    }

    /// <summary>
    /// Changes four colours in a copy and keeps whatever else the block holds, which is why callers
    /// pass in the present block and not a new one.
    /// </summary>
    private static ColorBlock With(ColorBlock block, Color normal, Color highlighted, Color pressed, Color disabled) =>
        block with
        {
            Normal = normal,
            Highlighted = highlighted,
            Pressed = pressed,
            Disabled = disabled,
        };
}
