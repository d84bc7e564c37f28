using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving;

public class SaveManagerTests : SaveTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ValuesSurviveARestart(bool isSecure)
    {
        DeclareKeys();
        Store.Save("int", int.MaxValue);
        Store.Save("float", 0.1f);
        Store.Save("text", "Grüße, 猫! \"\n");
        Store.Save("flag", true);
        Store.Save("odd", float.NaN);
        QuitAndStart();
        DeclareKeys();

        Assert.Equal(int.MaxValue, Store.Load("int", 0));
        Assert.Equal(0.1f, Store.Load("float", 0f));
        Assert.Equal("Grüße, 猫! \"\n", Store.Load("text", ""));
        Assert.Equal(1, Store.Load("flag", 0));
        Assert.True(Store.Load("flag", false));
        Assert.Equal(float.NaN, Store.Load("odd", 0f));
        Assert.Equal(isSecure, Store.ContainsEncryptedKey("int"));
        Assert.Empty(Reported);

        void DeclareKeys()
        {
            if (isSecure)
            {
                Array.ForEach(["int", "float", "text", "flag", "odd"], Store.AddEncryptedKey);
            }
        }
    }

    [Fact]
    public void AKeyNeverSavedReadsAsTheDefault()
    {
        Store.AddEncryptedKey("secure");
        foreach (var key in (string[])["plain", "secure"])
        {
            Assert.Equal(7, Store.Load(key, 7));
            Assert.Equal("seven", Store.Load(key, "seven"));
            Assert.True(Store.Load(key, true));
        }

        Assert.False(Store.ContainsKey("plain"));
        Assert.True(Store.ContainsKey("secure"));
        Assert.False(Store.ContainsEncryptedKey("secure"));
        Assert.True(Store.IsFirstLaunch);
    }

    [Theory]
    [InlineData(42)]
    [InlineData(int.MaxValue)]
    [InlineData(float.MaxValue)]
    [InlineData("text")]
    public void APlainValueMovesIntoTheFileWhenItsKeyIsDeclaredSecure(object value)
    {
        Store.SaveThreadSafe("key", value);
        Frame();
        Store.AddEncryptedKey("key");
        Assert.Equal(Text(value), Store.Load("key", ""));

        // The preferences keep the value until it is in the file, so that a crash now does not lose it.
        Preferences.Flush();
        CrashAndStart();
        Assert.True(Preferences.Has("key"));
        Store.AddEncryptedKey("key");
        Store.Save();
        Assert.False(Preferences.Has("key"));

        CrashAndStart();
        Store.AddEncryptedKey("key");
        Assert.Equal(Text(value), Store.Load("key", ""));

        Store.Remove("key");
        Assert.False(Store.ContainsKey("key"));
        Store.Save("key", 1);
        Assert.Equal(1, Preferences.GetInt("key"));

        static string Text(object value) =>
            value is float number
                ? ((double)number).ToString(CultureInfo.InvariantCulture)
                : Convert.ToString(value, CultureInfo.InvariantCulture)!;
    }

    [Fact]
    public void AFailureWithoutAnExceptionIsReportedToo()
    {
        SaveManagerTelemetry.LogException("File", SavingTelemetryEventType.SaveFileReadException, null);
        SaveManagerTelemetry.LogException("File", null);
        Assert.Equal(["SaveFileReadException", "MismatchedHash"], Reported);
        Assert.All(
            SaveManagerTelemetry.QueuedEvents,
            static queued => Assert.Equal(["eventType", "TYPE"], queued.Parameters.Keys)
        );
    }

    [Fact]
    public void AnEditedFileIsRefusedAndItsBackupReturns()
    {
        SaveCogs(5);
        Edit(SaveFile, static file => file["Signed"]!["Data"]!["cogs"] = 999);
        Assert.Equal(5, LoadCogs());
        Assert.Equal(["MismatchedHash"], Reported);
        Assert.DoesNotContain(
            SaveManagerTelemetry.QueuedEvents.Peek().Parameters.Values,
            static value => value.Contains("cogs")
        );

        // The backup has taken the damaged file's place.
        Assert.Equal(File.ReadAllBytes(BackupFile), File.ReadAllBytes(SaveFile));
        File.Delete(SaveFile);
        Assert.Equal(5, LoadCogs());
        File.WriteAllText(SaveFile, "{\"Signed\":{\"Da");
        Assert.Equal(5, LoadCogs());
    }

    [Fact]
    public void WithoutAnyTrustedFileSecureValuesAreKeptInThePreferences()
    {
        SaveCogs(5);
        foreach (var path in (string[])[SaveFile, BackupFile])
        {
            Edit(path, static file => file["Signed"]!["Data"]!["cogs"] = 999);
        }

        var damaged = File.ReadAllText(SaveFile);
        Assert.Equal(0, LoadCogs());
        Assert.Equal(["MismatchedHash", "MismatchedHash"], Reported);
        SaveCogs(6);
        Store.AddEncryptedKey("name");
        Store.Save("name", "Dümlö 猫");
        Store.AddEncryptedKey("large");
        Store.Save("large", 1e8f);
        Assert.Equal(100_000_000, Store.Load("large", 0));
        Store.Save();
        Assert.Equal(damaged, File.ReadAllText(SaveFile));
        Assert.Equal(6, LoadCogs());

        // Once the file can be written again, it receives what was saved meanwhile.
        File.Delete(SaveFile);
        File.Delete(BackupFile);
        Assert.Equal(6, LoadCogs());
        Store.AddEncryptedKey("name");
        Assert.Equal("Dümlö 猫", Store.Load("name", ""));
        Store.Save();
        Assert.False(EncryptedPreferences.HasKey("cogs"));
        Assert.Equal(6, LoadCogs());
    }

    [Fact]
    public void FilesThatAreOnlyLockedAtTheStartKeepTheirValues()
    {
        SaveCogs(5);
        var locks = Array.ConvertAll(
            [SaveFile, BackupFile],
            static path => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None)
        );
        var cogs = LoadCogs();
        Array.ForEach(locks, static file => file.Dispose());

        // The program is minimised, a module loads its timers, and then a value is saved that is based on the default.
        Store.Save();
        Store.Load();
        SaveCogs(cogs + 1);
        Assert.Equal(5, LoadCogs());
    }

    [Fact]
    public void UnreadableFilesAreSetAsideAndReportedOnce()
    {
        SaveCogs(5);
        File.WriteAllText(SaveFile, "{\"Signed\":{\"Da");
        File.WriteAllText(BackupFile, "");
        Assert.Equal(0, LoadCogs());
        SaveCogs(6);
        Assert.Equal(6, LoadCogs());

        var folder = Path.GetDirectoryName(SaveFile)!;
        Assert.Equal("{\"Signed\":{\"Da", File.ReadAllText(Path.Combine(folder, "appSaveFile.damaged.ssf")));
        Assert.True(File.Exists(Path.Combine(folder, "appSaveFile.damaged.ssfbackup")));
        Assert.StartsWith("Error: The save file was damaged and begins anew", Assert.Single(Logged));
    }

    [Fact]
    public void QueuedSavesAreAppliedOneAFrameAndAllBeforeTheEnd()
    {
        Store.SaveThreadSafe("double", 1.5);
        Store.SaveThreadSafe("a", 1);
        Store.SaveThreadSafe("b", "two");
        Store.SaveThreadSafe("c", true);
        Frame();
        Assert.False(Store.ContainsKey("double"));
        Assert.False(Store.ContainsKey("a"));
        Frame();
        Assert.Equal(1, Store.Load("a", 0));
        Assert.False(Store.ContainsKey("b"));

        Store.SaveThreadSafe("later", 1);
        Store.Save("later", 2);
        Store.SaveThreadSafe("latest", 1);
        Store.SaveThreadSafe("latest", 2);
        Store.SaveThreadSafe("removed", 1);
        Store.Remove("removed");
        QuitAndStart();
        Assert.Equal("two", Store.Load("b", ""));
        Assert.True(Store.Load("c", false));
        Assert.Equal((2, 2), (Store.Load("later", 0), Store.Load("latest", 0)));
        Assert.False(Store.ContainsKey("removed"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatOthersSaveWhenTheProgramEndsIsWritten(bool endsAfterTheStore)
    {
        if (endsAfterTheStore)
        {
            SaveManager.PrewarmInstance();
        }

        var late = new SceneObject("late");
        late.AddComponent<SavesAtTheEnd>();
        late.KeepAcrossScenes();
        SaveManager.PrewarmInstance();
        QuitAndStart();
        CrashAndStart();
        foreach (var key in (string[])["quit", "deactivated", "destroyed"])
        {
            Store.AddEncryptedKey(key);
            Assert.Equal((key, 1, 1), (key, Store.Load(key, 0), Store.Load("plain " + key, 0)));
            Assert.Equal((key, 1), (key, Store.Load("queued " + key, 0)));
        }
    }

    [Fact]
    public void ASecureTotalGrowsAlsoWhenTheStoreEndsFirst()
    {
        foreach (var earned in (int[])[100, 5])
        {
            SaveManager.PrewarmInstance();
            var wallet = new SceneObject("wallet");
            wallet.AddComponent<Wallet>().Earned = earned;
            wallet.KeepAcrossScenes();
            QuitAndStart();
        }

        Store.AddEncryptedKey("coins");
        Assert.Equal(105, Store.Load("coins", 0));
    }

    [Fact]
    public void AFullDiskIsReportedAndLosesNothing()
    {
        SaveCogs(5);
        Store.Save("plain", 5);
        Store.Save();

        // /dev/full fails every write, as a full disk does.
        File.CreateSymbolicLink(SaveFile + ".new", "/dev/full");
        File.CreateSymbolicLink(Path.Combine(DataFolder, "preferences.json.new"), "/dev/full");
        Store.Save("plain", 6);
        Store.Save("cogs", 6);
        Store.Save();
        Assert.Equal(["SaveFileWriteException"], Reported);
        Assert.Single(Logged);

        CrashAndStart();
        Assert.Equal(5, LoadCogs());
        Assert.Equal(5, Store.Load("plain", 0));
    }

    [Fact]
    public void AMovingValueIsWrittenAsSoonAsTheDiskHasRoomAgain()
    {
        Store.Save("moved", 1);
        Store.AddEncryptedKey("moved");
        Store.Save("moved", 2);

        // The failed write deletes this link, and so the next one succeeds.
        Directory.CreateDirectory(Path.GetDirectoryName(SaveFile)!);
        File.CreateSymbolicLink(SaveFile + ".new", "/dev/full");
        Frames(20);
        Assert.Equal(["SaveFileWriteException"], Reported);

        CrashAndStart();
        Store.AddEncryptedKey("moved");
        Assert.Equal(2, Store.Load("moved", 0));
    }

    [Fact]
    public void AFailingListenerKeepsNothingFromBeingLoadedAndWritten()
    {
        var loads = new List<string>();
        Store.LoadImpl += static () => throw new InvalidOperationException();
        Store.LoadImpl += () => loads.Add("first");
        Store.OnLoad += static () => throw new InvalidOperationException();
        Store.OnLoad += () => loads.Add("then");
        Assert.Throws<InvalidOperationException>(Store.Load);
        Assert.Equal(["first", "then"], loads);

        Store.AddEncryptedKey("cogs");
        Store.SaveImpl += static () => throw new InvalidOperationException();
        Store.SaveImpl += static () => Store.Save("cogs", 5);
        Assert.Throws<InvalidOperationException>(Store.Save);
        Assert.Equal(5, LoadCogs());
    }

    [Fact]
    public void OverridesPrecedeStoredValuesUnlessTheyAreOfAnotherKind()
    {
        Store.Save("key", 3);
        Store.Overrides["key"] = 5.5;
        Assert.Equal(6, Store.Load("key", 0));
        Assert.Equal("5.5", Store.Load("key", ""));
        Store.Overrides["key"] = "5.9";
        Assert.Equal(3, Store.Load("key", 0));
        Assert.Contains(Logged, static line => line.Contains("Override key is invalid!"));
    }

    private static void SaveCogs(int count)
    {
        Store.AddEncryptedKey("cogs");
        Store.Save("cogs", count);
        Store.Save();
    }

    private static int LoadCogs()
    {
        CrashAndStart();
        Store.AddEncryptedKey("cogs");
        return Store.Load("cogs", 0);
    }

    private sealed class Wallet : Component
    {
        public int Earned { get; set; }

        protected override void OnCreate()
        {
            base.OnCreate();
            Store.AddEncryptedKey("coins");
        }

        protected override void OnDestroyed()
        {
            base.OnDestroyed();
            Store.Save("coins", Store.Load("coins", 0) + Earned);
        }
    }

    private sealed class SavesAtTheEnd : Component
    {
        protected override void OnApplicationQuit()
        {
            base.OnApplicationQuit();
            SaveAs("quit");
        }

        protected override void OnDeactivated()
        {
            base.OnDeactivated();
            SaveAs("deactivated");
        }

        protected override void OnDestroyed()
        {
            base.OnDestroyed();
            SaveAs("destroyed");
        }

        private static void SaveAs(string key)
        {
            Store.AddEncryptedKey(key);
            Store.Save(key, 1);
            Store.Save("plain " + key, 1);
            Store.SaveThreadSafe("queued " + key, 1);
        }
    }

    [Fact]
    public void ValuesOutliveACrashASecondAfterTheyChanged()
    {
        Store.Save("moved", 1);
        Store.AddEncryptedKey("moved");
        Store.AddEncryptedKey("secure");
        for (var value = 2; value <= 3; value++)
        {
            Store.Save("moved", value);
            Store.Save("secure", value);
            Store.Save("plain", value);
            for (var i = 0; i < 10; i++)
            {
                Frame();
                SafeFile.FinishWrites();
            }
        }

        CrashAndStart();
        Store.AddEncryptedKey("moved");
        Store.AddEncryptedKey("secure");
        Assert.Equal((3, 3, 3), (Store.Load("moved", 0), Store.Load("secure", 0), Store.Load("plain", 0)));
    }
}
