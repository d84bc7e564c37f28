/*
 * Queries Android through Java objects, with each query passed as a function to Ask, which decides
 * whether it runs and handles its failure. Two folders come from static methods of a Java helper
 * class by way of GetFolder, while the internal one is built from the application's data
 * directory. Nothing is cached, so every property access asks again.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The device's folders and the permission to write to them. On other platforms, and after a (logged) failure, members
/// return null or false.
/// </summary>
public static class AndroidFileStorage
{
    private const string JavaClassName = "com.tavro.saving.AndroidFileStorage";

    public static string? InternalFilesPath => GetInternalFilesPath();

    public static string? ExternalFilesPath => GetExternalFilesPath();

    public static string? PreferredFilesPath => GetPreferredFilesPath();

    public static bool IsExternalStorageWritable => IsPermissionGranted("android.permission.WRITE_EXTERNAL_STORAGE");

    public static string? GetDataDirectoryPath() =>
        Ask(static () =>
        {
            using var activity = JavaObject.CurrentActivity;
            // Without a current activity, the null passes through both steps and becomes the
            // result.
            using var info = activity?.Call<JavaObject>("getApplicationInfo");
            return info?.Get<string>("dataDir");
        });

    public static string? GetInternalFilesPath() =>
        GetDataDirectoryPath() is { } data ? Path.Combine(data, "files") : null;

    public static string? GetExternalFilesPath() => GetFolder("getExternalFilesDir");

    public static string? GetPreferredFilesPath() => GetFolder("getFilesDir");

    /// <summary>
    /// Also true for a folder, as java.io.File does not distinguish them here.
    /// </summary>
    public static bool FileExists(string path) =>
        Ask(() =>
        {
            using var file = new JavaObject("java.io.File", path);
            return file.Call<bool>("exists");
        });

    public static bool IsPermissionGranted(string name) =>
        Ask(() =>
        {
            using var activity = JavaObject.CurrentActivity;
            using var context = new JavaClass("androidx.core.content.ContextCompat");
            // Android's value for a granted permission is 0; a denied one is -1.
            return context.Call<int>("checkSelfPermission", activity, name) == 0;
        });

    private static string? GetFolder(string method) =>
        Ask(() =>
        {
            using var storage = new JavaClass(JavaClassName);
            return storage.Call<string?>(method);
        });

    /// <summary>
    /// The default is null for a text and false for a bool, so a caller cannot tell a failure from
    /// a real "no".
    /// </summary>
    private static T? Ask<T>(Func<T> question)
    {
        try
        {
            // The platform is checked before the question runs, so no Java object is created
            // elsewhere. Exceptions other than JavaException reach the caller.
            return Device.Platform == RuntimePlatform.Android ? question() : default;
        }
        catch (JavaException exception)
        {
            Log.Exception(exception);
            return default;
        }
    }
}
