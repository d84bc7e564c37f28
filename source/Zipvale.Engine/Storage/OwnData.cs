namespace Zipvale.Engine;

/// <summary>
/// The files of the data folder that clearing the data deletes. The folder may be one that the user chose, with other
/// files than the game's in it, so it is never emptied as a whole. Some of the game's files stay too, such as cached
/// pictures and films.
/// </summary>
internal static class OwnData
{
    /// <summary>Files, and folders with a slash. Add new files of the data folder here.</summary>
    private static readonly string[] s_entries =
    [
        DeviceBackup.FileName,
        "Content/",
        "DataServerClient/",
        "device",
        "device.backup",
        "external/.TavroGameFiles/",
        "external/SaveManager/",
        "files/AppSaveFile/",
        "files/SaveManager/",
        "analytics-events.jsonl",
        "TelemetryEvents.json",
        "preferences.backup.json",
        "preferences.json",
    ];

    public static void Delete()
    {
        SafeFile.FinishWrites();
        foreach (var entry in s_entries)
        {
            var path = Path.Combine(Application.DataFolder, entry);
            try
            {
                if (entry.EndsWith('/') && Directory.Exists(path))
                {
                    Directory.Delete(path, recursive: true);
                }
                else if (File.Exists(path))
                {
                    File.Delete(path);
                }
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error($"{path} could not be deleted: {exception.Message}");
            }
        }
    }
}
