/*
 * Pins down how values parsed from JSON are read from a Hashtable as the type the caller asks for,
 * and when the caller's default is returned instead. A table of cases covers numbers, flags, texts
 * and enumerations; the facts after it cover tables, lists, nulls, nullable types and culture. The
 * last fact turns to the dictionary helpers for reading, merging and converting maps.
 */
using System.Globalization;

namespace Zipvale.Framework.Tests.Foundation;

public class TypedReadTests
{
    /// <summary>
    /// A JSON number picks a member by its position in the order of unsigned values, which is 0,
    /// 10, 20, -1. So 1 gives Middle, 3 gives Tall, and 4 is past the end and gives the default. A
    /// numeric text is the value itself: " 10 " gives Middle, and "1" gives a Size without a name.
    /// </summary>
    private enum Size
    {
        Tall = -1,
        Small = 0,
        Middle = 10,
        Large = 20,
    }

    /// <summary>
    /// Numbers read as int round halves to the even neighbour, so 2.5 gives 2 and 3.5 gives 4, and
    /// 1e10 overflows into the default. Texts are not rounded: "12.5" is no int.
    /// </summary>
    public static TheoryData<string, object, object?> Reads =>
        new()
        {
            // The JSON value, a default that also names the type, the result (null = the default).
            { "2.5", -1, 2 },
            { "3.5", -1, 4 },
            { "-2.5", -1, -2 },
            { "3.7", -1, 4 },
            { "1e10", -1, null },
            { "\" 12 \"", -1, 12 },
            { "\"12.5\"", -1, null },
            { "\"12.5\"", -1f, 12.5f },
            { "true", -1, 1 },
            { "null", -1, null },
            { "[1]", -1, null },
            { "0", true, false },
            { "0.5", false, true },
            { "\"TRUE\"", false, true },
            { "\"1\"", false, null },
            { "1.5", "default", "1.5" },
            { "false", "default", "False" },
            { "{}", "default", null },
            { "\"Middle\"", Size.Small, Size.Middle },
            { "\"middle\"", Size.Small, null },
            { "\" 10 \"", Size.Small, Size.Middle },
            { "\"1\"", Size.Small, (Size)1 },
            { "1", Size.Small, Size.Middle },
            { "2", Size.Small, Size.Large },
            { "3", Size.Small, Size.Tall },
            { "4", Size.Middle, null },
        };

    [Theory]
    [MemberData(nameof(Reads))]
    public void ConvertsToTheTypeOfTheDefault(string json, object defaultValue, object? expected)
    {
        var table = $$"""{"key":{{json}}}""".HashtableFromJson();

        // The type to read comes from the static type of the default, so the boxed value has to be
        // unboxed to its own type before the call.
        object? read = defaultValue switch
        {
            int number => table.GetValue("key", number),
            float number => table.GetValue("key", number),
            bool flag => table.GetValue("key", flag),
            Size size => table.GetValue("key", size),
            _ => table.GetValue("key", (string)defaultValue),
        };

        Assert.Equal(expected ?? defaultValue, read);
    }

    [Fact]
    public void ReadsTablesListsAndNulls()
    {
        var table = """{"table":{"a":1}, "list":["a", "b"], "null":null}""".HashtableFromJson();
        Hashtable noTable = [];
        ArrayList noList = [];

        Assert.Same(table["table"], table.GetValue("table", noTable));
        Assert.Same(noList, table.GetValue("table", noList));
        Assert.Same(noTable, table.GetValue("missing", noTable));
        // A key that holds null yields null for a reference type, although a default is given;
        // only a missing key or a value of another kind yields the default.
        Assert.Null(table.GetValue("null", noTable));
        Assert.Null(table.GetValue("null", "text"));
        Assert.Equal(["a", "b"], table.GetArray<string>("list", []));
        Assert.Equal(["c"], table.GetArray("table", ["c"]));
        // A list whose elements cannot be converted throws; the default only replaces a value that
        // is not a list.
        Assert.Throws<InvalidCastException>(() => table.GetArray<double>("list", []));
    }

    [Fact]
    public void ANullableTypeReadsLikeItsOwn()
    {
        var table = """{"number":2, "null":null}""".HashtableFromJson();
        Assert.Equal((2, Size.Large), (table.GetValue<int?>("number", null), table.GetValue<Size?>("number", null)));
        // For a nullable value type, a stored null gives the default 5, unlike the reference types
        // above.
        Assert.Equal((null, 5), (table.GetValue<int?>("missing", null), table.GetValue<int?>("null", 5)));
    }

    [Fact]
    public void NumbersAndTextsFollowTheCurrentCulture()
    {
        var table = """{"number":1.5, "text":"2,5"}""".HashtableFromJson();
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("nl-NL");
        try
        {
            Assert.Equal("1,5", table.GetValue("number", ""));
            Assert.Equal(2.5, table.GetValue("text", 0.0));
        }
        finally
        {
            // Runs even if an assertion fails, so that the Dutch decimal comma does not reach
            // later code on this thread.
            CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        }
    }

    [Fact]
    public void MapsAreReadMergedAndConverted()
    {
        var map = new Dictionary<string, int> { ["b"] = 2 };
        Assert.Equal(2, map.GetValue("b", 0));
        Assert.Equal(7, map.GetValue("missing", 7));

        var more = new Dictionary<string, int>
        {
            ["a"] = 1,
            ["b"] = 3,
            ["c"] = 4,
        };
        // Entries are added one at a time: a goes in, b throws, and c is never reached, so a
        // failed merge leaves the map partly changed.
        var error = Assert.Throws<ArgumentException>(() => map.AddRange(more, overwrite: false));
        Assert.Equal("An item with the same key has already been added: b", error.Message);
        Assert.Equal(new() { ["b"] = 2, ["a"] = 1 }, map);
        map.AddRange(more, overwrite: true);
        Assert.Equal(more, map);

        var table = new Hashtable { ["1"] = "one", ["01"] = "uno" };
        Assert.Equal("one", table.ToDictionary(key => key, value => (string?)value)["1"]);
        // "1" and "01" both parse to 1, and the second of them is refused as a duplicate key.
        Assert.Throws<ArgumentException>(() => table.ToDictionary(int.Parse, value => value));
    }
}
