using System.Globalization;

namespace Zipvale.Engine;

/// <summary>The formatting of a letter by the tags of a rich text.</summary>
/// <param name="Size">As a share of the text's size.</param>
/// <param name="Link">The id of the link that the letter belongs to.</param>
internal readonly record struct TextMarks(Color? Color, float Size, bool IsBold, bool IsItalic, string? Link);

/// <summary>
/// Reads the tags of a rich text: color=#RRGGBB, size=1.5, b, i and link=id. Each applies until its end tag.
/// </summary>
internal sealed class TextTags(FontStyle style)
{
    private readonly Stack<Color?> _colors = new();
    private readonly Stack<float> _sizes = new();
    private int _bold = style is FontStyle.Bold or FontStyle.BoldAndItalic ? 1 : 0;
    private int _italic = style is FontStyle.Italic or FontStyle.BoldAndItalic ? 1 : 0;
    private string? _link;

    public TextMarks Marks =>
        new(
            _colors.TryPeek(out var color) ? color : null,
            _sizes.TryPeek(out var size) ? size : 1,
            _bold > 0,
            _italic > 0,
            _link
        );

    /// <summary>Parses the tag at an index and returns its length; 0 when there is none.</summary>
    public int Take(string line, int start)
    {
        var end = line[start] == '<' ? line.IndexOf('>', start) : -1;
        return end >= 0 && Apply(line[(start + 1)..end].Split('=', 2)) ? end - start + 1 : 0;
    }

    private bool Apply(string[] tag)
    {
        switch (tag)
        {
            case ["color", ['#', .. var hex]] when hex.Length is 6 or 8 && hex.All(char.IsAsciiHexDigit):
                _colors.Push(Color.FromHex(hex));
                return true;
            case ["/color"]:
                _colors.TryPop(out _);
                return true;
            case ["size", var number] when float.TryParse(number, CultureInfo.InvariantCulture, out var size):
                _sizes.Push(size);
                return true;
            case ["/size"]:
                _sizes.TryPop(out _);
                return true;
            case ["b" or "/b"]:
                _bold = Math.Max(_bold + (tag[0] == "b" ? 1 : -1), 0);
                return true;
            case ["i" or "/i"]:
                _italic = Math.Max(_italic + (tag[0] == "i" ? 1 : -1), 0);
                return true;
            case ["link", var id]:
                _link = id.Trim('"', '\'');
                return true;
            case ["/link"]:
                _link = null;
                return true;
            default:
                return false;
        }
    }
}
