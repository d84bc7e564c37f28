/*
 * Checks the text tables themselves and the two providers that read them, JSON and XML. The first
 * test compares the shipped tables of the offered languages with English. The second writes sound
 * and broken tables to a temporary resource folder and checks that the broken ones are skipped
 * whole. The helpers at the end read a table, pick out its markup and write a file.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Localization;

public partial class TextTests : WorldTest
{
    [Fact]
    public void EveryLanguageSaysWhatEnglishSays()
    {
        var english = Read("en");
        var offered = JsonNode.Parse(Resources.Require<TextAsset>("Configs/Localization").Text)!["SupportedLocales"]!;
        Assert.All(
            offered.AsArray().GetValues<string>(),
            language =>
            {
                var texts = Read(language);
                // Sorted, because the order of keys in a file does not matter; a missing or an
                // extra key fails.
                Assert.Equal(english.Keys.Order(), texts.Keys.Order());
                foreach (var (key, text) in texts)
                {
                    Assert.False(string.IsNullOrEmpty(text), key);
                    // A translation may move its tags and placeholders, but has to keep the same
                    // ones in the same number.
                    Assert.Equal(Parts(english[key]!), Parts(text));
                }
            }
        );
    }

    [Fact]
    public void TablesThatAreBrokenAreLeftOut()
    {
        var folders = Resources.Folders.ToArray();
        // Named, decimal and hexadecimal entities are decoded, while a lone < or & stays as it is.
        Write("Configs/Localization/en/a.json", """{ "a": "a &amp; &#98; &#x63; &eacute; < &", "b": "b" }""");
        // The number makes the whole table invalid, so its "a" must not replace the one from
        // a.json.
        Write("Configs/Localization/en/b.json", """{ "a": "broken", "b": 1 }""");
        Write("Configs/Localization/en/c.json", "{ \"a\": \"broken\", ");
        Write("Configs/Localization/en/strings.json", """{ "b": "last" }""");
        // The file holds a backslash and an n, which become a line break; the b element vanishes
        // but its content stays.
        Write("XML/LocalizedStrings/EN/a.xml", Xml("<Key>x</Key><Value>one\\ntwo &amp; <b>three</b></Value>"));
        Write("XML/LocalizedStrings/EN/b.xml", "<!DOCTYPE t [<!ENTITY e SYSTEM \"file:///etc/passwd\">]>" + Xml("&e;"));
        Write("XML/LocalizedStrings/EN/c.xml", Xml("<Key></Key><Value>no key</Value>") + "<");
        // From here on resources come only from the test's folder. The folders are global, so the
        // finally block has to put the earlier ones back.
        Resources.UseFolders(DataFolder);
        try
        {
            var json = new JsonContentProvider();
            var english = Locale.Parse("en")!;
            Assert.Equal("a & b c é < &", json.GetStrings(english, null)["a"]);
            Assert.Equal("last", json.GetStrings(english, "strings")["b"]);
            var xml = new XmlContentProvider().GetStrings(english, null);
            Assert.Equal("one\ntwo & three", Assert.Single(xml).Value);
            // The four are b.json, c.json, b.xml and c.xml, each reported once although the JSON
            // provider is asked twice.
            Assert.Equal(4, Logged.Count(static line => line.Contains("are left out")));
        }
        finally
        {
            Resources.UseFolders(folders);
        }

        static string Xml(string entry) => $"<a><LocalizedString>{entry}</LocalizedString></a>";
    }

    /// <summary>
    /// The script of zh-Hans-CN is left out together with its region, while Hant is kept, and
    /// region 419 is written as LA.
    /// </summary>
    [Theory]
    [InlineData("en-US", "EN_US")]
    [InlineData("zh-Hans-CN", "ZH")]
    [InlineData("zh-Hant", "ZH_HANT")]
    [InlineData("es-419", "ES_LA")]
    public void FoldersOfXmlTextsHaveNamesOfTheirOwn(string locale, string folder) =>
        Assert.Equal(folder, XmlContentProvider.GetTavroLocaleID(Locale.Parse(locale)!));

    private static Dictionary<string, string?> Read(string language) =>
        JsonContentProvider.Read(Resources.Load<TextAsset>($"Configs/Localization/{language}/texts")!.Text);

    /// <summary>Returns the parts that must not be translated: tags and placeholders.</summary>
    private static IEnumerable<string> Parts(string? text) =>
        Markup().Matches(text ?? "").Select(static match => match.Value).Order();

    private static void Write(string path, string text)
    {
        var file = Path.Combine(DataFolder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// Matches up to the nearest closing sign: "&lt;b&gt;{0}&lt;/b&gt;" gives &lt;b&gt;, {0} and
    /// &lt;/b&gt;. Text between tags is not matched, so it is free to differ.
    /// </summary>
    [GeneratedRegex(@"<[^>]*>|\[[^\]]*\]|\{[^}]*\}")]
    private static partial Regex Markup();
}
