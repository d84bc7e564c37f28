using System.Text.RegularExpressions;

namespace Zipvale.Engine;

/// <summary>Reads the tags of a development display's rich text: b, and color with the name red, green or cyan.</summary>
internal static partial class GuiTags
{
    [GeneratedRegex("(</?b>|<color=(?:red|green|cyan)>|</color>)")]
    private static partial Regex Tag { get; }

    /// <summary>Splits a line into runs of the same formatting.</summary>
    /// <param name="current">The look at the line's start, and afterwards at its end.</param>
    public static List<(string Text, GuiStyle Style)> Split(string line, GuiStyle plain, ref GuiStyle current)
    {
        List<(string, GuiStyle)> stretches = [];
        foreach (var piece in plain.IsRichText ? Tag.Split(line) : [line])
        {
            var tagged = (plain.IsRichText ? piece : "") switch
            {
                "<b>" => current with { IsBold = true },
                "</b>" => current with { IsBold = plain.IsBold },
                "<color=red>" => current with { Color = new Color(1, 0.45f, 0.4f, plain.Color.A) },
                "<color=green>" => current with { Color = new Color(0.45f, 1, 0.45f, plain.Color.A) },
                "<color=cyan>" => current with { Color = new Color(0.3f, 1, 1, plain.Color.A) },
                "</color>" => current with { Color = plain.Color },
                _ => null,
            };
            if (tagged is not null)
            {
                current = tagged;
            }
            else if (piece.Length > 0)
            {
                stretches.Add((piece, current));
            }
        }

        return stretches;
    }
}
