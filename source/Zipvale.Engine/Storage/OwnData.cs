namespace Zipvale.Engine;

/// <summary>
/// What the game writes into its data folder. That may be a folder that somebody named, with more in it than the game's
/// own, so it is never emptied as a whole.
/// </summary>
internal static class OwnData
{
    /// <summary>Files, and folders with a slash. Whoever keeps something new in the data folder adds it here.</summary>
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
