/*
 * Checks that a kill at any moment leaves either the last completed save or the one right after
 * it, never a mixture. The test starts its own program with an environment variable set, and the
 * module initializer of that process then saves in an endless loop instead of letting tests run.
 * The processes share only the data folder, where a text file lists the completed saves.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving;

/// <summary>Kills a process that saves without pause, at random moments, and looks at what it left.</summary>
public class KilledWhileSavingTests : SaveTest
{
    private const string FolderVariable = "ZIPVALE_SAVE_UNTIL_KILLED";
    private const int KeysOfEachKind = 250;
    private const int Kills = 8;
    private const int SavesInAll = 200;

    [Fact]
    public void NothingLessThanTheLastCompletedSaveIsFound()
    {
        var completed = 0;
        for (var kill = 1; kill <= Kills; kill++)
        {
            using var process = StartSaving();
            try
            {
                // Each round aims for 1 to about 50 further saves, as 2 * 200 / 8 is 50, so eight
                // kills come to roughly 200 saves.
                var wanted = completed + Dice.Range(1, 2 * SavesInAll / Kills);
                while (!process.HasExited && LastCompleted(DataFolder) < wanted)
                {
                    // The random pause moves the kill to a different point within a save.
                    Thread.SpinWait(Dice.Range(1, 20_000));
                }

                Assert.False(process.HasExited);
            }
            finally
            {
                process.Kill();
                process.WaitForExit();
            }

            // Read again after the process has ended, because more saves may have completed since
            // the loop's last look.
            completed = LastCompleted(DataFolder);
            CrashAndStart();
            var secure = Enumerable.Range(0, KeysOfEachKind).Select(LoadSecure).Distinct();
            var plain = Enumerable.Range(0, KeysOfEachKind).Select(key => Store.Load("plain" + key, 0)).Distinct();
            // Single demands the same number in all 250 keys. One more than completed is allowed,
            // since the kill can fall between the save and its line in the list.
            Assert.InRange(Assert.Single(secure), completed, completed + 1);
            Assert.InRange(Assert.Single(plain), completed, completed + 1);
            Assert.Empty(Reported);
            Assert.Empty(Logged);
        }
    }

    /// <summary>
    /// Saves until the process is killed, if the environment variable is set. The test starts its own program that way.
    /// </summary>
    [ModuleInitializer]
    internal static void SaveUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder)
        {
            return;
        }

        Application.DataFolder = folder;
        Preferences.Open(folder);
        for (var save = LastCompleted(folder) + 1; ; save++)
        {
            for (var key = 0; key < KeysOfEachKind; key++)
            {
                Store.AddEncryptedKey("secure" + key);
                Store.Save("secure" + key, save);
                Store.Save("plain" + key, save);
            }

            Store.Save();
            // Must come after Store.Save, so that the list never claims a save that is not yet on
            // disk.
            File.AppendAllText(CompletedFile(folder), save.ToString(CultureInfo.InvariantCulture) + "\n");
        }
    }

    private static Process StartSaving()
    {
        var program = Path.ChangeExtension(typeof(KilledWhileSavingTests).Assembly.Location, null);
        var start = new ProcessStartInfo(program) { Environment = { [FolderVariable] = DataFolder } };
        return Process.Start(start)!;
    }

    private static string CompletedFile(string folder) => Path.Combine(folder, "completed");

    /// <summary>Returns the number of the last completed save, and ignores a line that is incomplete.</summary>
    private static int LastCompleted(string folder)
    {
        var file = CompletedFile(folder);
        var lines = File.Exists(file) ? File.ReadAllText(file).Split('\n') : [];
        // The part after the last line break is empty or cut off, so the one before it counts:
        // "24\n25\n2" gives 25, and a lone "2" gives 0.
        return lines.Length > 1 ? int.Parse(lines[^2], CultureInfo.InvariantCulture) : 0;
    }

    private static int LoadSecure(int key)
    {
        Store.AddEncryptedKey("secure" + key);
        return Store.Load("secure" + key, 0);
    }
}
