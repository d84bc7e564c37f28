using Zipvale.Engine;
using Zipvale.Workshop.Server;

namespace Zipvale.Framework.Tests.Saving.Cloud;

public class CloudFaultTests : CloudTest
{
    private static readonly string[] s_keys = ["CogsA", "CogsB", "CogsC", "CogsD", "CogsE"];

    [Theory]
    [InlineData(0, "", 3)]
    [InlineData(200, "<html>Log in to this network</html>", 3)]
    [InlineData(200, "{}", 3)]
    [InlineData(302, "", 3)]
    [InlineData(404, "", 3)]
    [InlineData(413, "", 7)]
    [InlineData(503, "", 1)]
    [InlineData(600, "", 1)]
    public void AFailedUpdateWaitsForTheTimerOrTheNextRunAndIsNotLost(int status, string body, int attempts)
    {
        StartAndSettle();
        Sabotage = _ => status == 0 ? throw new HttpRequestException("No connection.") : Answer(status, body);
        SaveBatch(1);
        Wait(65);
        Assert.Equal(attempts, Count("update"));

        // Saving the same value again must not mark it as sent.
        Store.Save("CogsA", 1);
        Crash();
        Sabotage = null;
        StartAndSettle();
        Wait(31);
        Assert.All(s_keys, key => Assert.Equal("1", OnServer(key)));
    }

    [Theory]
    [InlineData(Fault.Cut)]
    [InlineData(Fault.Stall)]
    [InlineData(Fault.Lie)]
    public void AChangeDuringASpoiledUpdateIsTheOneThatStays(Fault fault)
    {
        StartAndSettle();
        Server!.Faults.Kind = fault;
        SaveBatch(1);
        SaveBatch(2);
        Assert.Equal(1, Count("update"));
        Await(() => OnServer("CogsA") == "1");
        Server.Faults.Kind = Fault.None;
        Frame(CloudRequest.Timeout + 1);

        Wait(31);
        Assert.All(s_keys, key => Assert.Equal("2", OnServer(key)));
        Assert.All(s_keys, static key => Assert.True(Store.Load(key + "IsSent", false)));
    }

    [Fact]
    public void AnUpdateThatIsUnderWayWhenTheGameEndsIsSentByTheNextRun()
    {
        StartAndSettle();
        HttpRequest.Exchange = static (_, _) => new TaskCompletionSource<HttpResponseMessage>().Task;
        SaveBatch(1);
        Store.Save("CogsA", 2);
        Store.Save("CogsA", 1);
        Quit();

        HttpRequest.Exchange = HttpRequest.AskServer;
        Start();
        Await(() =>
        {
            Wait(1);
            return OnServer("CogsE") is not null;
        });
        Assert.All(s_keys, key => Assert.Equal("1", OnServer(key)));
    }

    [Theory]
    [InlineData("validate", 200, "<html>Log in to this network</html>", 13)]
    [InlineData("validate", 404, "", 13)]
    [InlineData("validate", 503, "", 1)]
    [InlineData("read Progress", 200, "null", 13)]
    [InlineData("read Progress", 200, """{"TableName":"Progress","SaveKeys":[7]}""", 13)]
    [InlineData("read Progress", 200, """{"tablename":"Progress","savekeys":[{"Type":"STRING","Value":"%"}]}""", 13)]
    [InlineData("read Progress", 414, "", 1)]
    [InlineData("read Progress", 503, "", 1)]
    public void AFailingRestoreGivesUpAndSucceedsInTheNextRun(string operation, int status, string body, int attempts)
    {
        StartAndSettle();
        SaveBatch(7);
        Settle();
        MoveToAnotherComputer();

        var before = Count(operation);
        Sabotage = sent => sent == operation ? Answer(status, body) : null;
        StartAndSettle();
        Wait(500);
        Assert.Equal((attempts, false), (Count(operation) - before, CloudSaving.IsReadComplete));

        Store.Save("CogsB", 1);
        Quit();
        Sabotage = null;
        StartAndSettle();
        Wait(31);
        Assert.Equal((7, "7"), (Store.Load("CogsA", 0), OnServer("CogsA")));
        Assert.Equal((1, "1"), (Store.Load("CogsB", 0), OnServer("CogsB")));
    }

