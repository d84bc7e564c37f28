/*
 * Picks one of the style's colours, or the inverse of one, by a ColorType and puts it on the
 * target graphic whenever a style is set.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives a graphic one of the style's base colours. Kept for other games.</summary>
public sealed class GraphicColorStyler : Component, ITUIStylable
{
    internal Graphic? _target;
    internal ColorType _colorType;

    public enum ColorType
    {
        Default = 0,
        Neutral = 1,
        NeutralInverted = 2,
        Primary = 3,
        PrimaryInverted = 4,
        Text = 5,
        TextInverted = 6,
    }

    public TUIStyleResource? Style
    {
        set => SetStyle(value);
    }

    public void SetStyle(TUIStyleResource? style)
    {
        // There is no search for a graphic on this object: with no target the call has no effect.
        if (style != null && _target != null)
        {
            _target.Color = GetColor(style, _colorType);
        }
    }

    /// <summary>
    /// Default and Text share the last arm, as does a number outside the enum, so an unknown value
    /// yields the text colour instead of an exception.
    /// </summary>
    public static Color32 GetColor(TUIStyleResource style, ColorType colorType) =>
        colorType switch
        {
            ColorType.Neutral => style.NeutralColor,
            ColorType.NeutralInverted => style.NeutralColor.Invert(),
            ColorType.Primary => style.PrimaryColor,
            ColorType.PrimaryInverted => style.PrimaryColor.Invert(),
            ColorType.TextInverted => style.TextColor.Invert(),
            _ => style.TextColor,
        };
}
