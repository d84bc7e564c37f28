/*
 * Checks JSON configurations from comparison to use: equality of tables, announcements of new
 * content, debug copies, custom switches, saved overrides and addresses per store. The tests start
 * no server. They pass documents as strings or register them with BuildIn, while the base class
 * supplies Settings and the logged lines. Objects that read a built-in document must be created or
 * initialized after BuildIn has registered it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Configuration;

public class DynamicConfigurationTests : ServerTest
{
    private static Hashtable Table(string json) => json.HashtableFromJson();

    [Theory]
    [InlineData(
        """{"a": 1, "b": [1, {"c": null}], ":hash": "x"}""",
        """{"b": [1, {"c": null, ":hash": 2}], "a": 1}""",
        true
    )]
    [InlineData("""{"a": 1}""", """{"a": "1"}""", false)]
    [InlineData("""{"a": null}""", """{"b": null}""", false)]
    [InlineData("""{"a": [1, 2]}""", """{"a": [2, 1]}""", false)]
    [InlineData("""{"a": {}}""", """{"a": []}""", false)]
    public void DocumentsAreComparedByWhatTheySay(string one, string other, bool isEqual)
    {
        // Compares both ways, because a check that walks one table's keys could take {"a": null}
        // and {"b": null} for equal. The cases also show that ":hash" entries do not count at any
        // depth.
        Assert.Equal(isEqual, Table(one).IsEqualByValue(Table(other)));
        Assert.Equal(isEqual, Table(other).IsEqualByValue(Table(one)));
        var copy = Table(one).Clone()!;
        Assert.True(copy.IsEqualByValue(Table(one)));
    }

    [Fact]
    public void OnlyNewContentIsAnnounced()
    {
        var shop = DynamicConfiguration.Create<Shop>();
        var updates = 0;
        var versions = new List<Version>();
        shop.Updated += _ => updates++;
        shop.Metadata.VersionChanged += (_, version) => versions.Add(version);
        shop.LoadFromJsonString("""{"Price": 3, "Metadata": {"Version": "1.0"}}""");
        // Same content in another order with a new ":hash", so it counts as no change.
        shop.LoadFromJsonString("""{"Metadata": {"Version": "1.0"}, "Price": 3, ":hash": "new"}""");
        shop.LoadFromJsonString("{}");
        shop.LoadFromJsonString("");
        // Neither an empty object, empty text nor an array replaces the loaded document, so the
        // price stays 3.
        shop.LoadFromJsonString("[1]");
        Assert.Equal((3, 1), (shop.Price, updates));
        Assert.Empty(versions);

        shop.LoadFromJsonString("""{"Metadata": {"Version": "2.0"}}""");
        // The new document has no price, so Shop falls back to 0: content is replaced, not merged.
        Assert.Equal((0, 2), (shop.Price, updates));
        Assert.Equal(new Version(2, 0), Assert.Single(versions));
    }

    [Fact]
    public void ACopyForPeopleIsWrittenWhereThatIsPossible()
    {
        var document = DataAsset.Create<JsonFile>(static file => file.ParseFromString("""{"Price": 3}"""));
        var path = Path.Combine(DataFolder, "Shop.debug.json");
        document.WriteFile(path);
        Assert.Contains("\"Price\"", File.ReadAllText(path));
        // Here path is a file, so it cannot serve as a folder. The failed write must end in a log
        // line, not an exception.
        document.WriteFile(Path.Combine(path, "Shop.debug.json"));
        Assert.Contains(Logged, line => line.Contains(path));
    }

    [Fact]
    public void SwitchesCanBeTriedWithoutLosingTheLoadedOnes()
    {
        BuildIn("Configurations", """{"Haldo": true}""");
        var manager = new ConfigurationManager();
        Assert.False(manager.GetBoolValue("Haldo", false));

        manager.Initialize();
        Assert.True(manager.GetBoolValue("Haldo", false));

        manager.UseCustomConfigFile(true);
        Assert.True(manager.GetBoolValue("Haldo", false));
        manager.UpdateCustomFile("""{"Haldo": false, "Speed": 3}""");
        // The default passed for Haldo is true, so false can only come from the custom file.
        Assert.Equal(
            (false, 3, true),
            (manager.GetBoolValue("Haldo", true), manager.GetIntValue("Speed", 0), manager.IsUsingCustomFile)
        );

        manager.UseCustomConfigFile(false);
        // Switching back shows the built-in document untouched, without Speed.
        Assert.Equal("""{"Haldo":true}""", manager.ToString());
    }

    [Fact]
    public void TheModuleNeedsNames()
    {
        Settings._brandName = "";
        var initializer = DataAsset.Create<ConfigurationsInitializer>();
        initializer.Initialize();
        Assert.False(initializer.IsInitialized);
        Assert.Contains(Logged, static line => line.Contains("No app keys found."));

        Settings._brandName = "Tavro";
        // The same initializer can be tried again once the name is set.
        initializer.Initialize();
        Assert.True(initializer.IsInitialized);
    }

    [Fact]
    public void SavedValuesCanBeReplaced()
    {
        BuildIn("SaveManager", """{"SaveManagerOverrides": {"Coins": 5}}""");
        SaveManager.Instance.Save("Coins", 1);
        new SaveDataOverrides(SaveManager.Instance).Apply();
        Assert.Equal(5, SaveManager.Instance.Load("Coins", 0));
    }

    /// <summary>
    /// An empty entry for the store falls back to DEFAULT; a number with no DEFAULT gives an empty
    /// address.
    /// </summary>
    [Theory]
    [InlineData("""{"DEFAULT": "a", "GOOGLEPLAY": "b"}""", "b")]
    [InlineData("""{"DEFAULT": "a", "GOOGLEPLAY": ""}""", "a")]
    [InlineData("""{"GOOGLEPLAY": 1}""", "")]
    public void AddressesDependOnTheStore(string json, string expected) =>
        Assert.Equal(expected, new PlatformSpecificUrl(Table(json)).Url);
}
