using System.Net;
using System.Net.Sockets;
using System.Text;
using Zipvale.Engine;
using Zipvale.Workshop.Server;
using static Zipvale.Framework.DataServerRequestError;

namespace Zipvale.Framework.Tests.Configuration;

public class DataServerClientTests : ServerTest
{
    private readonly List<DataServerRequest> _completed = [];

    public DataServerClientTests()
    {
        BuildIn("Shop", """{"Price": 1}""");
        Serve("Shop", """{"Price": 2, "Name": "Grüße & 😀"}""");
    }

    private void Ask(params IEnumerable<string> keys)
    {
        foreach (var key in keys)
        {
            new DataServerRequest { Key = key, RequestCallback = _completed.Add }.Send();
        }
    }

    [Fact]
    public void ARunningGameFollowsTheServerAndStartsFromItsLastAnswer()
    {
        StartServer();
        var shop = Start();
        Assert.Equal(1, shop.Price);
        Frame(1.1f);
        Await(() => shop.Price == 2);
        Assert.Equal("Grüße & 😀", shop.Configuration!.GetStringValue("Name", null));

        // Without the server, the client uses the unchanged cache.
        Server!.Dispose();
        Quit();
        shop = Start();
        Assert.Equal(2, shop.Price);

        // Cache entries without a valid signature are ignored.
        Quit();
        var file = Directory.GetFiles(CacheFolder, "*.json", SearchOption.AllDirectories).Single();
        File.WriteAllText(file, File.ReadAllText(file).Replace("2", "3"));
        Assert.Equal(1, Start().Price);

        Shop Start()
        {
            var shop = DynamicConfiguration.Create<Shop>();
            shop.Load();
            StartClient();
            return shop;
        }
    }

    [Fact]
    public void ADestroyedConfigurationGetsNoAnswer()
    {
        StartServer();
        StartClient();
        var shop = DynamicConfiguration.Create<Shop>();
        shop.Load();
        EngineObject.DestroyNow(shop);
        Frame(1.1f);
        Await(() => Questions.Count > 0 && !HttpRequest.IsAnyRunning && !DataServerClient.IsReadingAnswer);
        Assert.Equal((1, false), (shop.Price, shop.DidReceiveDataServerCallback));
    }

    [Fact]
    public void AllWhoWaitForARequestGetItsAnswerAlthoughOneFails()
    {
        var request = new DataServerRequest { RequestCallback = static _ => throw new InvalidOperationException() };
        request.RequestCallback += _completed.Add;
        Assert.Throws<InvalidOperationException>(request.RequestComplete);
        Assert.Single(_completed);
    }

    [Fact]
    public void AnAnswerThatCannotBeReadDoesNotReachTheNextStart()
    {
        Serve("Shop", """{"Price": 1e999}""");
        StartServer();
        for (var run = 0; run < 2; run++)
        {
            var shop = DynamicConfiguration.Create<Shop>();
            shop.Load();
            StartClient();
            Frame(1.1f);
            Await(() => shop.DidReceiveDataServerCallback);
            Assert.Equal(1, shop.Price);
            Quit();
        }
    }

    [Theory]
    [InlineData("Localization", """{"SupportedLocales": ["en", "fr"]}""", """{"SupportedLocales": "en"}""")]
    [InlineData("LocalizationOverrides", """{"en": {"PLAY": "Go"}}""", """{"en": ["Play"]}""")]
    [InlineData("Credits", """{"Credits": [{"Name": "Tavro"}]}""", """{"Credits": {"Name": "Tavro"}}""")]
    public void ADocumentOfAnotherShapeLeavesTheNextStartTheLastGoodOne(string key, string good, string bad)
    {
        StartServer();
        foreach (var answer in new[] { bad, good, bad })
        {
            Serve(key, answer);
            StartClient();
            DynamicConfiguration configuration = key switch
            {
                "Localization" => DynamicConfiguration.Create<LocalizationConfiguration>(),
                "Credits" => DynamicConfiguration.Create<CreditsConfiguration>(),
                _ => DynamicConfiguration.Create<OverridesConfiguration>(),
            };
            configuration.Load();
            Frame(1.1f);
            Await(() => configuration.DidReceiveDataServerCallback);
            Assert.True(configuration.DidReceiveDataFromServer);
            Await(static () => !DataServerClient.IsReadingAnswer);
            DataServerClient.AskForChanges();
            Frame(1.1f);
            Await(static () => !HttpRequest.IsAnyRunning && !DataServerClient.IsReadingAnswer);
            SafeFile.FinishWrites();
            var cached = DataServerClient.Cache.GetFilePath(key);
            Assert.False(File.Exists(cached) && File.ReadAllText(cached).Contains(bad[1..^1]));
            Quit();
        }

        var file = Directory.GetFiles(CacheFolder, key + ".json", SearchOption.AllDirectories).Single();
        Assert.Contains(good[1..^1], File.ReadAllText(file));
    }