    [Theory]
    [InlineData("preferences*.json")]
    [InlineData("files/SaveManager/*")]
    public void DamagedFilesComeBackFromTheAccount(string files)
    {
        StartAndSettle();
        Store.Save("Name", "Zoë");
        Store.Save("Secret", "hush-hush");
        Wait(31);
        Quit();
        Overwrite(files, "{");

        Preferences.Open(DataFolder);
        Start();
        var seen = new List<(string, string)>();
        Cloud.ReadComplete += () => seen.Add((Store.Load("Name", ""), Store.Load("Secret", "")));
        Connect();
        Settle();
        Assert.Equal([("Zoë", "hush-hush")], seen);
        Quit();
        StartAndSettle();
        Assert.Equal(2, Count("read"));
    }

    [Theory]
    [InlineData("preferences*.json", "Zoë", "new", 3)]
    [InlineData("files/SaveManager/*", "new", "old", 5)]
    public void TheAccountReplacesOnlyWhatWasDamaged(string files, string name, string secret, int cogs)
    {
        StartAndSettle();
        Store.Save("Name", "Zoë");
        Store.Save("Secret", "old");
        Store.Save("CogsA", 5);
        Wait(31);
        SendFromAnotherComputer(new TableKey("Progress", [new("CogsA", KeyValueType.Int) { Value = 3 }]));
        Await(() => OnServer("CogsA") == "3");
        Quit();

        Start();
        Store.Save("Secret", "new");
        Quit();
        Overwrite(files, "{");

        Preferences.Open(DataFolder);
        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Secret");
        Store.Save("Secret", Store.Load("Secret", "default"));
        if (files != "preferences*.json")
        {
            Store.Save("Name", "new");
        }

        StartAndSettle();
        Wait(31);
        Assert.Equal((name, secret, cogs), (Store.Load("Name", ""), Store.Load("Secret", ""), Store.Load("CogsA", 0)));
        Assert.Equal(secret, CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DefaultsDoNotReplaceLostValuesInTheAccount(bool losesPreferencesLater)
    {
        CancelsRead = true;
        StartAndSettle();
        Store.Save("Secret", "old");
        Store.Save("CogsA", 5);
        Wait(31);
        Quit();

        StartWithout("files/SaveManager/*");
        Store.Save("CogsB", 1);
        Quit();
        StartWithout(losesPreferencesLater ? "preferences*.json" : "none");
        Connect();
        Settle();
        Wait(31);
        Assert.Equal(("old", 5), (Store.Load("Secret", ""), Store.Load("CogsA", 0)));
        Assert.Equal("old", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));

        void StartWithout(string files)
        {
            Overwrite(files, "{");

            Preferences.Open(DataFolder);
            DataAsset.Create<SavingInitializer>().Initialize();
            Store.AddEncryptedKey("Secret");
            Store.Save("Secret", Store.Load("Secret", "default"));
            Start();
        }
    }

    [Fact]
    public void AFileWithoutAValidSignatureDoesNotCostTheAccountItsValues()
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        Quit();
        Overwrite("files/SaveManager/*", "{}");

        foreach (var value in (string[])["old", "new", "newer"])
        {
            Preferences.Open(DataFolder);
            DataAsset.Create<SavingInitializer>().Initialize();
            Store.AddEncryptedKey("Secret");
            Store.Save("Secret", Store.Load("Secret", "default"));
            StartAndSettle();
            Wait(31);
            Assert.Equal(value, Store.Load("Secret", ""));
            Assert.Equal(value, CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
            Store.Save("Secret", value == "old" ? "new" : "newer");
            Quit();
        }
    }

    [Theory]
    [InlineData(false, false, "old")]
    [InlineData(false, true, "new")]
    [InlineData(true, false, "old")]
    [InlineData(true, true, "new")]
    public void SignedFilesThatCannotBeUsedInOneRunCostNothing(bool areLocked, bool isOnline, string expected)
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Store.AddEncryptedKey("NotInAccount");
        Store.Save("NotInAccount", 5);
        Wait(31);
        Quit();

        var files = Directory.GetFiles(DataFolder, "files/SaveManager/*");
        var intact = Array.ConvertAll(files, File.ReadAllBytes);
        Array.ForEach(files, file => File.WriteAllText(file, areLocked ? File.ReadAllText(file) : "{}"));
        var locks = Array.ConvertAll(
            areLocked ? files : [],
            static file => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None)
        );
        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Secret");
        Store.Save("Secret", Store.Load("Secret", "default"));
        Store.AddEncryptedKey("NotInAccount");
        Store.Save("NotInAccount", Store.Load("NotInAccount", 0));
        Start();
        if (isOnline)
        {
            Connect();
            Settle();
            Assert.Equal("old", Store.Load("Secret", ""));
            Store.Save("Secret", "new");
        }
        else
        {
            Store.Save("Secret", "after " + Store.Load("Secret", ""));
        }

