namespace Zipvale.Engine;

/// <summary>Finds the folder for everything that the program stores.</summary>
internal static class DataFolder
{
    public const string LockName = "lock";

    /// <summary>The longest time in seconds from one start to another that was not meant.</summary>
    private const int SecondClickSeconds = 10;

    /// <summary>Creates the given folder, or the user's application data folder, and returns its path.</summary>
    public static string Open(string? wanted)
    {
        var folder =
            wanted
            ?? Path.Combine(
                Environment.GetFolderPath(
                    Environment.SpecialFolder.LocalApplicationData,
                    Environment.SpecialFolderOption.DoNotVerify
                ),
                Application.ProductName
            );
        try
        {
            var path = Directory.CreateDirectory(folder).FullName;
            // An existing folder may still be read-only.
            var trial = Path.Combine(path, Path.GetRandomFileName());
            using (File.Create(trial, 1, FileOptions.DeleteOnClose)) { }
            return path;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new StartFailure(
                $"Nothing can be kept in the folder {folder} ({exception.Message}); --data DIR names another."
            );
        }
    }

    /// <summary>
    /// Locks the folder until the result is disposed of: two programs would overwrite each other's values.
    /// The system releases the lock however the process ends.
    /// </summary>
    public static IDisposable Lock(string folder)
    {
        var path = Path.Combine(folder, LockName);
        try
        {
            var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            NoteStart(path);
            return file;
        }
        catch (UnauthorizedAccessException exception)
        {
            throw new StartFailure($"The folder for the progress cannot be used: {exception.Message}");
        }
        catch (IOException)
        {
            throw new StartFailure(
                $"{Application.ProductName} is already running with the folder {folder}; --data DIR names another."
            )
            {
                IsSecondClick =
                    (DateTime.UtcNow - File.GetLastWriteTimeUtc(path)).TotalSeconds is >= 0 and < SecondClickSeconds,
            };
        }
    }

    /// <summary>Gives the lock the time of this start, for a second start to read.</summary>
    private static void NoteStart(string path)
    {
        try
        {
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The lock was created by another user.
        }
    }

    /// <summary>A temporary folder, deleted with its content when disposed.</summary>
    public sealed class Temporary : IDisposable
    {
        public string Path { get; } = Directory.CreateTempSubdirectory(Application.ProductName).FullName;

        public void Dispose()
        {
            try
            {
                Directory.Delete(Path, recursive: true);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"The folder {Path} stays: {exception.Message}");
            }
        }
    }
}
