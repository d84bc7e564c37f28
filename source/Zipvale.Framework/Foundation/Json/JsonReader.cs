using System.Buffers;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Zipvale.Framework;

/// <summary>
/// Reads one JSON value from a text. Missing and extra commas are accepted. After a failure, <see cref="Index"/> is the
/// position where reading stopped.
/// </summary>
internal ref struct JsonReader(ReadOnlySpan<char> text)
{
    private static readonly SearchValues<char> s_numberParts = SearchValues.Create("0123456789+-.eE");
    private static readonly object s_true = true;
    private static readonly object s_false = false;

    // Whole numbers up to 2^53 and powers of ten up to 10^22 are exact, so that one division rounds correctly.
    private const ulong MaxExactInteger = 1UL << 53;
    private static readonly double[] s_powersOfTen = [.. Enumerable.Range(0, 23).Select(i => double.Parse($"1e{i}"))];

    // A cache of short strings, because documents repeat their keys and short texts. When two threads race for a slot,
    // a string may be created twice, which does no harm.
    private const int ShareSlots = 1024;
    private const int MaxSharedLength = 24;
    private static readonly string?[] s_shared = new string?[ShareSlots];

    private readonly ReadOnlySpan<char> _text = text;
    private readonly StringBuilder _unescaped = new();

    // A stack of the values read so far in all open tables and lists. Each table or list is created at its end, in its
    // final size.
    private KeyValuePair<string, object?>[] _members = ArrayPool<KeyValuePair<string, object?>>.Shared.Rent(1024);
    private int _memberCount;
    private int _depth;

    public int Index { get; private set; }

    public bool TryReadValue(out object? value)
    {
        var start = SkipWhitespace();
        return TryReadValue(start, KindAt(start), out value);
    }

    private bool TryReadValue(int start, char kind, out object? value)
    {
        value = null;
        switch (kind)
        {
            case '{':
                Index = start + 1;
                return TryReadTable(out value);
            case '[':
                Index = start + 1;
                return TryReadList(out value);
            case '"':
                Index = start + 1;
                if (!TryReadString(out var characters, out var unescaped))
                {
                    return false;
                }

                value = unescaped ?? Share(characters);
                return true;
            case '0':
                Index = start;
                value = ReadNumber();
                return true;
            case 't':
                Index = start + "true".Length;
                value = s_true;
                return true;
            case 'f':
                Index = start + "false".Length;
                value = s_false;
                return true;
            case 'n':
                Index = start + "null".Length;
                return true;
            default:
                return false;
        }
    }

    public readonly void Dispose() =>
        ArrayPool<KeyValuePair<string, object?>>.Shared.Return(_members, clearArray: true);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private readonly int SkipWhitespace()
    {
        var index = Index;
        var text = _text;
        // The first comparison is there for speed: it settles nearly every case.
        while (index < text.Length && text[index] <= ' ' && text[index] is ' ' or '\t' or '\n' or '\r')
        {
            index++;
        }

        return index;
    }

    /// <summary>The character that represents the kind of token at the index; a NUL where none begins.</summary>
    private readonly char KindAt(int index)
    {
        if (index >= _text.Length)
        {
            return '\0';
        }

        var character = _text[index];
        return character switch
        {
            '"' or ',' or ':' or '{' or '}' or '[' or ']' => character,
            '-' or (>= '0' and <= '9') => '0',
            't' when _text[index..].StartsWith("true") => 't',
            'f' when _text[index..].StartsWith("false") => 'f',
            'n' when _text[index..].StartsWith("null") => 'n',
            _ => '\0',
        };
    }

    /// <summary>Continues after the opening brace. Commas may be missing, doubled or left over.</summary>
    private bool TryReadTable(out object? value)
    {
        value = null;
        if (++_depth > TavroJson.MaxDepth)
        {
            return false;
        }

        var first = _memberCount;
        while (true)
        {
            var start = SkipWhitespace();
            var kind = KindAt(start);
            if (kind == '\0')
            {
                return false;
            }

            Index = start + 1;
            if (kind == '}')
            {
                break;
            }

            if (kind != ',' && !TryReadMember())
            {
                return false;
            }
        }

        var table = new Hashtable(_memberCount - first);
        foreach (var (key, member) in TakeMembers(first))
        {
            table[key] = member;
        }

        value = table;
        return true;
    }

    /// <summary>Continues after the character that opens the name, which need not be a quote.</summary>
    private bool TryReadMember()
    {
        if (!TryReadString(out var characters, out var unescaped))
        {
            return false;
        }

        Index = SkipWhitespace();
        if (KindAt(Index) != ':')
        {
            return false;
        }

        Index++;
        var key = unescaped ?? Share(characters);
        if (!TryReadValue(out var value))
        {
            return false;
        }

        AddMember(key, value);
        return true;
    }

    /// <summary>Continues after the opening bracket. Commas may be missing, doubled or left over.</summary>
    private bool TryReadList(out object? value)
    {
        value = null;
        if (++_depth > TavroJson.MaxDepth)
        {
            return false;
        }

        var first = _memberCount;
        while (true)
        {
            var start = SkipWhitespace();
            var kind = KindAt(start);
            if (kind is ',' or ']')
            {
                Index = start + 1;
                if (kind == ']')
                {
                    break;
                }
            }
            else if (TryReadValue(start, kind, out var item))
            {
                AddMember("", item);
            }
            else
            {
                return false;
            }
        }

        var list = new ArrayList(_memberCount - first);
        foreach (var (_, item) in TakeMembers(first))
        {
            list.Add(item);
        }

        value = list;
        return true;
    }

    private void AddMember(string key, object? value)
    {
        if (_memberCount == _members.Length)
        {
            var larger = ArrayPool<KeyValuePair<string, object?>>.Shared.Rent(_memberCount * 2);
            _members.CopyTo(larger, 0);
            Dispose();
            _members = larger;
        }

        _members[_memberCount++] = new(key, value);
    }

    /// <summary>
    /// Removes the members of the innermost table or list from the stack and returns them. They stay valid until
    /// another member is added.
    /// </summary>
    private ReadOnlySpan<KeyValuePair<string, object?>> TakeMembers(int first)
    {
        var members = _members.AsSpan(first.._memberCount);
        _memberCount = first;
        _depth--;
        return members;
    }

    /// <summary>Continues after the opening quote. `unescaped` is set only for a text with escapes.</summary>
    private bool TryReadString(out ReadOnlySpan<char> characters, out string? unescaped)
    {
        unescaped = null;
        characters = _text[Index..];
        var end = characters.IndexOfAny('"', '\\');
        if (end >= 0 && characters[end] == '"')
        {
            characters = characters[..end];
            Index += end + 1;
            return true;
        }

        _unescaped.Clear();
        while (end >= 0)
        {
            _unescaped.Append(_text.Slice(Index, end));
            Index += end + 1;
            if (_text[Index - 1] == '"')
            {
                characters = unescaped = _unescaped.ToString();
                return true;
            }

            if (!TryReadEscape())
            {
                return false;
            }

            end = _text[Index..].IndexOfAny('"', '\\');
        }

        Index = _text.Length;
        return false;
    }

    /// <summary>Continues after the backslash. An unknown escape is dropped.</summary>
    private bool TryReadEscape()
    {
        if (Index == _text.Length)
        {
            return false;
        }

        var character = _text[Index++];
        switch (character)
        {
            case '"' or '\\' or '/':
                _unescaped.Append(character);
                break;
            case 'b':
                _unescaped.Append('\b');
                break;
            case 'f':
                _unescaped.Append('\f');
                break;
            case 'n':
                _unescaped.Append('\n');
                break;
            case 'r':
                _unescaped.Append('\r');
                break;
            case 't':
                _unescaped.Append('\t');
                break;
            case 'u':
                if (_text.Length - Index < 4)
                {
                    return false;
                }

                _unescaped.Append(ParseCodeUnit(_text.Slice(Index, 4)));
                Index += 4;
                break;
        }

        return true;
    }

    private static char ParseCodeUnit(ReadOnlySpan<char> digits)
    {
        var trimmed = digits.Trim();
        // `TryParse` would accept a trailing NUL.
        return
            !trimmed.Contains('\0')
            && ushort.TryParse(trimmed, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var code)
            ? (char)code
            : throw new FormatException($"\"{digits}\" is not a hexadecimal number.");
    }

    private double ReadNumber()
    {
        var rest = _text[Index..];
        var end = rest.IndexOfAnyExcept(s_numberParts);
        var run = end < 0 ? rest : rest[..end];
        Index += run.Length;
        if (TryParsePlainNumber(run, out var number))
        {
            return number;
        }

        const NumberStyles Styles = NumberStyles.Float | NumberStyles.AllowTrailingSign;
        if (
            double.TryParse(run, Styles, CultureInfo.InvariantCulture, out number)
            || double.TryParse(run, Styles | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out number)
        )
        {
            // A number beyond the largest double would become infinity, which cannot be written back.
            if (double.IsFinite(number))
            {
                return number;
            }
        }

        throw new FormatException($"\"{run[..Math.Min(run.Length, 40)]}\" is not a number.");
    }

    /// <summary>
    /// Reads the common form, digits with an optional minus sign and fraction, without the platform's parser.
    /// </summary>
    private static bool TryParsePlainNumber(ReadOnlySpan<char> run, out double number)
    {
        number = 0;
        var isNegative = run[0] == '-';
        var digits = 0UL;
        var decimals = -1;
        for (var i = isNegative ? 1 : 0; i < run.Length; i++)
        {
            var digit = (uint)(run[i] - '0');
            if (digit <= 9)
            {
                digits = digits * 10 + digit;
                if (digits > MaxExactInteger)
                {
                    return false;
                }

                if (decimals >= 0)
                {
                    decimals++;
                }
            }
            else if (run[i] == '.' && decimals < 0)
            {
                decimals = 0;
            }
            else
            {
                return false;
            }
        }

        if (decimals >= s_powersOfTen.Length || run is "-" or "-.")
        {
            return false;
        }

        number = decimals > 0 ? digits / s_powersOfTen[decimals] : digits;
        number = isNegative ? -number : number;
        return true;
    }

    private static string Share(ReadOnlySpan<char> characters)
    {
        if (characters.Length is 0 or > MaxSharedLength)
        {
            return characters.ToString();
        }

        var hash =
            characters.Length + characters[0] * 7 + characters[characters.Length / 2] * 31 + characters[^1] * 127;
        ref var slot = ref s_shared[hash & (ShareSlots - 1)];
        var key = slot;
        if (key == null || !characters.SequenceEqual(key))
        {
            slot = key = characters.ToString();
        }

        return key;
    }
}
