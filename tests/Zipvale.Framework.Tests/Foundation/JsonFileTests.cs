/*
 * Covers JsonFile from parsing text to finding and loading a resource. Most tests go through
 * Parse, which fills a fresh asset from a string, then read typed values or change the table and
 * compare the JSON written back. SetNestedValue works directly on the Values table. Failures are
 * checked in two ways: wrong types and damaged numbers throw, while values that do not fit and
 * absent files are logged and leave the data as it was.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class JsonFileTests : WorldTest
{
    private static JsonFile Parse(string json)
    {
        var file = DataAsset.Create<JsonFile>();
        file.ParseFromString(json);
        return file;
    }

    [Fact]
    public void ValuesAreTakenAsTheyAre()
    {
        var file = Parse("""{"up": 2.9, "down": -2.9, "text": "a", "none": null, ":hash": "abc"}""");
        // Fractions are cut towards zero, so 2.9 gives 2 and -2.9 gives -2. The default of 7
        // applies to the absent key.
        Assert.Equal((2, -2, 7), (file.GetIntValue("up", 7), file.GetIntValue("down", 7), file.GetIntValue("x", 7)));
        Assert.Equal(2.9f, file.GetFloatValue("up", 0));
        // The key exists with a null value, so null is returned and not the default.
        Assert.Null(file.GetStringValue("none", "default"));
        Assert.Equal("abc", file.GetHash());
        Assert.Equal(["up", "down", "text", "none", ":hash"], file.GetAllKeys());
        // An int placed in the table by hand is readable as int and as float, so the getters
        // convert between number types.
        file.Values["set"] = 3;
        Assert.Equal((3, 3f), (file.GetIntValue("set", 7), file.GetFloatValue("set", 7)));
        // A value of another kind throws and does not fall back to the default. For an int, null
        // counts as such a value.
        Assert.Throws<InvalidCastException>(() => file.GetBoolValue("up", false));
        Assert.Throws<InvalidCastException>(() => file.GetIntValue("none", 0));
        Assert.Throws<InvalidCastException>(() => file.GetStringValue("up", ""));
    }

    [Fact]
    public void WithoutATableThereIsNothing()
    {
        var file = DataAsset.Create<JsonFile>();
        Assert.Equal("", file.ToJson());
        Assert.False(file.ContainsKey("a"));
        Assert.Equal("", file.GetHash());
        // An array at the root is not a table, so it yields no values.
        Assert.Empty(Parse("[1]").Values);
    }

    /// <summary>
    /// Hexadecimal 41 and decimal 65 are both "A". Decoding comes after the JSON string has been
    /// read, so a decoded quote does not end it, and a decoded backslash followed by n stays two
    /// characters. References without digits or a closing semicolon, or with too large a number,
    /// are left as written.
    /// </summary>
    [Theory]
    [InlineData("&#x41;&#65;", "AA")]
    [InlineData("say &#34;hi&#x22;", "say \"hi\"")]
    [InlineData("a&#92;n&#10;b", "a\\n\nb")]
    [InlineData("1 &# 2 &#x; &#65", "1 &# 2 &#x; &#65")]
    [InlineData("&#99999999999;", "&#99999999999;")]
    public void CharacterReferencesAreDecoded(string text, string expected) =>
        Assert.Equal(expected, Parse($$"""{"a": "{{text}}"}""").GetStringValue("a", null));

    /// <summary>
    /// The text takes on the type of the value it replaces: "5" becomes a number, and for a list it
    /// is split at the comma with the blank kept. A path through a list without an index changes
    /// each element that has the key and skips the plain 2. Rows without old and changed expect no
    /// change, for instance l[2], which lies past the two elements.
    /// </summary>
    [Theory]
    [InlineData("n", "5", "1.5", "5")]
    [InlineData("o.b", "False", "true", "false")]
    [InlineData("l[1]", "7", "[3, 4]", "[3, 7]")]
    [InlineData("l", "a, b", "[3, 4]", """["a", " b"]""")]
    [InlineData("i.n", "c", """[{"n":"a"}, {"n":"b"}, 2]""", """[{"n":"c"}, {"n":"c"}, 2]""")]
    [InlineData("i[1].n", "c", "\"b\"}", "\"c\"}")]
    [InlineData("l", "ArrayList[3]")]
    [InlineData("l[2]", "7")]
    [InlineData("new", "7")]
    [InlineData("o.new", "7")]
    [InlineData("n.b", "7")]
    [InlineData("", "7")]
    public void OnlyValuesThatExistAreChanged(string path, string value, string old = " ", string changed = " ")
    {
        const string Before = """{"n":1.5, "l":[3, 4], "o":{"b":true}, "i":[{"n":"a"}, {"n":"b"}, 2]}""";
        var file = Parse(Before);
        JsonFile.SetNestedValue(path, file.Values, value);
        // The expectation is made by text replacement in Before. The closing brace in "b"} makes
        // it match the element's value and not the key b under o.
        Assert.Equal(Before.Replace(old, changed), file.ToJson());
        // A path that leads nowhere is ignored silently, unlike a value that cannot be converted.
        Assert.Empty(Logged);
    }

    /// <summary>
    /// A number refuses text that does not parse, and a table cannot be replaced by text at all.
    /// Either way the document stays unchanged and one warning is logged.
    /// </summary>
    [Theory]
    [InlineData("n", "Unable to convert \"many\" to \"Double\".")]
    [InlineData("o", "Type \"Hashtable\" is unsupported. Supported types: ArrayList, String, ValueType.")]
    public void WhatDoesNotFitIsRefusedWithAWarning(string path, string warning)
    {
        const string Before = """{"n":1.5, "o":{}}""";
        var file = Parse(Before);
        JsonFile.SetNestedValue(path, file.Values, "many");
        Assert.Equal(Before, file.ToJson());
        Assert.StartsWith("Warning: JsonFile: " + warning, Assert.Single(Logged));
    }

    [Fact]
    public void AMalformedNumberIsReportedWithTheDocumentsName()
    {
        Resources.Register("Configs/Broken", static () => new TextAsset("""{"a": -}"""));
        var error = Assert.Throws<FormatException>(() => DataAsset.Create<JsonFile>().Initialize("Configs/Broken"));
        // The message names the document by the last part of its resource path, which helps to
        // find the damaged file.
        Assert.Equal("the document Broken is damaged: \"-\" is not a number.", error.Message);
    }

    [Fact]
    public void ThePlatformsFileComesFirst()
    {
        Resources.Register("Configs/Test_A", static () => new TextAsset("""{"a": 1}"""));
        Resources.Register("Configs/Test_B", static () => new TextAsset("{}"));
        Resources.Register("Configs/Test_B_GooglePlay", static () => new TextAsset("{}"));
        // With no file at all the result is null, and nothing is logged.
        Assert.Null(JsonFile.DefaultPathWithKey("Test_C", true));
        Assert.Equal("Configs/Test_B_GooglePlay", JsonFile.DefaultPathWithKey("Test_B", true));
        Assert.Equal("Configs/Test_B", JsonFile.DefaultPathWithKey("Test_B", false));
        Assert.Empty(Logged);
        // Just the plain file exists here, so the lookup for the platform's file falls back to it
        // and says so in the log.
        var path = JsonFile.DefaultPathWithKey("Test_A", true);
        Assert.Equal("Configs/Test_A", path);
        Assert.Equal(
            "Log: JsonFile: Could not find file for Test_A at default path for _GooglePlay. Using default. (iOS).",
            Assert.Single(Logged)
        );

        var file = DataAsset.Create<JsonFile>();
        file.Initialize(path);
        // Neither of these two loads finds a file. The table of the first load survives, so "a" is
        // still 1, but FileKey follows the last path: File_B gives "File", the part before the
        // underscore. The log grows from one entry to three.
        file.Initialize("Configs/Missing");
        file.Initialize("/missing/File_B.json");
        Assert.Equal(("File", 1), (file.FileKey, file.GetIntValue("a", 0)));
        Assert.Equal(3, Logged.Count);
    }
}
