/*
 * Turns a value and everything nested in it into JSON text by recursion. TryWrite picks the form
 * from the runtime type; tables and lists go on to TryWriteMembers and TryWriteArray, which call
 * TryWrite again for each element. All methods append to one shared buffer and count open
 * containers in one depth field. The first part without a JSON form makes every level return false
 * at once, leaving cut-off text and a raised depth. An instance therefore serves one value, and
 * ToString gives complete JSON only after TryWrite returned true.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Text;

namespace Zipvale.Framework;

/// <summary>Writes values as compact JSON text, in printable ASCII only.</summary>
internal sealed class JsonWriter(bool sortKeys)
{
    /// <summary>
    /// The 95 characters from space to tilde minus the quote and the backslash, so 93 that can be
    /// copied unescaped.
    /// </summary>
    private static readonly SearchValues<char> s_plainCharacters = SearchValues.Create([
        .. Enumerable.Range(' ', '~' - ' ' + 1).Select(code => (char)code).Except("\"\\"),
    ]);

    private readonly StringBuilder _text = new(2000);
    private int _depth;

    public override string ToString() => _text.ToString();

    /// <summary>
    /// Writes a value. Returns false when a part of it has no JSON form or is nested too deeply, as in a table that
    /// contains itself.
    /// </summary>
    public bool TryWrite(object? value)
    {
        switch (value)
        {
            case null:
                _text.Append("null");
                return true;
            case string text:
                WriteString(text);
                return true;
            case char character:
                WriteString([character]);
                return true;
            case bool flag:
                _text.Append(flag ? "true" : "false");
                return true;
            case double number:
                WriteNumber(number);
                return true;
            // Written in quotes to keep all digits, since a double holds only about 17: 1.10m
            // becomes "1.10". It is decoded as a text, not as a number.
            case decimal number:
                WriteString(number.ToString(CultureInfo.InvariantCulture));
                return true;
            // Enums are written as their underlying number. Integers beyond 2^53 may be rounded by
            // the conversion: 9007199254740993 becomes 9007199254740992. Other convertible types,
            // such as DateTime, fail the condition and end in the default case.
            case IConvertible when value is Enum || value.GetType().IsPrimitive:
                WriteNumber(Convert.ToDouble(value, CultureInfo.InvariantCulture));
                return true;
            case IDictionary<string, object?> table:
                return TryWriteObject(table);
            case IDictionary<string, string?> map:
                return TryWriteObject(map.Select(entry => KeyValuePair.Create(entry.Key, (object?)entry.Value)));
            case IDictionary map:
                return TryWriteObject(EntriesOf(map));
            // Must precede the IList case, which would take the pairs for array items and fail on
            // the first one. A pair list is written as an object, duplicate keys included; sorting
            // happens in the given list itself, so the caller sees the new order.
            case List<KeyValuePair<string, object?>> pairs:
                if (sortKeys)
                {
                    pairs.Sort(CompareKeys);
                }

                return TryWriteMembers(pairs);
            // Sets need their own test because HashSet is not an IList. Items keep their
            // enumeration order, even when keys are sorted.
            case IList or ISet<string>:
                return TryWriteArray((IEnumerable)value);
            default:
                return false;
        }
    }

    private static int CompareKeys(KeyValuePair<string, object?> one, KeyValuePair<string, object?> other)
    {
        // A culture comparison can call different keys equal. The ordinal comparison then decides,
        // because List.Sort is unstable and could otherwise order such keys either way.
        var order = string.Compare(one.Key, other.Key, StringComparison.CurrentCulture);
        return order != 0 ? order : string.CompareOrdinal(one.Key, other.Key);
    }

    private static IEnumerable<KeyValuePair<string, object?>> EntriesOf(IDictionary map)
    {
        foreach (DictionaryEntry entry in map)
        {
            // The cast throws for a key that is not a string. As this is an iterator, that happens
            // only while the entries are being read.
            yield return new((string)entry.Key, entry.Value);
        }
    }

    private bool TryWriteObject(IEnumerable<KeyValuePair<string, object?>> members)
    {
        if (sortKeys)
        {
            var sorted = members.ToList();
            sorted.Sort(CompareKeys);
            members = sorted;
        }

        return TryWriteMembers(members);
    }

    private bool TryWriteMembers(IEnumerable<KeyValuePair<string, object?>> members)
    {
        // Checked before entering, so 500 nested containers are written and the 501st is refused.
        // This also ends the recursion for a table that contains itself.
        if (_depth == TavroJson.MaxDepth)
        {
            return false;
        }

        _depth++;
        _text.Append('{');
        var separator = "";
        foreach (var (key, value) in members)
        {
            _text.Append(separator);
            WriteString(key);
            _text.Append(':');
            if (!TryWrite(value))
            {
                return false;
            }

            separator = ", ";
        }

        _text.Append('}');
        _depth--;
        return true;
    }

    private bool TryWriteArray(IEnumerable items)
    {
        if (_depth == TavroJson.MaxDepth)
        {
            return false;
        }

        _depth++;
        _text.Append('[');
        var separator = "";
        foreach (var item in items)
        {
            _text.Append(separator);
            if (!TryWrite(item))
            {
                return false;
            }

            separator = ", ";
        }

        _text.Append(']');
        _depth--;
        return true;
    }

    private void WriteNumber(double number)
    {
        // JSON cannot represent infinity and NaN.
        if (!double.IsFinite(number))
        {
            _text.Append("null");
            return;
        }

        // "R" gives text that parses back to the same double, and the invariant culture keeps the
        // decimal separator a point.
        _text.Append(CultureInfo.InvariantCulture, $"{number:R}");
    }

    private void WriteString(ReadOnlySpan<char> text)
    {
        _text.Append('"');
        while (!text.IsEmpty)
        {
            // Copies whole runs of plain characters and escapes the one that ends each run. For
            // a"b, the run is a, the quote is escaped, and the remaining b has no further stop, so
            // it is appended and the loop ends.
            var plainLength = text.IndexOfAnyExcept(s_plainCharacters);
            if (plainLength < 0)
            {
                _text.Append(text);
                break;
            }

            _text.Append(text[..plainLength]);
            WriteEscape(text[plainLength]);
            text = text[(plainLength + 1)..];
        }

        _text.Append('"');
    }

    private void WriteEscape(char character)
    {
        switch (character)
        {
            case '"' or '\\':
                _text.Append('\\').Append(character);
                break;
            case '\b':
                _text.Append("\\b");
                break;
            case '\t':
                _text.Append("\\t");
                break;
            case '\n':
                _text.Append("\\n");
                break;
            case '\f':
                _text.Append("\\f");
                break;
            case '\r':
                _text.Append("\\r");
                break;
            default:
                _text.Append(CultureInfo.InvariantCulture, $"\\u{(int)character:x4}");
                break;
        }
    }
}
