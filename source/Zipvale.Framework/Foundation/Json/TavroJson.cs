using System.Text;

namespace Zipvale.Framework;

/// <summary>
/// Decodes JSON text to untyped values (<see cref="Hashtable"/>, <see cref="ArrayList"/>, texts, doubles, booleans and
/// null), and encodes such values and the usual typed containers as JSON text.
/// </summary>
public static class TavroJson
{
    /// <summary>
    /// The maximum nesting depth of tables and lists. Deeper values can neither be decoded nor encoded: hostile input
    /// could otherwise overflow the stack.
    /// </summary>
    public const int MaxDepth = 500;

    private const int IndentWidth = 4;

    /// <summary>The text last given to <see cref="JSONDecode"/>.</summary>
    public static string? LastDecode { get; private set; } = "";

    /// <summary>
    /// Where the last decode stopped; -1 after a successful one. A decode that throws, or that gets null, does not
    /// change it.
    /// </summary>
    public static int LastErrorIndex { get; private set; } = -1;

    public static bool LastDecodeSuccessful() => LastErrorIndex == -1;

    /// <summary>
    /// The value at the beginning of the text; what follows it is ignored. An object is returned as a
    /// <see cref="Hashtable"/>, and a list as an <see cref="ArrayList"/>. Null when the text is broken, see
    /// <see cref="LastErrorIndex"/>.
    /// </summary>
    /// <exception cref="FormatException">A number or a \u escape cannot be read.</exception>
    public static object? JSONDecode(string? json)
    {
        LastDecode = json;
        if (json == null)
        {
            return null;
        }

        using var reader = new JsonReader(json);
        var hasSucceeded = reader.TryReadValue(out var value);
        LastErrorIndex = hasSucceeded ? -1 : reader.Index;
        return value;
    }

    /// <summary>The value as JSON text; null when something in it has no JSON form.</summary>
    /// <exception cref="InvalidCastException">A table has a key that is not a string.</exception>
    public static string? JSONEncode(object? json, bool humanReadable = false, bool sortKeysAlphabetically = false)
    {
        var writer = new JsonWriter(sortKeysAlphabetically);
        if (!writer.TryWrite(json))
        {
            return null;
        }

        return humanReadable ? JSONFormat(writer.ToString()) : writer.ToString();
    }

    /// <summary>Formats JSON text with line breaks and indentation.</summary>
    /// <exception cref="ArgumentException">More brackets are closed than opened, or too many are open.</exception>
    public static string JSONFormat(string json)
    {
        var formatted = new StringBuilder(json.Length * 2);
        var indent = 0;
        var isInString = false;
        var isEscaped = false;
        foreach (var character in json)
        {
            if (character == '"' && !isEscaped)
            {
                isInString = !isInString;
            }

            isEscaped = character == '\\' && !isEscaped;
            if (isInString || character == '"')
            {
                formatted.Append(character);
                continue;
            }

            switch (character)
            {
                case ' ':
                    break;
                case '{' or '[':
                    formatted.Append(character);
                    StartLine(++indent);
                    break;
                case '}' or ']':
                    StartLine(--indent);
                    formatted.Append(character);
                    break;
                case ',':
                    formatted.Append(character);
                    StartLine(indent);
                    break;
                case ':':
                    formatted.Append(": ");
                    break;
                default:
                    formatted.Append(character);
                    break;
            }
        }

        return formatted.ToString();

        void StartLine(int level)
        {
            if (level is < 0 or > MaxDepth)
            {
                throw new ArgumentException("The brackets of the text do not pair up.", nameof(json));
            }

            formatted.Append('\n').Append(' ', level * IndentWidth);
        }
    }
}
