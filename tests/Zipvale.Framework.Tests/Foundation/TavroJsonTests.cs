/*
 * Fixes how the JSON reader and writer behave, including the many inputs that strict JSON would
 * refuse. Malformed text is reported in two ways: a broken structure returns null and sets an
 * error index, while an unreadable number or escape raises an exception. Many tests decode a text
 * and encode the result again, which checks both directions at once. Success, last text and error
 * index are static, so they are read right after the call they belong to.
 */
using System.Globalization;

namespace Zipvale.Framework.Tests.Foundation;

public class TavroJsonTests
{
    [Theory]
    [InlineData("7", "7")]
    [InlineData("-0.5e3", "-500")]
    [InlineData("5-", "-5")]
    [InlineData("007.", "7")]
    [InlineData("0.1", "0.1")]
    [InlineData("123456789012345678", "1.2345678901234568E+17")]
    [InlineData("1e-400", "0")]
    [InlineData("12 34", "12")]
    [InlineData("truest", "true")]
    [InlineData(" \t\r\n null", "null")]
    [InlineData("""{"b":1, "a":[true, null], "c":{}}""", """{"b":1, "a":[true, null], "c":{}}""")]
    [InlineData("""{,"a":1,,"b":2 "c":3,}""", """{"a":1, "b":2, "c":3}""")]
    [InlineData("[,1,,2 3,] and more", "[1, 2, 3]")]
    [InlineData("""{"a":1, "b":2, "a":3}""", """{"a":3, "b":2}""")]
    [InlineData("{'a\": 1}", null)]
    [InlineData("{[a\": 1}", """{"a":1}""")]
    [InlineData("""["\"\\\/\b\f\n\r\t", "\q", "/"]""", """["\"\\/\b\f\n\r\t", "", "/"]""")]
    [InlineData(
        """["\u00E9", "é", "\u 41 ", "\ud83d\ude42", "🙂"]""",
        """["\u00e9", "\u00e9", "A", "\ud83d\ude42", "\ud83d\ude42"]"""
    )]
    [InlineData("""["\ud83d", "\ude42\ud83d"]""", """["\ud83d", "\ude42\ud83d"]""")]
    [InlineData(
        "\"tab\tstays\"",
        """
            "tab\tstays"
            """
    )]
    public void WritesBackWhatItRead(string json, string? expected)
    {
        var value = TavroJson.JSONDecode(json);

        // The literal null and a failure both decode to null, so just this flag tells them apart.
        Assert.Equal(expected != null, TavroJson.LastDecodeSuccessful());
        Assert.Equal(expected ?? "null", TavroJson.JSONEncode(value));
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("{", 1)]
    [InlineData("\uFEFF{}", 0)]
    [InlineData("tru", 0)]
    [InlineData("}", 0)]
    [InlineData("""{"a"}""", 4)]
    [InlineData("""{"a" 1}""", 5)]
    [InlineData("""{"a":}""", 5)]
    [InlineData("""{"a":[1, 2""", 10)]
    [InlineData("[1, x]", 3)]
    [InlineData("[1}", 2)]
    [InlineData("\"cut off", 8)]
    [InlineData("""["a\""", 4)]
    [InlineData("""["\u12""", 4)]
    public void StopsWhereTheTextBreaks(string json, int index)
    {
        Assert.Null(TavroJson.JSONDecode(json));
        Assert.False(TavroJson.LastDecodeSuccessful());
        Assert.Equal(json, TavroJson.LastDecode);
        Assert.Equal(index, TavroJson.LastErrorIndex);
        // The extension method turns a failure into an empty table, so its callers need no check
        // for null.
        Assert.Empty(json.HashtableFromJson());
    }

    /// <summary>
    /// Too large a number raises, whereas one too small to represent, such as 1e-400 above, becomes
    /// 0.
    /// </summary>
    [Theory]
    [InlineData("-")]
    [InlineData("-.")]
    [InlineData("[1.2.3]")]
    [InlineData("-5-")]
    [InlineData("1e999")]
    [InlineData("-1e99999999999999999999")]
    [InlineData("""{"a":"\u12g4"}""")]
    [InlineData("""["\u    "]""")]
    [InlineData("\"\\u41\0\0\"")]
    public void RaisesForNumbersThatNobodyCanRead(string json)
    {
        // Leaves a known error index of 1, so that the last line can show that a decode that
        // raises does not touch it.
        TavroJson.JSONDecode("{");

        Assert.Throws<FormatException>(() => TavroJson.JSONDecode(json));
        Assert.Equal(1, TavroJson.LastErrorIndex);
    }

    /// <summary>
    /// Reading stops just behind the bracket that exceeds the limit. With "[" that is MaxDepth + 1,
    /// an object level takes 5 characters, and the mixed pair takes 6 for two levels.
    /// </summary>
    [Theory]
    [InlineData("[", TavroJson.MaxDepth + 1)]
    [InlineData("{\"a\":", 5 * TavroJson.MaxDepth + 1)]
    [InlineData("[{\"a\":", 6 * TavroJson.MaxDepth / 2 + 1)]
    public void RefusesWhatIsNestedTooDeep(string opening, int index)
    {
        // A million levels would exhaust the stack of a recursive reader if the limit were
        // missing, and that would end the whole process.
        Assert.Null(TavroJson.JSONDecode(string.Concat(Enumerable.Repeat(opening, 1_000_000))));
        Assert.Equal(index, TavroJson.LastErrorIndex);
    }

    [Fact]
    public void ReadsBackTheDeepestThatItWrites()
    {
        ArrayList deepest = [];
        // The innermost list is the first level, so the loop adds MaxDepth - 1 and lands exactly
        // on the limit.
        for (var depth = 1; depth < TavroJson.MaxDepth; depth++)
        {
            deepest = [deepest];
        }

        var json = TavroJson.JSONEncode(deepest);
        Assert.Equal(json, TavroJson.JSONEncode(TavroJson.JSONDecode(json)));
        // One more level is refused with null. The same limit ends the walk through a table that
        // contains itself.
        Assert.Null(TavroJson.JSONEncode(new ArrayList { deepest }));

        var endless = new Hashtable();
        endless["self"] = endless;
        Assert.Null(endless.ToJson());
    }

    /// <summary>
    /// An expected "null" is text that was written, while a null without quotes means that the
    /// value cannot be written. One unsupported object deep inside makes the whole result null.
    /// Decimals become strings that keep their digits, enums become numbers, and a float shows its
    /// widened double value.
    /// </summary>
    public static TheoryData<object?, string?> Writable =>
        new()
        {
            { null, "null" },
            { new[] { 1, 2 }, "[1, 2]" },
            { 'x', "\"x\"" },
            { 1.50m, "\"1.50\"" },
            { DayOfWeek.Friday, "5" },
            { 0.1f, "0.10000000149011612" },
            { long.MaxValue, "9.223372036854776E+18" },
            { double.NaN, "null" },
            {
                new Dictionary<string, string?> { ["b"] = "1", ["a"] = null },
                """{"b":"1", "a":null}"""
            },
            {
                new Dictionary<string, int> { ["b"] = 1 },
                """{"b":1}"""
            },
            {
                new List<KeyValuePair<string, object?>> { new("b", 1), new("a", true) },
                """{"b":1, "a":true}"""
            },
            {
                new HashSet<string> { "b", "a" },
                """["b", "a"]"""
            },
            {
                new List<object> { "/", "\u007f" },
                """["/", "\u007f"]"""
            },
            {
                new Hashtable { ["a"] = new ArrayList { new Hashtable { ["b"] = new object() } } },
                null
            },
            { DateTime.UnixEpoch, null },
        };

    [Theory]
    [MemberData(nameof(Writable))]
    public void WritesTheUsualContainers(object? value, string? json) =>
        Assert.Equal(json, TavroJson.JSONEncode(value));

    [Fact]
    public void RefusesKeysThatAreNoText() =>
        Assert.Throws<InvalidCastException>(() => TavroJson.JSONEncode(new Dictionary<int, string> { [1] = "one" }));

    [Fact]
    public void SortsKeysAlphabeticallyOnEveryLevel()
    {
        var table = """{"b":[{"Z":1, "a":2}], "B":1, "a":2, "C":3}""".HashtableFromJson();

        // Case decides just between equal letters, with b before B, and tables inside lists are
        // sorted too. The table itself keeps its order, as the next check shows.
        Assert.Equal("""{"a":2, "b":[{"a":2, "Z":1}], "B":1, "C":3}""", table.ToJson(sortKeysAlphabetically: true));
        Assert.Equal(["b", "B", "a", "C"], table.Keys);
    }

    /// <summary>
    /// Layout works on the text, so brackets and commas inside strings must stay as they are. The
    /// case b\\ ends in an escaped backslash, after which the quote does close the string.
    /// </summary>
    [Theory]
    [InlineData(
        """{"a":1, "b":[true, null]}""",
        "{\n    \"a\": 1,\n    \"b\": [\n        true,\n        null\n    ]\n}"
    )]
    [InlineData("{}", "{\n    \n}")]
    [InlineData("""["a, \"[", "b\\",""]""", "[\n    \"a, \\\"[\",\n    \"b\\\\\",\n    \"\"\n]")]
    public void LaysTextOutOverLines(string json, string expected)
    {
        Assert.Equal(expected, TavroJson.JSONFormat(json));
        // The added white space must not change the meaning, so both texts have to decode to the
        // same value.
        Assert.Equal(
            TavroJson.JSONEncode(TavroJson.JSONDecode(json)),
            TavroJson.JSONEncode(TavroJson.JSONDecode(expected))
        );
    }

    [Theory]
    [InlineData("[]]")]
    [InlineData("[", 1_000_000)]
    public void RefusesToLayOutBracketsThatDoNotPairUp(string json, int times = 1) =>
        Assert.Throws<ArgumentException>(() => TavroJson.JSONFormat(string.Concat(Enumerable.Repeat(json, times))));

    [Fact]
    public void ReadsNumbersAsThePlatformDoes()
    {
        // The fixed seed makes a failure repeatable.
        var random = new Random(1);
        for (var i = 0; i < 10_000; i++)
        {
            // Magnitudes range from about 1e-8 to 1e15. Even rounds use the round-trip form, odd
            // ones a fixed form with 0 to 11 decimals.
            var text = (random.NextDouble() * Math.Pow(10, random.Next(-8, 16))).ToString(
                i % 2 == 0 ? "R" : $"F{random.Next(12)}",
                CultureInfo.InvariantCulture
            );
            // The comparison has no tolerance, so the reader must agree with the platform to the
            // last bit.
            Assert.Equal(double.Parse(text, CultureInfo.InvariantCulture), TavroJson.JSONDecode(text));
        }
    }
}
