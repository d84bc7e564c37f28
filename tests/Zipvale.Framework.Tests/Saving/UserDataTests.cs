using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving;

public class UserDataTests : SaveTest
{
    private const string IdKey = "TAVRO_UNIQUE_USER_ID";
    private const string BackupKeys = "PersistentDataAndroidBackupKeys";
    private const string LastEdit = "PersistentDataAndroidBackupLastEditTime";

    [Fact]
    public void ThePrivateIdIsMadeOnceAndListedForTheBackup()
    {
        SetClock(DateTime.UnixEpoch.AddSeconds(100));
        var first = Load();
        Assert.True(first.NewPrivateId);
        Assert.Equal(36, first.PrivateId.Length);
        Assert.Equal(IdKey, Store.Load(BackupKeys, ""));
        Assert.DoesNotContain(Logged, line => line.Contains(first.PrivateId));

        SetClock(DateTime.UnixEpoch.AddSeconds(200));
        var second = Load();
        Assert.Equal(first.PrivateId, second.PrivateId);
        Assert.False(second.NewPrivateId);
        Assert.Equal("100", Store.Load(LastEdit, ""));

        TavroUserData.RemovePrivateId();
        Assert.NotEqual(first.PrivateId, Load().PrivateId);
    }

    [Fact]
    public void TheBackupListsFollowWhatIsSavedAndRemoved()
    {
        UserDataManager.SaveString("keys", "1");
        UserDataManager.SaveString("key", "2");
        UserDataManager.Remove("keys");
        Assert.Equal("key", Store.Load(BackupKeys, ""));
        Assert.Equal("keys", Store.Load("PersistentDataAndroidBackupRemovedKeys", ""));
        Assert.Equal("", UserDataManager.LoadString("keys"));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("lock", true)]
    [InlineData("device", false)]
    public void TheBackupIsRestoredOnlyIntoAFolderThatHoldsNothingElse(string otherFile, bool isRestored)
    {
        var id = Load().PrivateId;
        Store.Save("Cogs", 1);
        Application.End();
        KeepOnly(DeviceBackup.FileName);
        if (otherFile.Length > 0)
        {
            File.WriteAllText(Path.Combine(DataFolder, otherFile), "");
        }

        Preferences.Open(DataFolder);
        CrashAndStart();
        Assert.Equal(isRestored, Load().PrivateId == id);
        Assert.Equal((IdKey, false), (Store.Load(BackupKeys, ""), Store.ContainsKey("Cogs")));
    }

    [Theory]
    [InlineData("{ \"TAVRO_UNI")]
    [InlineData("[]")]
    [InlineData("{ \"TAVRO_UNIQUE_USER_ID\": 7 }")]
    public void ADamagedBackupIsSetAside(string text)
    {
        File.WriteAllText(Path.Combine(DataFolder, DeviceBackup.FileName), text);
        Preferences.Open(DataFolder);
        Assert.True(Load().NewPrivateId);
        Assert.Equal(text, File.ReadAllText(Path.Combine(DataFolder, "backup.damaged.json")));
    }

    [Fact]
    public void ANewIdDoesNotOverwriteTheBackupOfTheOldOne()
    {
        var id = Load().PrivateId;
        Application.End();
        File.Delete(Path.Combine(DataFolder, "preferences.json"));
        File.Delete(Path.Combine(DataFolder, "preferences.backup.json"));

        for (var run = 0; run < 2; run++)
        {
            Preferences.Open(DataFolder);
            Assert.NotEqual(id, Load().PrivateId);
            Application.End();
        }

        Assert.Contains(id, File.ReadAllText(Assert.Single(Directory.GetFiles(DataFolder, "backup.damaged*"))));
        Assert.DoesNotContain(id, File.ReadAllText(Path.Combine(DataFolder, DeviceBackup.FileName)));
    }

    [Fact]
    public void AnIdFromEarlierVersionsIsTakenOver()
    {
        Store.Save("TavroNetwork", "{\"TavroID\":\"from-network\",\"other\":1}");
        Assert.Equal("from-network", Load().PrivateId);
        Assert.Equal("{\"other\":1}", Store.Load("TavroNetwork", ""));

        // Neither an id that is not a string nor a damaged record may replace a valid id.
        foreach (var record in (string[])["{\"TavroID\":[]}", "{\"TavroID\":-}"])
        {
            Store.Save("TavroNetwork", record);
            Assert.Equal("from-network", Load().PrivateId);
        }

        Store.AddEncryptedKey("TAVRO_UNIQUE_USER_ID");
        Store.Save(IdKey, "from-file");
        Assert.Equal("from-file", Load().PrivateId);
        Assert.False(Store.ContainsEncryptedKey(IdKey));

        AnswerFor(GoogleBackupInterop.JavaClassName, typeof(OlderStore));
        Assert.Equal("from-preferences", Load().PrivateId);
        Assert.Null(OlderStore.Value);
    }

    /// <summary>Loads the user data as a new run of the game does.</summary>
    private static TavroUserData Load()
    {
        var data = new TavroUserData();
        data.Load();
        return data;
    }

    private static class OlderStore
    {
        public static string? Value { get; private set; } = "from-preferences";

        public static void backupDataChanged() { }

        public static string? loadTavroTelemetrySharedPreferencesValue(string key) => key == IdKey ? Value : "{}";

        public static void removeTavroTelemetrySharedPreferencesKey(string key) => Value = null;
    }
}
