/*
 * Checks how the cross-promotion tray turns a document into an ordered list of apps, a cycle
 * position and per-location counts. The constructor first loads creatives for six apps, because a
 * listed app without creatives is left out. Tests then load documents into one shared
 * configuration, so a second load shows what is kept and what is reset.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Network;

public sealed class TrayConfigurationTests : WorldTest
{
    private readonly CrossPromoConfiguration _config = DynamicConfiguration.Create<CrossPromoConfiguration>();

    public TrayConfigurationTests() =>
        DynamicConfiguration
            .Create<TavroNetworkCreativesConfiguration>()
            .LoadFromJsonString("""{ "Creatives": { "A": {}, "B": {}, "C": {}, "D": {}, "E": {}, "QMX": {} } }""");

    private string Order => string.Join(' ', _config.AppDetails.Keys);

    /// <summary>
    /// QMX goes to the fifth place or the end, and a repeated app counts once. Unknown takes up
    /// none of the two places allowed by the maximum. The cycle type is read without regard to
    /// case.
    /// </summary>
    [Theory]
    [InlineData("QMX A B", "", "A B QMX")]
    [InlineData("A QMX B C D E", "", "A B C D QMX E")]
    [InlineData("A Unknown B A", "", "A B")]
    [InlineData("Unknown A B C", """ "MaxNbIconToShow": 2, """, "A B")]
    [InlineData("A B C", """ "CycleType": "sessioncycle", """, "B C A")]
    public void AppsAreFilteredAndOrdered(string listed, string settings, string order)
    {
        Load($$"""{ {{settings}} "AppDetails": ["{{listed.Replace(" ", "\", \"")}}"] }""");

        Assert.Equal(order, Order);
    }

    [Fact]
    public void ANewDocumentMovesTheCycleOnByOneApp()
    {
        // Only the AdText differs, which is enough to make the second text a new document and move
        // the start from B to C.
        foreach (var (text, order) in new[] { ("first", "B C A"), ("second", "C A B") })
        {
            _config.LoadFromJsonString(
                $$"""{ "CycleType": "SessionCycle", "AdText": "{{text}}", "AppDetails": ["A", "B", "C"] }"""
            );
            Assert.Equal(order, Order);
        }
    }

    /// <summary>
    /// Position 1 starts at B, and saving and reloading goes on to C. Positions 5 and -1 lie
    /// outside three apps and start at A.
    /// </summary>
    [Theory]
    [InlineData(1, "B C A", "C A B")]
    [InlineData(5, "A B C", "B C A")]
    [InlineData(-1, "A B C", "B C A")]
    public void ACycleAcrossRunsGoesOnFromTheSavedPosition(int saved, string first, string second)
    {
        const string Document = """{ "CycleType": "ResumeCycle", "AppDetails": ["A", "B", "C"] }""";
        SaveManager.Instance.Save(CrossPromoConfiguration.AppPositionSaveKey, saved);
        Load(Document);
        Assert.Equal(first, Order);

        _config.SaveAppCycleSettings();
        Load(Document);
        Assert.Equal(second, Order);
    }

    [Fact]
    public void ALoadResetsMissingKeysButKeepsLocationsAndTheirCounts()
    {
        Load("""{ "AutoOpenTime": 3, "Locations": { "Old": {}, "Kept": {}, "Broken": 1 } }""");
        _config.Locations["Kept"].CurrentCountTrayStartedOpen = 1;
        Load("""{ "CycleType": "ResumeCycle", "Locations": { "Kept": { "MaxCountTrayOpenPerSession": 1 } } }""");
        // No apps are listed here, so saving the cycle must also cope with an empty list.
        _config.SaveAppCycleSettings();

        Assert.Equal(15, _config.AutoOpenTime);
        Assert.Equal(["Old", "Kept"], _config.Locations.Keys);
        // The count of 1 set before the second load reaches the new maximum of 1, which shows that
        // it was kept.
        Assert.False(_config.Locations["Kept"].TrayCanStartOpen);
    }

    /// <summary>
    /// One below int.MaxValue the counter returns to 0 instead of storing the maximum.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(int.MaxValue - 1, 0)]
    public void ACounterBeginsAgainBeforeItOverflows(int before, int after)
    {
        SaveManager.Instance.Save(CrossPromoDrawer.GameLoopsCountKey, before);
        CrossPromoDrawer.GameLoopCompleted();

        Assert.Equal(after, SaveManager.Instance.Load(CrossPromoDrawer.GameLoopsCountKey, -1));
    }

    private void Load(string json)
    {
        var file = DataAsset.Create<JsonFile>();
        file.ParseFromString(json);
        _config.LoadFromJsonFile(file);
    }
}