    [Fact]
    public void ARefusedDocumentThatIsReadAgainLeavesTheNextStartTheLastGoodOne()
    {
        StartServer();
        foreach (var answer in new[] { """{"Credits": [{"Name": "Tavro"}]}""", """{"Credits": "Tavro"}""" })
        {
            Serve("Credits", answer);
            StartClient();
            var credits = DynamicConfiguration.Create<CreditsConfiguration>();
            credits.Load();
            Frame(1.1f);
            Await(() => credits.DidReceiveDataServerCallback && !DataServerClient.IsReadingAnswer);
            FilterStatusHandler.UpdateFilterStatuses();
            Quit();
        }

        StartClient();
        Assert.Contains("[{", DataServerClient.Cache.Read("Credits"));
    }

    [Fact]
    public void ADocumentThatIsRefusedBeforeItIsWrittenStaysAway()
    {
        StartClient();
        var write = DataServerClient.Cache.Keep("Shop", "refused");
        DataServerClient.Cache.Refuse("Shop");
        write();
        Assert.False(File.Exists(DataServerClient.Cache.GetFilePath("Shop")));
    }

    [Fact]
    public void RefusingADocumentDoesNotRefuseTheNextOne()
    {
        StartClient();
        DataServerClient.Cache.Write("Credits", """{":hash": "new", "Credits": []}""");
        var credits = DynamicConfiguration.Create<CreditsConfiguration>();
        credits.LoadFromJsonString("""{":hash": "old", "Credits": "Tavro"}""");
        Assert.True(File.Exists(DataServerClient.Cache.GetFilePath("Credits")));
    }

    [Fact]
    public void ATravellerFindsTheLatestDocumentInEveryCountry()
    {
        StartServer();
        foreach (var (country, price) in new[] { ("CA", 2), ("FR", 3), ("CA", 3) })
        {
            Serve("Shop", $$"""{"Price": {{price}}}""");
            Server!.Configurations.Country = country;
            StartClient();
            var shop = DynamicConfiguration.Create<Shop>();
            shop.Load();
            Frame(1.1f);
            Await(() => shop.DidReceiveDataServerCallback && !DataServerClient.IsReadingAnswer);
            Quit();
        }

        StartClient();
        Assert.Equal(3, DataServerClient.CachedJsonFileForKey("Shop")!.GetIntValue("Price", 0));
    }

