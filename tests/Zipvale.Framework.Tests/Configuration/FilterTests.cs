/*
 * Checks which conditions let a filter replace values of a configuration, and which filter wins.
 * PriceWith loads a document whose own price is 1 and whose filters hold entries made by Entry, so
 * the resulting price tells which entry was applied. Conditions are read from shared state, namely
 * the clock, the saved values, the locale and the authentication service, so a test sets these
 * before it loads the document.
 */
using System.Runtime.CompilerServices;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Configuration;

public class FilterTests : WorldTest
{
    private readonly Shop _shop;

    public FilterTests()
    {
        // Noon is the limit that the date cases touch: a start or end at exactly 12:00:00 still
        // holds, and one second off does not.
        SetClock(new DateTime(2030, 6, 15, 12, 0, 0));
        _shop = DynamicConfiguration.Create<Shop>();
    }

    private sealed class Shop : FilterableConfiguration
    {
        public override string Key => "Shop";

        public int Price { get; private set; }

        public override void LoadFromJsonFile(JsonFile file) => Price = file.Values.GetValue("Price", 0);
    }

    /// <summary>A filter's entry that replaces the price where its conditions hold.</summary>
    private static string Entry(string conditions, int price = 2) =>
        $$"""{ {{conditions}} "Overrides": {"Price": {{price}}} }""";

    /// <summary>
    /// Returns 1 when no entry applies, and otherwise the price of the entry that won, which is 2
    /// unless the caller gives another.
    /// </summary>
    private int PriceWith(string filters)
    {
        _shop.LoadFromJsonString($$"""{"Price": 1, "Filters": { {{filters}} } }""");
        return _shop.Price;
    }

    /// <summary>
    /// Filters differ when a condition is missing or unreadable. Without conditions the date and
    /// version filters hold, but the region, device and save filters do not. The end "2030-01-01"
    /// lies in the past yet does not close the entry, while the version "soon" does. In a list "13"
    /// does not match where "13.0" does, although the range from "13" to below "13.0.1" holds. An
    /// empty list of regions admits any region, and country codes are case-sensitive.
    /// </summary>
    [Theory]
    [InlineData("DateTimeFilter", "", true)]
    [InlineData("DateTimeFilter", """ "StartTime": "06/15/2030 12:00:00", "EndTime": "06/15/2030 12:00:00", """, true)]
    [InlineData("DateTimeFilter", """ "StartTime": "06/15/2030 12:00:01", """, false)]
    [InlineData("DateTimeFilter", """ "EndTime": "06/15/2030 11:59:59", """, false)]
    [InlineData("DateTimeFilter", """ "EndTime": "2030-01-01", """, true)]
    [InlineData("OSVersionFilter", "", true)]
    [InlineData("OSVersionFilter", """ "AnyOSVersion": ["12.0", "13.0"], """, true)]
    [InlineData("OSVersionFilter", """ "AnyOSVersion": ["13"], """, false)]
    [InlineData("OSVersionFilter", """ "GreaterThanOrEqual": "13", "LessThan": "13.0.1", """, true)]
    [InlineData("OSVersionFilter", """ "GreaterThan": "13", """, false)]
    [InlineData("OSVersionFilter", """ "LessThan": "soon", """, false)]
    [InlineData("RegionFilter", "", false)]
    [InlineData("RegionFilter", """ "Countries": ["FR"], "Regions": [], """, true)]
    [InlineData("RegionFilter", """ "Countries": ["FR"], "Regions": ["Bretagne"], """, true)]
    [InlineData("RegionFilter", """ "Countries": ["FR"], "Regions": ["Alsace"], """, false)]
    [InlineData("RegionFilter", """ "Countries": ["fr"], """, false)]
    [InlineData("InternalDeviceFilter", "", false)]
    [InlineData("SaveManagerFilter", "", false)]
    [InlineData(
        "SaveManagerFilter",
        """ "AnyKeyValuePairs": [{"Key": "Wins", "ExpectedValue": 3}, {"Key": "No"}], """,
        true
    )]
    [InlineData(
        "SaveManagerFilter",
        """ "AllKeyValuePairs": [{"Key": "Wins", "ExpectedValue": 3}, {"Key": "No"}], """,
        false
    )]
    [InlineData(
        "SaveManagerFilter",
        """ "AllKeyValuePairs": [{"Key": "Name", "ValueType": "String", "ExpectedValue": "Ida"}], """,
        true
    )]
    public void ValuesAreReplacedWhereTheConditionsHold(string filter, string conditions, bool holds)
    {
        // Saved before the load, because the expected price is read right after it. The key "No"
        // is never saved, so it fails "All" but not "Any".
        SaveManager.Instance.Save("Wins", 3);
        SaveManager.Instance.Save("Name", "Ida");
        (DataServerClient.Locale.CountryCode, DataServerClient.Locale.RegionCode) = ("FR", "Bretagne");
        Assert.Equal(holds ? 2 : 1, PriceWith($$""" "{{filter}}": {"Content": [{{Entry(conditions)}}]} """));
    }

