using System.Globalization;
using System.Text;

namespace Zipvale.Framework;

/// <summary>Breaks texts into lines, including texts in languages that are written without spaces.</summary>
public static class LocalizedTextUtility
{
    public const string Space = " ";

    /// <summary>An invisible character that marks where a line may break.</summary>
    public const string ZeroWidthSpace = "\u200b";

    /// <summary>
    /// Languages written without spaces. <see cref="SplitLines"/> removes the spaces from their texts, except from
    /// those with zero-width spaces.
    /// </summary>
    public static readonly List<string> LanguagesThatDontUseSpaces = ["zh", "zh-Hant"];

    /// <param name="width">Measures the width of a text.</param>
    public static string FormatMultiline(string text, float lineWidth, Func<string, float> width)
    {
        ArgumentNullException.ThrowIfNull(text);
        ArgumentNullException.ThrowIfNull(width);
        ArgumentOutOfRangeException.ThrowIfNegative(lineWidth);
        return string.Join('\n', text.Split('\n').Select(line => JoinLines(SplitLines(line, lineWidth, width))));
    }

    /// <summary>
    /// Splits a text into lines. A word wider than a line gets a line of its own. A punctuation mark that would begin a
    /// new line is moved to the end of the line before, unless it opens what follows.
    /// </summary>
    public static List<string> SplitLines(string text, float lineWidth, Func<string, float> width)
    {
        ArgumentNullException.ThrowIfNull(text);
        ArgumentNullException.ThrowIfNull(width);
        ArgumentOutOfRangeException.ThrowIfNegative(lineWidth);
        var lines = new List<string>();
        var line = new StringBuilder();
        var used = 0f;
        foreach (var piece in Words(text))
        {
            var word = piece;
            var wordWidth = width(word);
            used += wordWidth;
            if (used >= lineWidth)
            {
                if (line.Length > 0 && char.IsPunctuation(word[0]) && !IsOpening(word[0], line[^1]))
                {
                    line.Append(word[0]);
                    word = word[1..];
                    if (string.IsNullOrWhiteSpace(word))
                    {
                        continue;
                    }

                    wordWidth = width(word);
                }

                if (line.Length > 0)
                {
                    lines.Add(line.ToString().Trim());
                    line.Clear();
                }

                used = wordWidth;
            }

            line.Append(word);
        }

        if (line.ToString().Trim() is { Length: > 0 } last)
        {
            lines.Add(last);
        }

        return lines;
    }

    public static string JoinLines(List<string> lines)
    {
        ArgumentNullException.ThrowIfNull(lines);
        return string.Join('\n', lines).Trim();
    }

    public static string GetLocalizedText(string key, string defaultValue) =>
        CoreServices.TryGet<ILocalizationService>(out var localization)
            ? localization.GetText(key, defaultValue) ?? defaultValue
            : defaultValue;

    private static bool IsOpening(char mark, char before) =>
        mark is '¿' or '¡'
        || mark is '"' or '\'' && before == ' '
        || char.GetUnicodeCategory(mark) is UnicodeCategory.OpenPunctuation or UnicodeCategory.InitialQuotePunctuation;

    /// <summary>Returns the words, each with the space that follows it if the language uses spaces.</summary>
    private static IEnumerable<string> Words(string text)
    {
        if (text.Contains(ZeroWidthSpace))
        {
            return text.Split(ZeroWidthSpace).Where(static piece => piece.Trim().Length > 0);
        }

        var locale = CoreServices.Get<ILocalizationService>()?.Locale;
        var blank = locale is not null && LanguagesThatDontUseSpaces.Contains(locale.ID) ? "" : Space;
        return text.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(word => word + blank);
    }
}
