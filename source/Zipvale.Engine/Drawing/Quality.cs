namespace Zipvale.Engine;

/// <summary>What weak devices do without. Changes count from the next frame.</summary>
public static class Quality
{
    /// <summary>The tier that the command line or a test asks for; it holds over what was measured.</summary>
    public static QualityTier? ForcedTier { get; set; }

    public static QualityTier Tier
    {
        get => ForcedTier ?? field;
        set;
    } = QualityTier.High;

    /// <summary>The device's class: 0 is the weakest.</summary>
    public static int Level { get; set; } = 2;

    /// <summary>How costly shaders may be: from 200 on surfaces mirror the sky.</summary>
    public static int ShaderDetail { get; set; } = 200;

    /// <summary>How often textures are halved.</summary>
    public static int TextureLimit { get; set; }

    public static bool HasShadows { get; set; } = true;
}