    [Fact]
    public void AnUnknownCountryIsOnlyAmongAll()
    {
        // An empty country code matches no listed code, not even "XX", but it is covered by "*".
        DataServerClient.Locale.CountryCode = "";
        Assert.Equal(1, PriceWith($$""" "RegionFilter": {"Content": [{{Entry(""" "Countries": ["XX"], """)}}]} """));
        Assert.Equal(2, PriceWith($$""" "RegionFilter": {"Content": [{{Entry(""" "Countries": ["*"], """)}}]} """));
    }

    /// <summary>The first two values are the priorities of two filters, which set the price to 2 and to 3.</summary>
    [Theory]
    [InlineData("5", "5", 2)]
    [InlineData("0", "5", 3)]
    [InlineData("5", "0", 2)]
    public void TheHigherPriorityWins(string first, string second, int expected) =>
        Assert.Equal(
            expected,
            PriceWith(
                $$"""
                "DateTimeFilter": {"Priority": {{first}}, "Content": [{{Entry("", 7)}}, {{Entry("", 2)}}]},
                "OSVersionFilter": {"Priority": {{second}}, "Content": [{{Entry("", 3)}}]}
                """
            )
        );

    [Fact]
    public void OldListsStillWorkAndOtherTypesAreNeverMade()
    {
        // A type that exists in the runtime but is no filter. Its name in a document must not lead
        // to an instance, so its price of 9 never shows.
        var name = typeof(StrongBox<int>).FullName!;
        // The old format puts the list of entries directly under the filter's name, without
        // "Content" and "Priority".
        Assert.Equal(2, PriceWith($$""" "DateTimeFilter": [{{Entry("")}}], "{{name}}": [{{Entry("", 9)}}] """));
        Assert.Contains(Logged, static line => line.Contains("Old format of filter detected for JSON: Shop."));
        Assert.Contains(Logged, line => line.Contains($"The Filter Type '{name}' could not be found."));
    }

    [Fact]
    public void ATestersDeviceIsNoticedLater()
    {
        var service = new Testers();
        CoreServices.Set<IAuthenticationService>(service);
        var updates = 0;
        // Subscribed before the load, so the expected single update covers the load and the later
        // change together.
        _shop.Updated += _ => updates++;
        Assert.Equal(1, PriceWith($$""" "InternalDeviceFilter": {"Content": [{{Entry("")}}]} """));
        // Setting this raises no event, so the new state is only seen when UpdateFilterStatuses
        // checks the filters again.
        service.IsAuthenticated = true;
        FilterStatusHandler.UpdateFilterStatuses();
        Assert.Equal((2, 1), (_shop.Price, updates));
    }

    /// <summary>
    /// A service whose state changes silently; listeners hear of it only through Refresh.
    /// </summary>
    private sealed class Testers : IAuthenticationService
    {
        public event Action<IAuthenticationService>? Updated;

        public bool IsAuthenticated { get; set; }

        public void Refresh() => Updated?.Invoke(this);
    }
}