        Quit();
        Array.ForEach(locks, static file => file.Dispose());
        for (var i = 0; i < files.Length; i++)
        {
            File.WriteAllBytes(files[i], intact[i]);
        }

        StartAndSettle();
        Wait(31);
        Store.AddEncryptedKey("NotInAccount");
        Assert.Equal((expected, 5), (Store.Load("Secret", ""), Store.Load("NotInAccount", 0)));
        Assert.Equal(expected, CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));

        // Earlier versions take any entry for a loss.
        Assert.False(Store.ContainsEncryptedKey(SaveManager.SecureValuesAreLostKey));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUnsentSecureChangeOutlivesARunWithoutItsFile(bool isInAccount)
    {
        StartAndSettle();
        if (isInAccount)
        {
            Store.Save("Secret", "old");
            Wait(31);
        }

        Store.Save("Secret", "new");
        Quit();
        var intact = Directory
            .GetFiles(DataFolder, "files/SaveManager/*")
            .ToDictionary(file => file, File.ReadAllBytes);
        Overwrite("files/SaveManager/*", "{}");

        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Secret");
        Store.Save("Secret", Store.Load("Secret", "default"));
        StartAndSettle();
        Wait(31);
        Quit();
        foreach (var (file, content) in intact)
        {
            File.WriteAllBytes(file, content);
        }

        StartAndSettle();
        Wait(31);
        Assert.Equal("new", Store.Load("Secret", ""));
        Assert.Equal("new", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
    }

    [Theory]
    [InlineData("{", 1)]
    [InlineData("{}", 1)]
    [InlineData("{", 2)]
    [InlineData("{}", 2)]
    public void AMarkOfAnEarlierVersionDoesNotSendADefaultForALostValue(string damage, int starts)
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        Store.Remove("SecretIsSent");
        Quit();
        Overwrite("files/SaveManager/*", damage);
        Preferences.SetInt("SecretIsSent", 0);
        Preferences.SetInt("ReportIsSent", 0);

        // Only the last of these runs lasts until cloud saving starts.
        for (var i = 0; i < starts; i++)
        {
            Quit();
            DataAsset.Create<SavingInitializer>().Initialize();
            Store.AddEncryptedKey("Secret");
            Store.Save("Secret", Store.Load("Secret", "default"));
            Store.AddEncryptedKey("Report");
        }

        StartAndSettle();
        Wait(31);
        Assert.Equal("old", Store.Load("Secret", ""));
        Assert.Equal("old", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));

        // This is a value of the app's own, because the account has no such key.
        Assert.True(Store.ContainsKey("ReportIsSent"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ALossThatAnEarlierVersionHasNotedIsMadeUpFor(int mark)
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        Store.SaveBeforeQueued("Secret", "default");
        Store.Save("SecretIsSent", true);
        Store.Save(SaveManager.SecureValuesAreLostKey, mark);
        Quit();
        StartAndSettle();
        Assert.Equal(("old", 2), (Store.Load("Secret", ""), Count("read")));
        Quit();
        StartAndSettle();
        Assert.Equal(2, Count("read"));

        // An earlier version would read the account again, over changes that were not sent.
        Assert.False(Store.ContainsEncryptedKey(SaveManager.SecureValuesAreLostKey));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASecureChangeThatAnEarlierVersionHasNotSentIsSent(bool areFilesRefused)
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        if (areFilesRefused)
        {
            Quit();
            Overwrite("files/SaveManager/*", "{}");
            StartAndSettle();
        }

        Store.Save("Secret", "new");

        // Earlier versions have kept the marks of all values in the preferences, and have noted no loss here.
        Store.Remove("SecretIsSent");
        Store.Remove(SaveManager.SecureValuesAreLostKey);
        Quit();
        Preferences.SetInt("SecretIsSent", 0);
        StartAndSettle();
        Wait(31);
        Assert.Equal("new", Store.Load("Secret", ""));
        Assert.Equal("new", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
    }

    [Fact]
    public void AChangeThatAnEarlierVersionHasNotSentOutlivesALateDeclaration()
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        MoveToAnotherComputer();
        Start();
        Store.Save("Secret", "new");
        Store.Remove("SecretIsSent");
        Quit();
        Preferences.SetInt("SecretIsSent", 0);

        // The account has not been read here, and only cloud saving declares the key.
        DataAsset.Create<SavingInitializer>().Initialize();
        Store.Save("Secret", "newer");
        StartAndSettle();
        Wait(31);
        Assert.Equal("newer", Store.Load("Secret", ""));
        Assert.Equal("newer", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
    }

    [Fact]
    public void DamagedPreferencesDoNotBringBackAnOlderSecureValue()
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        SendFromAnotherComputer(new TableKey("Settings", [new("Secret", KeyValueType.String) { Value = "new" }]));
        Await(() => CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!) == "new");
        Quit();
        Overwrite("preferences*.json", "{");

        Preferences.Open(DataFolder);
        StartAndSettle();
        Wait(31);
        Assert.Equal("new", Store.Load("Secret", ""));
        Assert.Equal("new", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
    }

    [Fact]
    public void LostValuesAreReadAlthoughTheRunThatFoundTheDamageEndedEarly()
    {
        StartAndSettle();
        Store.Save("Secret", "old");
        Wait(31);
        Quit();
        Overwrite("files/SaveManager/*", "{");

        Preferences.Open(DataFolder);
        DataAsset.Create<SavingInitializer>().Initialize();
        Application.Restart();

        Preferences.Open(DataFolder);
        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Secret");
        Store.Save("Secret", "default");
        StartAndSettle();
        Wait(31);
        Assert.Equal("old", Store.Load("Secret", ""));
        Assert.Equal("old", CloudRequest.DeserializeByteString(OnServer("Secret", "Settings")!));
    }

    [Fact]
    public void IntactSecureValuesDoNotKeepLostPreferencesFromComingBack()
    {
        (CancelsRead, MoreKeys) = (true, ["Coins"]);
        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Coins");
        StartAndSettle();
        Store.Save("Coins", 7);
        Store.Save("CogsA", 5);
        Wait(31);
        Quit();
        Overwrite("preferences*.json", "{");

        Preferences.Open(DataFolder);
        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Coins");
        Store.Save("CogsA", 1);
        StartAndSettle();
        Wait(31);
        Assert.Equal((7, 5), (Store.Load("Coins", 0), Store.Load("CogsA", 0)));
        Assert.Equal(("7", "5"), (OnServer("Coins"), OnServer("CogsA")));
    }

    [Fact]
    public void ValuesThatMoveIntoANewFileAreNotReadAgain()
    {
        StartAndSettle();
        Store.Save("Secret", "hush-hush");
        Wait(31);
        Quit();
        Directory.Delete(Path.Combine(DataFolder, "files"), recursive: true);
        EncryptedPreferences.SetValue("Secret", "hush-hush");

        StartAndSettle();
        Assert.Equal(("hush-hush", 0), (Store.Load("Secret", ""), Count("read")));
    }

    [Fact]
    public void ATableOfSeveralMegabytesIsRead()
    {
        StartAndSettle();
        var text = new string('a', 700_000);
        Store.Save("Name", text);
        Store.Save("Secret", text);
        // On a busy machine, so long a text may not be sent with the first batch.
        Await(() =>
        {
            Wait(1);
            return OnServer("Secret", "Settings") is not null;
        });
        MoveToAnotherComputer();
        StartAndSettle();
        Assert.Equal((text, text), (Store.Load("Name", ""), Store.Load("Secret", "")));
    }

    [Fact]
    public void ATableThatFailsWhileAnotherIsStillAwaitedIsReadAgain()
    {
        StartAndSettle();
        SaveBatch(7);
        Settle();
        MoveToAnotherComputer();

        var (usual, late) = (HttpRequest.Exchange, new TaskCompletionSource<HttpResponseMessage>());
        Sabotage = static sent => sent.StartsWith("read") ? Answer(404) : null;
        HttpRequest.Exchange = (request, cancellation) =>
            usual(request, cancellation) is var answer && Count("read") == 2 && request.Content is not null
                ? late.Task
                : answer;
        Start();
        Connect();
        Await(() => Count("read") == 2);
        Frames(100);
        (Sabotage, HttpRequest.Exchange) = (null, usual);
        late.SetResult(Answer(200, """{ "TableName": "Settings" }"""));

        Wait(6);
        Assert.Equal(7, Store.Load("CogsA", 0));
    }

    [Fact]
    public void ASaveFromAnotherThreadDuringTheReadIsNewerThanTheAccount()
    {
        StartAndSettle();
        Store.Save("CogsA", 7);
        Wait(31);
        MoveToAnotherComputer();
        Sabotage = operation =>
        {
            for (var i = 0; operation == "read Progress" && i < 100; i++)
            {
                Store.SaveThreadSafe(i < 99 ? $"Other{i}" : "CogsA", 9);
            }

            return null;
        };
        StartAndSettle();
        Wait(31);
        Assert.Equal((9, "9"), (Store.Load("CogsA", 0), OnServer("CogsA")));
    }

    [Fact]
    public void TheAccountIsNotReadWhileItMayStillHoldOlderValues()
    {
        StartAndSettle();
        Array.ForEach(s_keys, static key => Store.Save(key, 7));
        Wait(31);
        MoveToAnotherComputer();
        Sabotage = static operation => operation == "read Settings" ? Answer(404) : null;
        StartAndSettle();
        Assert.Equal(7, Store.Load("CogsA", 0));

        var exchange = HttpRequest.Exchange;
        var connection = new TaskCompletionSource();
        HttpRequest.Exchange = async (request, cancellation) =>
        {
            await connection.Task.WaitAsync(cancellation);
            return await exchange(request, cancellation);
        };
        Array.ForEach(s_keys, static key => Store.Save(key, 9));
        for (var i = 0; i < 60; i++)
        {
            Frame();
        }

        connection.SetResult();
        Settle();
        Assert.Equal(1, Count("read Progress"));
        Wait(31);
        Assert.Equal((9, true), (Store.Load("CogsA", 0), Count("read Progress") > 1));
    }

    [Fact]
    public void WhoWaitsForAValidationIsAnsweredAfterItsRetries()
    {
        Sabotage = _ => Count("validate") < 3 ? Answer(429) : null;
        StartAndSettle();
        var answers = new List<bool>();
        Cloud.ValidateUser(answers.Add);
        Wait(9);
        Assert.Empty(answers);
        Wait(2);
        Assert.Equal([true], answers);
    }

    [Fact]
    public void WhatWaitsIsSentWhenTheInternetReturns()
    {
        StartAndSettle();
        TavroInternetReachability.Instance.NetworkReachability = (int)NetworkKind.None;
        SaveBatch(1);
        Wait(31);
        Assert.Equal(0, Count("update"));

        TavroInternetReachability.Instance.NetworkReachability = (int)NetworkKind.LocalNetwork;
        Settle();
        Assert.Equal("1", OnServer("CogsA"));
    }

    [Fact]
    public void ThePrivateIdNeverTravelsWithoutHttps()
    {
        CloudRequestError? error = null;
        CloudRequest.Validate(
            "http://localhost/live/login",
            "",
            "private-id",
            "",
            true,
            null,
            failed => error = failed
        );
        Assert.Equal((HttpOutcome.ConnectionError, 0), (error!.Result, Count("")));
        Assert.DoesNotContain("private-id", string.Concat(Logged));
    }

    private static void SaveBatch(int value) => Array.ForEach(s_keys, key => Store.Save(key, value));

    private static void Overwrite(string files, string text) =>
        Array.ForEach(Directory.GetFiles(DataFolder, files), file => File.WriteAllText(file, text));

    private void SendFromAnotherComputer(TableKey table) =>
        CloudRequest.Update(
            Server!.Address + "live/login",
            CloudUserData.Instance.PublicId,
            TavroUserData.Instance.PrivateId,
            "TavroAccountIDs",
            table,
            null,
            null
        );
}