    [Fact]
    public void ACallerThatFailsAtAnErrorLeavesTheNextStartItsDocument()
    {
        AnswerRequests(static _ => new HttpResponseMessage(HttpStatusCode.InternalServerError));
        Settings._productionURL = "http://localhost/";
        StartClient();
        DataServerClient.Cache.Write("Shop", "good");
        DataServerClient.GetFilePathForKey("Shop", Fail);
        Frame(1.1f);
        Await(() => _completed.Count > 0);
        Assert.True(File.Exists(DataServerClient.Cache.GetFilePath("Shop")));

        void Fail(DataServerRequest request)
        {
            _completed.Add(request);
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void DocumentsFollowThePlayerToAnotherCountry()
    {
        StartServer();
        foreach (var country in new[] { "CA", "FR" })
        {
            Server!.Configurations.Country = country;
            StartClient();
            DataServerClient.GetJsonFileForKey("Shop", _completed.Add);
            Frame(1.1f);
            Await(() => _completed.Count > 0);
            _completed.Clear();
            Quit();
        }

        StartClient();
        Assert.Equal(2, DataServerClient.CachedJsonFileForKey("Shop")!.GetIntValue("Price", 0));
    }

    [Fact]
    public void AListenerThatThrowsCostsNeitherTheOthersNorTheNextStartTheirDocument()
    {
        StartServer();
        StartClient();
        var (shop, answers) = (DynamicConfiguration.Create<Shop>(), 0);
        shop.Updated += _ => throw new InvalidOperationException();
        shop.ServerResponseReceived += _ => throw new InvalidOperationException();
        shop.ServerResponseReceived += _ => answers++;
        shop.Load();
        Frame(1.1f);
        Await(() => answers == 1);
        SafeFile.FinishWrites();
        Assert.True(File.Exists(DataServerClient.Cache.GetFilePath("Shop")));
    }

    [Fact]
    public void AConfigurationThatThrowsDoesNotKeepTheOthersFromAsking()
    {
        BuildIn("Broken", "{\"A\": 1}");
        DynamicConfiguration.Create<Broken>();
        var shop = DynamicConfiguration.Create<Shop>();
        StartServer();
        StartClient();
        Frame(1.1f);
        Await(() => shop.Price == 2);
    }

    [Fact]
    public void AskingForChangesPassesOnChangedAnswersOnly()
    {
        StartServer();
        Server!.Configurations.Country = "CA";
        var (shop, heard) = (DynamicConfiguration.Create<Shop>(), new List<string>());
        shop.ServerResponseReceived += _ => heard.Add($"price {shop.Price}");
        StartClient();
        DataServerClient.Instance.Add(new NoisyProvider(heard));
        Frame(1.1f);
        Await(() => shop.Price == 2);

        DataServerClient.LocaleUpdated += HearLocale;
        try
        {
            AskAgain();
            Serve("Shop", """{"Price": 30}""");
            AskAgain();
            AskAgain();
        }
        finally
        {
            DataServerClient.LocaleUpdated -= HearLocale;
        }

        Assert.Equal(["provider read", "price 2", "price 30"], heard);

        void HearLocale(DataServerClientLocale locale) => heard.Add(locale.CountryCode);

        // Responses are delivered in the order of their requests, so after the last one all have arrived.
        void AskAgain()
        {
            Frames(5, 0);
            DataServerClient.AskForChanges();
            _completed.Clear();
            new DataServerRequest
            {
                Key = "Last",
                RequestCallback = _completed.Add,
                IsRepeated = true,
            }.Send();
            Frame(1.1f);
            Await(() => _completed.Count > 0);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AConfigurationThatLoadsIsAnsweredAlthoughChangesWereAskedForBefore(bool isSent)
    {
        StartServer();
        StartClient();
        var (shop, answers, errors) = (DynamicConfiguration.Create<Shop>(), 0, 0);
        shop.ServerResponseReceived += _ => answers++;
        shop.ErrorReceived += _ => errors++;
        shop.Load();
        Frame(1.1f);
        Await(() => answers == 1);

        DataServerClient.AskForChanges();
        Frame(isSent ? 1.1f : 0);
        shop.Load();
        Frame(1.1f);
        Await(() => answers + errors > 1);

        Assert.Equal((2, 0, 2), (answers, errors, shop.Price));
    }

    [Fact]
    public void AnswersWithAForeignSignatureAreRefused()
    {
        StartServer(SigningKey.Create());
        StartClient();
        var shop = DynamicConfiguration.Create<Shop>();
        shop.Load();
        var failures = 0;
        shop.ErrorReceived += _ => failures++;
        Frame(1.1f);
        Await(() => failures == 1);
        Assert.Equal(1, shop.Price);
        Assert.Empty(Directory.GetFiles(DataFolder, "Shop.json", SearchOption.AllDirectories));
        Assert.Contains(Logged, static line => line.EndsWith("DataServerClient: Could not verify data for Key: Shop"));
    }

    [Fact]
    public void ADocumentThatWasVerifiedBeforeTheKeyWasKnownDoesNotSpoilLaterOnes()
    {
        StartServer();
        (var key, Settings._publicKey) = (Settings._publicKey, "");
        Assert.False(DataServerClient.VerifyData("document\0signature"));
        Settings._publicKey = key;
        StartClient();
        Ask("Shop");
        Frame(1.1f);
        Await(() => _completed.Count == 1);
        Assert.Equal(Ok, _completed[0].ErrorType);
    }

    [Fact]
    public void QuestionsTravelTogetherAndOnlyOnceTheTestGroupIsKnown()
    {
        StartServer();
        StartClient();
        DataServerClient.ABTestingInitialized = false;
        Ask(Enumerable.Range(0, 250).Select(static number => $"Key{number}"));
        Ask("Key7");
        Assert.Equal(Duplicate, Assert.Single(_completed).ErrorType);
        Frames(30);
        DataServerClient.ABTestingInitialized = true;
        Frames(11);
        Await(() => _completed.Count == 200);
        Frames(11);
        Await(() => _completed.Count == 251);

        // The first of these keys is the client's own configuration.
        Assert.Equal([200, 51], Questions.Select(static keys => keys.Count));
        Assert.All(_completed.Skip(1), static request => Assert.Equal(Invalid, request.ErrorType));
        Assert.Equal("There is no configuration Key0.", _completed[1].ErrorMessage);
    }

    [Fact]
    public void WhatIsUnchangedIsNotSentAgain()
    {
        StartServer();
        for (var run = 1; run <= 2; run++)
        {
            StartClient();
            DataServerClient.GetJsonFileForKey("Shop", _completed.Add);
            Frame(1.1f);
            Await(() => _completed.Count == run);
            Assert.Equal((Ok, 2), (_completed[^1].ErrorType, _completed[^1].ProcessedJsonFile.GetIntValue("Price", 0)));
            Quit();
        }

        Assert.Equal("Shop", Questions[0][^1]);
        Assert.Matches("^Shop:[0-9a-f]+$", Questions[1][^1]);
    }

    [Fact]
    public void AnAnswerThatIsWrittenLateDoesNotReplaceANewerOne()
    {
        StartClient();
        var cache = DataServerClient.Cache;
        var (older, newer) = (cache.Keep("Shop", "older"), cache.Keep("Shop", "newer"));
        newer();
        older();
        Assert.Equal("newer", File.ReadAllText(cache.GetFilePath("Shop")!));
    }

    /// <summary>Each case is the raw text that the server sends. After "..." at its end, the server stalls.</summary>
    [Theory]
    [InlineData("HTTP/1.1 500 Sorry\r\nContent-Length: 2\r\n\r\n{}", ServerError)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 13\r\n\r\n<html></html>", ServerError)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n{\"query\": {\"s\"", ServerError)]
    [InlineData("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n{\"a\": -", ServerError)]
    [InlineData("nonsense", ServerError)]
    [InlineData(
        "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n{\"query\": {\"s\": [\"Shop\"]}, \"Shop\": \":hash:same\"}",
        VerificationError
    )]
    [InlineData("...", Unknown)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n{...", Unknown)]
    public void ABrokenServerIsAnErrorAndNothingElse(string answer, DataServerRequestError expected)
    {
        using var broken = new TcpListener(IPAddress.Loopback, 0);
        broken.Start();
        Settings._productionURL = $"http://127.0.0.1:{((IPEndPoint)broken.LocalEndpoint).Port}/";
        StartClient();
        DataServerClient.Cache.Write("Shop", "{\"Price\": 3}");
        Ask("Shop");
        Frame(1.1f);
        using var connection = broken.AcceptSocket();
        connection.Receive(new byte[4096]);
        connection.Send(Encoding.ASCII.GetBytes(answer.Replace("...", "")));
        if (answer.EndsWith("..."))
        {
            Frames(90);
            Assert.Empty(_completed);
            Frames(15);
        }
        else
        {
            connection.Shutdown(SocketShutdown.Both);
            Await(() => _completed.Count > 0);
        }

        Assert.Equal(expected, Assert.Single(_completed).ErrorType);
    }

    [Fact]
    public void ALateAnswerLeavesTheNextQuestionItsTimeOut()
    {
        var answers = new List<TaskCompletionSource<HttpResponseMessage>>();
        HttpRequest.Exchange = (_, _) =>
        {
            answers.Add(new TaskCompletionSource<HttpResponseMessage>());
            return answers[^1].Task;
        };
        Settings._productionURL = "http://localhost/";
        StartClient();
        Ask("Shop");
        Frames(115);
        Assert.Equal(Unknown, Assert.Single(_completed).ErrorType);

        Ask("Help");
        Frames(11);
        Assert.Equal(2, answers.Count);
        answers[0].SetResult(new HttpResponseMessage { Content = new StringContent("{}") });
        Frames(105);
        Assert.Equal([Unknown, Unknown, Unknown], _completed.Select(static request => request.ErrorType));
    }

    [Fact]
    public void WithoutInternetQuestionsWaitAndLeaveWhenItReturns()
    {
        StartServer();
        StartClient();
        Ask("Shop");
        TavroInternetReachability.Instance.InternetIsReachableCallback("false");
        Frames(35);
        Assert.Equal([NoInternet, NoInternet, NoInternet], _completed.Select(static request => request.ErrorType));

        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        Await(() => _completed.Count == 4);
        Assert.Equal(Ok, _completed[^1].ErrorType);
        Assert.Single(Questions);
    }

    [Fact]
    public void WhatIsAnsweredDoesNotFailWhileItWaitsToBeDelivered()
    {
        StartServer();
        StartClient();
        Ask(Enumerable.Range(0, 30).Select(static number => $"Key{number}"));
        Frame(1.1f);
        Await(() => _completed.Count > 0);
        TavroInternetReachability.Instance.InternetIsReachableCallback("false");
        Ask("Shop");
        Frame(1.1f);
        Frames(30, 0);
        Assert.Equal("Shop", Assert.Single(_completed, static request => request.ErrorType == NoInternet).Key);
        Assert.Equal(31, _completed.Count);
    }

    [Fact]
    public void WhereThePlayerIsCannotLeadOutOfTheCache()
    {
        const string Region = "../../../../../Île-de-France";
        StartServer();
        (Server!.Configurations.Country, Server.Configurations.Region) = ("..", Region);
        StartClient();
        DataServerClient.GetJsonFileForKey("Shop", _completed.Add);
        Frame(1.1f);
        Await(() => _completed.Count == 1);
        Assert.Equal(("..", Region), (DataServerClient.ClientCountryCode, DataServerClient.ClientRegionCode));
        SafeFile.FinishWrites();
        var file = Directory.GetFiles(DataFolder, "Shop.json", SearchOption.AllDirectories).Single();
        Assert.StartsWith(Path.Combine(CacheFolder, Application.Version, "Shop"), file);
        Assert.Null(DataServerClient.Cache.GetFilePath("../../../../Shop"));
    }

    [Fact]
    public void TheCacheBelongsToOneVersionAndNeedsRoom()
    {
        var version = Application.Version;
        StartClient();
        var cache = DataServerClient.Cache;
        cache.Write("Shop", "a");
        Assert.True(File.Exists(cache.GetFilePath("Shop")));
        CoreServices.Set<IHardwareService>(null);
        cache.Write("Help", "b");
        Assert.Equal((false, "b"), (File.Exists(cache.GetFilePath("Help")), cache.Read("Help")));

        Quit();
        StartClient();
        Assert.Equal("a", DataServerClient.Cache.Read("Shop"));
        Quit();
        try
        {
            Application.Version = "9.9.9";
            StartClient();
            Assert.Empty(Directory.GetFiles(DataFolder, "Shop.json", SearchOption.AllDirectories));
        }
        finally
        {
            Application.Version = version;
        }
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("CA", false)]
    [InlineData("FR", true)]
    public void TheCountryDecidesAboutPersonalData(string country, bool isProtected)
    {
        StartServer();
        Server!.Configurations.Country = country;
        StartClient();
        Ask("Shop");
        Frame(1.1f);
        Await(() => _completed.Count == 1);
        Assert.Equal(isProtected, _completed[0].IsGdprComplianceRequired);
    }

    [Fact]
    public void NeitherAFailingListenerNorALogGivesAnythingAway()
    {
        StartServer();
        StartClient();
        DataServerClient.Instance.Add(new Secret());
        new DataServerRequest
        {
            Key = "Other",
            RequestCallback = static _ => throw new InvalidOperationException(),
        }.Send();
        Ask("Shop");
        Frame(1.1f);
        Await(() => _completed.Count == 1);
        Assert.Equal(Ok, _completed[0].ErrorType);
        Assert.Contains(
            Logged,
            static line =>
                line.Contains(
                    "query?v=1.0.0&b=Tavro%20%26%20Co&a=Zipvale&p=GooglePlay&s=%5B%22DataServerClient%22%2C%22Other%22%2C%22Shop%22%5D&uuid=..."
                )
        );
        Assert.DoesNotContain(Logged, static line => line.Contains("1234"));
    }

    [Fact]
    public void OfflineTheBuiltInDocumentsAreTheAnswer()
    {
        Settings._isOffline = true;
        StartClient();
        var shop = DynamicConfiguration.Create<Shop>();
        var answers = 0;
        shop.ServerResponseReceived += _ => answers++;
        shop.Load();
        Assert.Equal((1, 1, true), (shop.Price, answers, shop.DidReceiveDataFromServer));
        Frames(30);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void OfflineNothingIsSentNotEvenWhatWasRequestedBeforeTheClientStarted()
    {
        Settings._isOffline = true;
        Settings._productionURL = "http://localhost/";
        var sent = 0;
        HttpRequest.Exchange = (_, _) =>
        {
            sent++;
            return Task.FromResult(new HttpResponseMessage());
        };
        Ask("WithoutBuiltInDocument");
        StartClient();
        Frames(30);
        Assert.Equal(0, sent);
    }

    private sealed class Secret : IParameterProvider
    {
        public string Key => "uuid";

        public string Value => "1234";
    }

    private sealed class NoisyProvider(List<string> heard) : IParameterProvider
    {
        public string Key => "noise";

        public string Value
        {
            get
            {
                heard.Add("provider read");
                return "1";
            }
        }
    }

    private sealed class Broken : FilterableConfiguration
    {
        public override string Key => "Broken";

        public override void LoadFromJsonFile(JsonFile file) => throw new InvalidOperationException();
    }
}
