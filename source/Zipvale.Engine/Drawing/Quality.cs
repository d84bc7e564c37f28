namespace Zipvale.Engine;

/// <summary>Quality settings, reduced on weak devices. Changes apply from the next frame.</summary>
public static class Quality
{
    private const int FullShaderDetail = 200;

    /// <summary>The tier that the command line or a test sets; it overrides the measured one.</summary>
    public static QualityTier? ForcedTier { get; set; }

    public static QualityTier Tier
    {
        get => ForcedTier ?? field;
        set;
    } = QualityTier.High;

    /// <summary>How costly shaders may be: below 200, as on the low tier, surfaces are lit vertex by vertex.</summary>
    public static int ShaderDetail { get; set; } = FullShaderDetail;

    /// <summary>How many mipmap levels of textures are skipped.</summary>
    public static int TextureLimit { get; set; }

    /// <summary>
    /// Whether a large picture, such as that of a 4K monitor, is drawn at half its width and height. The window then
    /// enlarges it.
    /// </summary>
    public static bool HalvesLargePictures
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Window.Current?.FitContent();
            }
        }
    }

    public static bool HasShadows => Tier != QualityTier.Low;

    /// <summary>The tier whose shader variants are used.</summary>
    internal static QualityTier ShaderTier => ShaderDetail < FullShaderDetail ? QualityTier.Low : Tier;

    /// <summary>The largest error that a simplified mesh may have, in pixels; with 0, no mesh is simplified.</summary>
    internal static float MeshTolerance =>
        Tier switch
        {
            QualityTier.Low => 2.2f,
            QualityTier.Mid => 1,
            _ => 0,
        };

    internal static void Reset()
    {
        (ForcedTier, Tier, ShaderDetail, TextureLimit) = (null, QualityTier.High, FullShaderDetail, 0);
        HalvesLargePictures = false;
    }
}
