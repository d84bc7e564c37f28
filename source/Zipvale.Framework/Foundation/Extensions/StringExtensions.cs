/*
 * Turns identifiers into spaced titles, strips prefixes and parses enumeration values. The methods
 * are independent and share no state; the title conversion alone uses IsBorder, which compares a
 * character with its neighbours. Its casing is invariant, whereas prefix matching follows the
 * current culture.
 */
using System.Globalization;
using System.Text;

namespace Zipvale.Framework;

public static class StringExtensions
{
    /// <summary>Words from an identifier: "helloWorld" gives "Hello World", "HTMLParser" gives "Html Parser".</summary>
    public static string ToTitleCaseInvariant(this string self, char separator = ' ')
    {
        ArgumentNullException.ThrowIfNull(self);
        var title = new StringBuilder(self.Length + 8);
        var isWordStart = true;
        for (var i = 0; i < self.Length; i++)
        {
            var letter = self[i];
            if (!char.IsLetterOrDigit(letter))
            {
                // Other characters are dropped, and a run of them makes one break: "max__speed"
                // gives "Max Speed".
                isWordStart = true;
                continue;
            }

            // `|=` keeps a start already set by a dropped character. After the last character,
            // `default` counts as not lower-case, so "playerID" gives "Player Id".
            isWordStart |= i > 0 && IsBorder(self[i - 1], letter, i + 1 < self.Length ? self[i + 1] : default);
            if (isWordStart && i > 0)
            {
                title.Append(separator);
            }

            title.Append(isWordStart ? char.ToUpperInvariant(letter) : char.ToLowerInvariant(letter));
            isWordStart = false;
        }

        return title.ToString();
    }

    /// <summary>Removes the prefix if the text begins with it.</summary>
    public static string TrimPrefix(this string self, string prefix)
    {
        ArgumentNullException.ThrowIfNull(self);
        // The matched part can differ in length from the prefix, because cultures treat some different texts as equal.
        var comparer = CultureInfo.CurrentCulture.CompareInfo;
        return comparer.IsPrefix(self, prefix, CompareOptions.None, out var length) ? self[length..] : self;
    }

    [Obsolete("Use Enum.TryParse.")]
    public static bool TryParse<TEnum>(this string self, bool ignoreCase, out TEnum result)
        where TEnum : struct
    {
        ArgumentNullException.ThrowIfNull(self);
        // The struct constraint also admits types such as int, hence this check at run time.
        if (!typeof(TEnum).IsEnum)
        {
            throw new ArgumentException("@TEnum is not an enumeration type.");
        }

        // Numeric text can succeed too, even when no member has that value.
        return Enum.TryParse(self, ignoreCase, out result);
    }

    /// <summary>
    /// Looking ahead splits an acronym before its last capital; digits split from letters both
    /// ways, so "level2Boss" gives "Level 2 Boss".
    /// </summary>
    private static bool IsBorder(char previous, char letter, char next) =>
        char.IsUpper(letter) && (char.IsLower(previous) || char.IsLower(next))
        || char.IsLetter(letter) && char.IsDigit(previous)
        || char.IsDigit(letter) && char.IsLetter(previous);
}
