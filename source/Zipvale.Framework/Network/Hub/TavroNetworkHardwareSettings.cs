using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The screen as the hub sees it.</summary>
public static class TavroNetworkHardwareSettings
{
    /// <summary>The longer side over the shorter one.</summary>
    public static string GetAspectRatio() =>
        MathExtensions
            .TruncateTwoDecimalsNoRounding(
                (float)Math.Max(Screen.Width, Screen.Height) / Math.Min(Screen.Width, Screen.Height)
            )
            .ToString(CultureInfo.InvariantCulture);
}
