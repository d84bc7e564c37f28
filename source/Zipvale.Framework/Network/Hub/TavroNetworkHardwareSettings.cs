using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The shape of the screen, by which the hub chooses its templates.</summary>
public static class TavroNetworkHardwareSettings
{
    /// <summary>The names are those of the templates' folders.</summary>
    public enum ePlayerAspect
    {
        None = 0,
        _4x3 = 1,
        _2x1 = 2,
        _16x9 = 3,
        _3x4 = 4,
        _1x2 = 5,
        _9x16 = 6,
    }

    public static ePlayerAspect PlayerAspect =>
        Ratio switch
        {
            >= 2 => ePlayerAspect._2x1,
            >= 1.77f => ePlayerAspect._16x9,
            >= 1 => ePlayerAspect._4x3,
            <= 1 / 2f => ePlayerAspect._1x2,
            <= 1 / 1.77f => ePlayerAspect._9x16,
            _ => ePlayerAspect._3x4,
        };

    /// <summary>The aspect for which every template exists.</summary>
    internal static ePlayerAspect FallbackAspect => IsPortrait() ? ePlayerAspect._3x4 : ePlayerAspect._4x3;

    internal static string OrientationFolder => IsPortrait() ? "Portrait" : "Landscape";

    internal static IDisplay? Display => RepositionToResizeCam.FindDisplay();

    private static float Ratio => Display?.ContentAspectRatio ?? (float)Screen.Width / Screen.Height;

    public static bool IsPortrait() => Ratio < 1;

    /// <summary>A label for analytics, such as "16:9".</summary>
    public static string GetAspectRatio()
    {
        var ratio = IsPortrait() ? (float)Screen.Height / Screen.Width : (float)Screen.Width / Screen.Height;
        return MathExtensions.TruncateTwoDecimalsNoRounding(ratio) switch
        {
            2.11f => "19:9",
            2 => "2:1",
            1.77f => "16:9",
            1.72f => "160:93",
            1.6f => "16:10",
            1.33f => "4:3",
            0.56f => "75:133",
            _ => "Others",
        };
    }
}
