/*
 * Runs the save store and cloud saving against a development server and checks which values reach
 * an account and which come back from it. Start initialises the modules, Connect runs frames until
 * the first account request, and StartAndSettle does both and then waits for the read. Wait
 * advances game time so that timed batches go out. Quit, Crash and MoveToAnotherComputer end a
 * run, so Start must follow before Cloud is used again. Results come from Store for the device,
 * OnServer for the account and Count for the requests of the whole test, across restarts.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving.Cloud;

public class CloudSavingTests : CloudTest
{
    [Fact]
    public void ValuesOfEveryKindComeBackOnAnotherComputerAndNoSecretIsLogged()
    {
        Start();
        Store.Save("CogsA", 7);
        Store.Save("Skill", 0.1f);
        Store.Save("Level_3", 2);
        Store.Save("Name", "Zoë");
        Store.Save("Secret", "hush-hush");
        // No table declares BirthYear, so it stays on this device and must be missing after the
        // move.
        Store.Save("BirthYear", 2019);
        Connect();
        Wait(31);
        Assert.Equal(0, Count("read"));
        Assert.Null(OnServer("CogsB"));

        MoveToAnotherComputer();
        Start();
        var seen = new List<(int, string)>();
        // Added before Connect so that the event cannot be missed. It loads the values inside the
        // handler, which proves that they are stored before the event is raised.
        Cloud.ReadComplete += () => seen.Add((Store.Load("CogsA", 0), Store.Load("Name", "")));
        Connect();
        Wait(31);

        Assert.Equal([(7, "Zoë")], seen);
        Assert.Equal((0.1f, 2), (Store.Load("Skill", 0f), Store.Load("Level_3", 0)));
        Assert.Equal(("hush-hush", false), (Store.Load("Secret", ""), Preferences.Has("Secret")));
        Assert.False(Store.ContainsKey("BirthYear"));
        var logs = string.Concat([.. Logged, .. Printed]);
        Assert.DoesNotContain("hush-hush", logs);
        Assert.DoesNotContain(Convert.ToBase64String("hush-hush"u8), logs);
        Assert.DoesNotContain(TavroUserData.Instance.PrivateId, logs);

        Quit();
        StartAndSettle();
        // The second computer read each of the two tables once. The total is still 2 after a
        // restart, so a device that has read its account does not read again.
        Assert.Equal(2, Count("read"));
    }

    [Fact]
    public void TheFifthChangedKeyIsSentAtOnceAndFewerWithTheTimer()
    {
        StartAndSettle();
        // Six saves make a batch of four: CogsA counts once although it changes twice, and Other
        // is not declared. CogsE is then the fifth key and triggers the update without the timer.
        foreach (var key in (string[])["CogsA", "CogsB", "CogsC", "CogsD", "CogsA", "Other"])
        {
            Store.Save(key, Store.Load(key, 0) + 1);
        }

        Assert.Equal((4, 0), (Cloud.CurrentBatchCount, Count("update")));
        Store.Save("CogsE", 1);
        Settle();
        Assert.Equal(("2", 0), (OnServer("CogsA"), Cloud.CurrentBatchCount));

        Store.Save("CogsA", 3);
        Store.Save("CogsB", 9);
        Store.Save("CogsB", 1);
        // The server already holds 1 for CogsB, so going from 9 back to 1 takes it out of the
        // batch, and only CogsA remains.
        Assert.Equal((1, true), (Cloud.CurrentBatchCount, Store.Load("CogsBIsSent", false)));
        Wait(31);
        Assert.Equal(("3", 2), (OnServer("CogsA"), Count("update")));

        Store.Save("CogsA", 4);
        // Setting the count to the limit by hand sends the pending value; no Wait follows that
        // could let the timer do it.
        Cloud.CurrentBatchCount = 5;
        Settle();
        Assert.Equal("4", OnServer("CogsA"));
    }

    [Fact]
    public void AFirstValueIsSentEvenIfItEndsUpAsTheDefault()
    {
        StartAndSettle();
        Store.Save("CogsA", 1);
        // Unlike a return to a value already sent, 0 must go out here, because the server has no
        // value for CogsA yet.
        Store.Save("CogsA", 0);
        Wait(31);
        Assert.Equal("0", OnServer("CogsA"));
    }

    [Theory]
    [InlineData(false, 9)]
    [InlineData(true, 5)]
    public void AChangeBeforeTheReadWinsAndTheRestOfTheAccountArrives(bool cancelsRead, int olderValue)
    {
        StartAndSettle();
        Store.Save("CogsA", 7);
        Store.Save("CogsB", 8);
        Store.Save("CogsC", 9);
        Store.Save("Level_3", 2);
        Wait(31);
        MoveToAnotherComputer();

        CancelsRead = cancelsRead;
        // Declare reads CancelsRead when it builds the asset, so the loaded one has to go before
        // the new setting can apply.
        Resources.Unload(Resources.Require<CloudKeys>(CloudSaving.SaveKeysPath));
        // Saved before cloud saving runs, so CancelRead decides: with it the local 5 stays,
        // without it the account's 9 replaces it. CogsA changes while cloud saving runs and wins
        // in both cases.
        Store.Save("CogsC", 5);
        Start();
        var seen = new List<int>();
        Cloud.ReadComplete += () => seen.Add(Store.Load("CogsB", 0));
        Store.Save("CogsA", 1);
        // Ends the run before it connects, so the change to CogsA must survive until a later run
        // does the read.
        Quit();
        Start();
        Cloud.ReadComplete += () => seen.Add(Store.Load("CogsB", 0));
        Connect();
        Settle();
        Crash();
        StartAndSettle();
        Wait(31);

        // A single entry shows that the run without a connection never completed a read, and that
        // CogsB had arrived when the next run did.
        Assert.Equal([8], seen);
        Assert.Equal((1, "1"), (Store.Load("CogsA", 0), OnServer("CogsA")));
        Assert.Equal((8, "8"), (Store.Load("CogsB", 0), OnServer("CogsB")));
        Assert.Equal((olderValue, $"{olderValue}"), (Store.Load("CogsC", 0), OnServer("CogsC")));
        Assert.Equal((2, "2"), (Store.Load("Level_3", 0), OnServer("Level_3")));
    }

    [Fact]
    public void WhatIsSavedBeforeCloudSavingStartsIsSentToo()
    {
        StartAndSettle();
        Store.Save("CogsA", 1);
        Wait(31);
        Quit();
        // Nothing observes these saves, so the next start must notice that CogsA differs from the
        // 1 sent earlier and that Level_1 is new.
        Store.Save("CogsA", 2);
        Store.Save("Level_1", 3);
        StartAndSettle();
        Wait(31);
        Assert.Equal(("2", "3"), (OnServer("CogsA"), OnServer("Level_1")));
    }

    [Fact]
    public void ANewPlayerHasNothingToWaitFor()
    {
        Start();
        var calls = 0;
        Cloud.ReadComplete += () => calls++;
        Connect();
        Wait(1);
        Assert.Equal((1, 0), (calls, Count("read")));
        Quit();
        Start();
        Cloud.ReadComplete += () => calls++;
        // The handler is added after Start and no frame follows, so the second call comes from
        // subscribing to a read that is already complete.
        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData("CogsA")]
    [InlineData("Level_1")]
    public void AValueOfAnotherTypeThanDeclaredIsReported(string key)
    {
        Start();
        Store.Save(key, 1);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Error"));
        Store.Save(key, "one");
        Assert.Contains(Logged, line => line.StartsWith("Error") && line.Contains(key));
    }

    [Fact]
    public void ALearntKeyIsRememberedAndSentByTheNextRun()
    {
        Start();
        Store.Save("Level_1", 4);
        Store.Save("Level_2", 5);
        Store.Save("Level_a|b", 6);
        // Level_a|b also matches Level_*, yet it is left out of the remembered list.
        Assert.Equal("Progress*Level_1~Level_2", Store.Load(LearntKeys.SaveKey, ""));
        Quit();

        StartAndSettle();
        Wait(31);
        Assert.Equal(("4", "5"), (OnServer("Level_1"), OnServer("Level_2")));
    }

    [Fact]
    public void ADeviceThatGetsNoAccountDoesNotAskAgain()
    {
        ServeCloud(distributesIds: false);
        Start();
        // Gives the device a public ID that the server does not know, while the server hands out
        // no new ones.
        UserDataManager.SaveString(CloudUserData.PublicSaveKey, "gone");
        CloudUserData.Instance.Load();
        Store.Save("CogsA", 1);
        Connect();
        Wait(100);

        bool? isValid = null;
        Cloud.ValidateUser(answer => isValid = answer);
        // The answer is there without another frame or request, so the refusal from the first
        // validation is reused.
        Assert.Equal((false, 1, 0), (isValid, Count("validate"), Count("update")));
    }

    [Fact]
    public void WithoutTheActivationNobodyIsAsked()
    {
        Serve("SaveManager", """{ "SaveManagerOverrides": {} }""");
        Start();
        Store.Save("CogsA", 1);
        // Waits for the logged decision; otherwise a count of zero could just mean that the
        // configuration had not arrived.
        Await(() =>
        {
            Wait(1);
            return Logged.Exists(static line => line.Contains("(if cloud saving is active) is: False"));
        });
        Wait(31);
        Assert.Equal(0, Count(""));
    }

    [Fact]
    public void WithoutDeclarationsTheStoreWorksAlone()
    {
        Resources.Withdraw(CloudSaving.SaveKeysPath);
        Start();
        Store.Save("CogsA", 1);
        Assert.Null(CoreServices.Get<ICloudSaving>());
        Assert.Contains(Logged, static line => line.Contains("Unable to locate the CloudKeys"));
    }

    /// <summary>
    /// The star stands for any rest at one end, and case matters. Even an identical name without a
    /// star is no match here.
    /// </summary>
    [Theory]
    [InlineData("abc*", true)]
    [InlineData("*cd", true)]
    [InlineData("*", true)]
    [InlineData("a*d", false)]
    [InlineData("abcd", false)]
    [InlineData("ABC*", false)]
    public void OnlyAStarAtAnEndMatches(string pattern, bool matches) =>
        Assert.Equal(matches, TableKey.IsKeyWildcardValid(pattern, "abcd"));
}
