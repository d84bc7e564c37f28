namespace Zipvale.Engine.Tests;

public class PreferencesTests : WorldTest
{
    private static string File => Path.Combine(DataFolder, "preferences.json");

    private static void Reopen() => Preferences.Open(DataFolder);

    [Fact]
    public void ValuesKeepTheirTypeFromRunToRun()
    {
        Preferences.SetInt("int", -7);
        Preferences.SetFloat("whole", 2);
        Preferences.SetFloat("endless", float.PositiveInfinity);
        Preferences.SetText("text", "\"Grüße\" 猫 \n");
        Preferences.SetInt("gone", 1);
        Preferences.Delete("gone");
        Preferences.Flush();
        Reopen();

        Assert.Equal(-7, Preferences.GetInt("int"));
        Assert.Equal(2, Preferences.GetFloat("whole"));
        Assert.Equal(float.PositiveInfinity, Preferences.GetFloat("endless"));
        Assert.Equal("\"Grüße\" 猫 \n", Preferences.GetText("text"));
        Assert.Equal(2f, Preferences.Find("whole"));
        Assert.False(Preferences.Has("gone"));
        Assert.Equal(5, Preferences.GetInt("whole", 5));
        Assert.Equal("none", Preferences.GetText("int", "none"));
        Assert.Throws<ArgumentException>(static () => Preferences.Set("flag", true));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"int\":{\"a\":1},\"flo")]
    [InlineData("[]")]
    [InlineData("{}")]
    [InlineData("{\"int\":{\"a\":1.5},\"float\":{},\"text\":{}}")]
    public void DamagedPreferencesAreSetAsideAndNeverOverwritten(string damaged)
    {
        for (var time = 1; time <= 2; time++)
        {
            System.IO.File.WriteAllText(File, damaged);
            Reopen();
            Assert.Equal(time, Logged.Count);
            Preferences.SetInt("a", 2);
            Preferences.Flush();
        }

        Assert.Equal(damaged, System.IO.File.ReadAllText(Path.Combine(DataFolder, "preferences.damaged.json")));
        Assert.Equal(damaged, System.IO.File.ReadAllText(Path.Combine(DataFolder, "preferences.damaged-2.json")));
        Reopen();
        Assert.Equal(2, Preferences.GetInt("a"));
    }

    [Fact]
    public void PreferencesThatCannotBeOpenedStayWhereTheyAre()
    {
        Preferences.SetInt("cogs", 7);
        Preferences.Flush();
        using (new FileStream(File, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Assert.Contains(File, Assert.Throws<StartFailure>(Reopen).Message);
        }

        Reopen();
        Assert.Equal(7, Preferences.GetInt("cogs"));
        Assert.Empty(Logged);
    }

    [Fact]
    public void AFailedWriteKeepsTheOldFileAndIsMadeUpForLater()
    {
        Preferences.SetInt("a", 1);
        Preferences.Flush();

        // A folder in place of the temporary file makes writing fail, as on a full disk.
        var obstacle = File + ".new";
        Directory.CreateDirectory(obstacle);
        Preferences.SetInt("a", 2);
        Preferences.Flush();
        Assert.Single(Logged);
        Assert.Contains("\"a\": 1", System.IO.File.ReadAllText(File));

        Directory.Delete(obstacle);
        Preferences.Flush();
        Reopen();
        Assert.Equal(2, Preferences.GetInt("a"));
    }

    [Fact]
    public void TheDevicesIdentifierOutlivesThePreferences()
    {
        var identifier = Device.UniqueIdentifier;
        Preferences.DeleteAll();
        Preferences.Flush();
        Device.ForgetIdentifier();
        Assert.Equal(identifier, Device.UniqueIdentifier);
        Assert.True(identifier.Length >= 10);
    }

    [Fact]
    public void AChangeReachesTheDiskWithinASecondAndOutlivesAMissingByte()
    {
        Preferences.SetInt("cogs", 7);
        Frames(10);
        SafeFile.FinishWrites();
        System.IO.File.WriteAllText(File, System.IO.File.ReadAllText(File)[..^1]);
        Reopen();
        Assert.Equal(7, Preferences.GetInt("cogs"));
        Assert.Contains("come from their backup", Assert.Single(Logged));
    }

    [Fact]
    public void AnUnaskedWriteThatFailsIsLoggedOnceAndTriedAgain()
    {
        Directory.CreateDirectory(File + ".new");
        Preferences.SetInt("a", 2);
        PassSeconds();
        Directory.Delete(File + ".new");
        PassSeconds();
        Reopen();
        Assert.Equal((2, 1), (Preferences.GetInt("a"), Logged.Count));

        static void PassSeconds()
        {
            for (var i = 0; i < 4; i++)
            {
                Frame(1);
                SafeFile.FinishWrites();
            }
        }
    }

    [Theory]
    [InlineData("device", "")]
    [InlineData("device", "0123456789abcdef")]
    [InlineData("device.backup", "\0\0\0\0")]
    public void ADamagedCopyOfTheIdentifierIsMendedFromTheOther(string name, string damaged)
    {
        var identifier = Device.UniqueIdentifier;
        System.IO.File.WriteAllText(Path.Combine(DataFolder, name), damaged);
        Device.ForgetIdentifier();
        Assert.Equal(identifier, Device.UniqueIdentifier);
        Assert.Equal(identifier, System.IO.File.ReadAllText(Path.Combine(DataFolder, name)));
        Assert.Single(Logged);
    }

    [Fact]
    public void OnlyOneProgramAtATimeHasTheFolder()
    {
        var path = Path.Combine(DataFolder, Engine.DataFolder.LockName);
        using (Engine.DataFolder.Lock(DataFolder))
        {
            Assert.Contains("already running", ReasonNotToStart().Message);
            Assert.True(ReasonNotToStart().IsSecondClick);
            System.IO.File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddSeconds(-11));
            Assert.False(ReasonNotToStart().IsSecondClick);
        }

        Engine.DataFolder.Lock(DataFolder).Dispose();

        // A folder cannot be opened as a file, not even by the administrator.
        System.IO.File.Delete(path);
        Directory.CreateDirectory(path);
        Assert.Contains($"'{path}' is denied", ReasonNotToStart().Message);

        static StartFailure ReasonNotToStart() =>
            Assert.Throws<StartFailure>(static () => Engine.DataFolder.Lock(DataFolder));
    }
}
