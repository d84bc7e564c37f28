namespace Zipvale.Engine.Java;

/// <summary>A desktop has no removable card: both folders lie in the data folder.</summary>
[JavaClass("com.tavro.saving.AndroidFileStorage")]
internal static class AndroidFileStorage
{
    public static string getExternalFilesDir() => Path.Combine(Application.DataFolder, "external");

    public static string getFilesDir() => Path.Combine(Application.DataFolder, "files");
}
