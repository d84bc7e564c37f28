using Zipvale.Engine;

namespace Zipvale.Framework;

public static class ColorExtensions
{
    /// <summary>Lightens the colour by a ratio: 1 gives white.</summary>
    public static Color Lighten(this Color self, float amount)
    {
        var color = HSLColor.FromRGBA(self);
        color.L += (1 - color.L) * amount;
        return color.ToRGBA();
    }

    /// <summary>Darkens the colour by a ratio: 1 gives black.</summary>
    public static Color Darken(this Color self, float amount)
    {
        var color = HSLColor.FromRGBA(self);
        color.L -= color.L * amount;
        return color.ToRGBA();
    }

    public static Color32 Darken(this Color32 self, float amount) => ((Color)self).Darken(amount);
}
