/*
 * Checks how an older save file is moved into the signed format, and how the older format behaves
 * by itself. LoadEncryptedSaveFile finds the older file in one of two folders, and
 * AttemptFileFormatUpgrade merges its values into a SignedSaveFile and removes the older file only
 * if that succeeds. The tests plant older files as JSON text, then look at the reported events,
 * the files left behind and the values that the store or the destination holds.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving;

public sealed class LegacySaveTests : SaveTest
{
    private const string Values = """{"Cogs":3,"Best":1.5,"Name":"Voren"}""";

    [Theory]
    [InlineData("files")]
    [InlineData("external")]
    [InlineData("files", "external")]
    public void AnOlderSaveIsMovedOnce(params string[] folders)
    {
        Array.ForEach(folders, static folder => SafeFile.WriteText(PathIn(folder), Values));

        SaveManager.AttemptFileFormatUpgrade(SaveManager.LoadEncryptedSaveFile(), Destination());

        Assert.Equal(["ModuleUpdateSuccess"], Reported);
        // Nothing may be left to find, even if both folders held a save; otherwise the next start
        // would move it again.
        Assert.Null(SaveManager.LoadEncryptedSaveFile());
        // Reading after a crash shows that the upgrade itself wrote the values to disk.
        CrashAndStart();
        Array.ForEach(["Cogs", "Best", "Name"], Store.AddEncryptedKey);
        Assert.Equal((3, 1.5f, "Voren"), (Store.Load("Cogs", 0), Store.Load("Best", 0f), Store.Load("Name", "")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheStoreContinuesWithItsNewerValuesAndTheOthersOfTheOlderSave(bool isRunning)
    {
        Store.AddEncryptedKey("Cogs");
        Store.AddEncryptedKey("Newer");
        Store.Save("Cogs", 4);
        Store.Save("Newer", 2);
        Store.Save();
        if (!isRunning)
        {
            Application.End();
        }

        SafeFile.WriteText(PathIn("files"), Values);

        SaveManager.AttemptFileFormatUpgrade(SaveManager.LoadEncryptedSaveFile(), Destination());

        Array.ForEach(["Cogs", "Newer"], Store.AddEncryptedKey);
        // Cogs is in both saves, and the store's 4 must beat the older 3.
        Assert.Equal((4, 2), (Store.Load("Cogs", 0), Store.Load("Newer", 0)));
        QuitAndStart();
        Array.ForEach(["Cogs", "Name", "Newer"], Store.AddEncryptedKey);
        // Name exists only in the older save, so finding it beside the store's own values after a
        // restart proves that the two were merged on disk.
        Assert.Equal((4, "Voren", 2), (Store.Load("Cogs", 0), Store.Load("Name", ""), Store.Load("Newer", 0)));
    }

    [Fact]
    public void ItStaysWhileTheNewFileCannotBeWritten()
    {
        SafeFile.WriteText(PathIn("files"), Values);
        // A directory at the path of the save file makes writing it fail.
        Directory.CreateDirectory(SaveFile);
        var destination = Destination();

        SaveManager.AttemptFileFormatUpgrade(SaveManager.LoadEncryptedSaveFile(), destination);

        Assert.Equal(["ModuleUpdateFailure", "ModuleUpdateFailure"], Reported);
        Assert.Equal(Values, File.ReadAllText(PathIn("files")));
        // The destination must not keep the merged values in memory after the failure, only the
        // key it had before.
        Assert.Equal(["Newer"], destination.Data!.Keys);
    }

    /// <summary>
    /// An empty file, JSON that is cut off, and valid JSON that is not an object.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("""{"Cogs":""")]
    [InlineData("[1]")]
    public void ABrokenOneIsNamedAndReplacesNothing(string text)
    {
        SafeFile.WriteText(PathIn("files"), text);
        var destination = Destination();

        SaveManager.AttemptFileFormatUpgrade(SaveManager.LoadEncryptedSaveFile(), destination);

        Assert.Contains(Logged, static line => line.Contains(PathIn("files")));
        Assert.Equal(text, File.ReadAllText(PathIn("files")));
        Assert.Equal(["Newer"], destination.Data!.Keys);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnEditedFileIsRefusedEverywhereButOnAndroid(bool isOnAndroid)
    {
        var file = new EncryptedSaveFile("Older") { IsOnAndroid = isOnAndroid };
        // A file without values has nothing to save and says so by returning false.
        Assert.False(file.Save());
        file.Save("Cogs", 3);
        file.Load();
        Assert.Equal(3, file.Load("Cogs", 0));

        // Writes past the class, so the content no longer fits its signature. Only the Android
        // setting loads it without an exception.
        File.WriteAllText(file.FilePath, """{"Cogs":99}""");

        Assert.Equal(isOnAndroid ? null : typeof(InvalidSignatureException), Record.Exception(file.Load)?.GetType());
        Assert.Equal(isOnAndroid, File.Exists(Path.Combine(DataFolder, "external/.TavroGameFiles/Data")));
    }

    [Fact]
    public void TheLastValueCanBeRemoved()
    {
        var file = new EncryptedSaveFile("Older");
        file.Save("Cogs", 3);
        file.Save("Name", "Voren");
        file.Remove("Cogs");
        file.Remove("Name");
        // Loads from disk again, so Name would come back if removing the last value had changed
        // only the memory.
        file.Load();
        Assert.False(file.ContainsKey("Name"));
    }

    private static string PathIn(string folder) => Path.Combine(DataFolder, folder, "SaveManager", "appSaveFile.tsesf");

    private static SignedSaveFile Destination()
    {
        var file = new SignedSaveFile(SaveFile, [Device.UniqueIdentifier]);
        // The older save has no such key, which lets a test tell the destination's own content
        // from moved values.
        file.Save("Newer", 1);
        return file;
    }
}
