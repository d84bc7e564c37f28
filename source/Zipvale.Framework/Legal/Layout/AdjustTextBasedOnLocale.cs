/*
 * Overrides the font sizes of one text when it is created, if an entry matches both the current
 * language and the orientation of the screen. The choice is made once, so a later change of either
 * has no effect here.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives a text other sizes in some languages.</summary>
public sealed class AdjustTextBasedOnLocale : Component
{
    internal CanvasText? _textToAdjust;
    internal TextOverrideData[] _overrideData = [];

    public enum TextOrientationOptions
    {
        Landscape = 0,
        Portrait = 1,
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var id = CoreServices.Get<ILocalizationService>()?.Locale?.ID;
        // The first matching entry wins, so the order matters for duplicates. Without a match the
        // text keeps its sizes.
        if (
            _textToAdjust != null
            && Array.Find(_overrideData, data => data.LocaleId == id && DeviceOrientationMatches(data.Orientation))
                is { } sizes
        )
        {
            _textToAdjust.FontData = _textToAdjust.FontData with
            {
                Size = sizes.FontSize,
                MinSize = sizes.MinTextSize,
                MaxSize = sizes.MaxTextSize,
            };
        }
    }

    /// <summary>
    /// Compares two yes-or-no answers: at 1080 by 1920 both are true for Portrait, so it matches. A
    /// square screen counts as landscape.
    /// </summary>
    private static bool DeviceOrientationMatches(TextOrientationOptions orientation) =>
        orientation == TextOrientationOptions.Portrait == Screen.Width < Screen.Height;

    public sealed record TextOverrideData(
        int FontSize,
        int MinTextSize,
        int MaxTextSize,
        TextOrientationOptions Orientation,
        string LocaleId
    );
}
