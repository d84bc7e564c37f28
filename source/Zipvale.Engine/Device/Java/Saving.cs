namespace Zipvale.Engine.Java;

/// <summary>Returns the folder of the older save file, and writes a copy of that file to the external folder.</summary>
[JavaClass("com.tavro.saving.Saving")]
internal static class Saving
{
    public static string getPersistentDataPath() => AndroidFileStorage.getFilesDir();

    public static bool createLocalFile(string folder, string fileName, string text)
    {
        SafeFile.WriteText(Path.Combine(AndroidFileStorage.getExternalFilesDir(), folder, fileName), text);
        return true;
    }
}
