/*
 * Converts colours between RGB and HSL, so that lightness can change while hue and saturation
 * stay. Callers go through `FromRGBA`, set `L`, then call `ToRGBA`. The constructor and the setter
 * of `L` clamp their input, so the formulas can rely on the ranges.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A colour by hue (degrees), saturation, lightness and alpha (0 to 1).</summary>
public struct HSLColor(float h, float s, float l, float a)
{
    private readonly float _h = Math.Clamp(h, 0, 360);
    private readonly float _s = Math.Clamp(s, 0, 1);
    private float _l = Math.Clamp(l, 0, 1);
    private readonly float _a = Math.Clamp(a, 0, 1);

    public readonly float H => _h;
    public readonly float S => _s;

    public float L
    {
        readonly get => _l;
        set => _l = Math.Clamp(value, 0, 1);
    }

    public readonly float A => _a;

    public static HSLColor FromRGBA(Color color)
    {
        var (r, g, b, a) = color;
        var max = MathF.Max(r, MathF.Max(g, b));
        var min = MathF.Min(r, MathF.Min(g, b));
        var sum = min + max;
        var l = sum * 0.5f;
        // Greys have no hue, and a delta of zero would divide by zero below.
        if (min == max)
        {
            return new HSLColor(0, 0, l, a);
        }

        var delta = max - min;
        var s = delta / (l <= 0.5f ? sum : 2 - sum);
        // Hue in sixths of the circle, negative when red leads and blue exceeds green: (1, 0, 0.5)
        // gives -0.5, so -30 degrees, which wraps to 330.
        var sixth =
            r == max ? (g - b) / delta
            : g == max ? 2 + (b - r) / delta
            : 4 + (r - g) / delta;
        return new HSLColor(WithinCircle(sixth * 60), s, l, a);
    }

    public readonly Color ToRGBA()
    {
        if (_s == 0)
        {
            return new Color(_l, _l, _l, _a);
        }

        // n2 is the highest channel and n1 the lowest, with lightness halfway: l = 0.75 and s = 1
        // give 1 and 0.5.
        var n2 = _l <= 0.5f ? _l * (1 + _s) : _l + _s - _l * _s;
        var n1 = 2 * _l - n2;
        return new Color(Value(n1, n2, _h + 120), Value(n1, n2, _h), Value(n1, n2, _h - 120), _a);
    }

    /// <summary>Returns one RGB channel: around the hue circle it rises, stays at n2, falls, stays at n1.</summary>
    public static float Value(float n1, float n2, float hue) =>
        WithinCircle(hue) switch
        {
            < 60 and var h => n1 + (n2 - n1) * h / 60,
            < 180 => n2,
            < 240 and var h => n1 + (n2 - n1) * (240 - h) / 60,
            _ => n1,
        };

    /// <summary>
    /// Rounding down also wraps negative hues, and 360 becomes 0.
    /// </summary>
    private static float WithinCircle(float hue) => hue - MathF.Floor(hue / 360) * 360;
}
