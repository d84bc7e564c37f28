using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Configuration;

public class ABTestTests : ServerTest
{
    private static readonly Analytics s_analytics = new();

    static ABTestTests()
    {
        TavroTelemetry.AddEventHandler(s_analytics);
        TavroTelemetry.AddUserPropertyHandler(s_analytics);
    }

    public ABTestTests()
    {
        s_analytics.Events.Clear();
        s_analytics.Properties.Clear();
        BuildIn("ABTest", """{"Metadata": {"Version": "1.0"}}""");
    }

    private static ABTestConfiguration Configuration => ABTest.Configuration!;

    private void Start()
    {
        StartClient();
        DataServerClient.ABTestingInitialized = false;
        ABTest.Initialize();
    }

    private void StartAndAwaitAnswer()
    {
        Start();
        Frame(1.1f);
        Await(static () => Configuration.DidReceiveDataServerCallback);
    }

    [Fact]
    public void ThePlayerStaysInTheGroupThatTheServerChose()
    {
        Serve(
            "ABTest",
            """{"UserGroups": [{"Name": "Whistles", "Variant": "Loud", "Configs": ["Shop", "Help"]}, {"Name": "Half"}]}"""
        );
        Serve("Shop", """{"Price": 2}""");
        StartServer();
        DynamicConfiguration.UserProperties = s_analytics;
        var shop = DynamicConfiguration.Create<Shop>();
        StartAndAwaitAnswer();
        Await(() => shop.Price == 2);
        DynamicConfiguration.UserProperties = null;
        Assert.Equal("Whistles", Assert.Single(Configuration.UserGroups).Name);
        Assert.Equal("Shop,Help", s_analytics.Properties["ABTEST_AFFECTED_CONFIGS"]);
        Assert.Equal("abTest", s_analytics.Properties["CONFIG_HELP"]);
        Assert.Equal("abTest", s_analytics.Properties["CONFIG_SHOP"]);
        Assert.True(Configuration.DetailsUpdatedEventRequired);

        Quit();
        StartAndAwaitAnswer();
        Assert.Contains(
            """[{"Name":"Whistles", "Variant":"Loud", "Configs":["Shop", "Help"]}]""",
            ABTest.ParameterJsonContent(false, false)
        );
        Assert.False(Configuration.DetailsUpdatedEventRequired);
        Assert.Equal("Whistles", s_analytics.Events[ABTest.DetailsSentTelemetry]["UserGroupName"]);

        // A test that is over is forgotten.
        Quit();
        Serve("ABTest", """{"UserGroups": []}""");
        StartAndAwaitAnswer();
        Quit();
        Start();
        Assert.Empty(Configuration.UserGroups);
    }

    [Theory]
    [InlineData(1, true, false)]
    [InlineData(3, false, true)]
    public void InstallationsShowWhoIsNew(int installations, bool isNew, bool isReinstall)
    {
        new TavroNetworkService().LoadProfile();
        TavroNetworkService.UserTelemetry!.TotalNbInstall = installations;
        Settings._isOffline = true;
        Start();
        Assert.Equal((isNew, isReinstall), (Configuration.IsUserNew, Configuration.IsUserReinstall));
        Assert.Equal(isNew ? "XX" : "N/A", s_analytics.Properties["ABTEST_STORE_LOCATION"]);
    }

    [Fact]
    public void WithoutAFirstAnswerThePlayerCannotJoinLater()
    {
        Settings._productionURL = $"http://127.0.0.1:{FreePort()}/";
        StartAndAwaitAnswer();
        Assert.False(Configuration.IsUserEligible);

        Quit();
        Serve(
            "ABTest",
            """{"IsUserEligible": true, "UserGroups": [{"Name": "A", "Variant": "B", "Configs": ["C"]}]}"""
        );
        StartServer();
        StartAndAwaitAnswer();
        Assert.False(Configuration.IsUserEligible);
        Assert.True(s_analytics.Events.ContainsKey("ABTest_JoinedWhileNotEligible"));
    }

    [Fact]
    public void AskingTwiceKeepsNobodyOut()
    {
        Start();
        Configuration.Load();
        Assert.True(Configuration.DidReceiveDataServerCallback);
        Assert.True(Configuration.IsUserEligible);
    }

    private sealed class Analytics : IEventHandler, IUserPropertyHandler, IUserProperties
    {
        public Dictionary<string, IDictionary<string, string>> Events { get; } = [];

        public Dictionary<string, string?> Properties { get; } = [];

        public string this[string key]
        {
            set => Properties[key] = value;
        }

        public void OnEventLogged(string eventName, IDictionary<string, string>? parameters, bool isWhitelisted) =>
            Events[eventName] = parameters ?? new Dictionary<string, string>();

        public void OnUserPropertyUpdated(string key, string? value) => Properties[key] = value;
    }
}
