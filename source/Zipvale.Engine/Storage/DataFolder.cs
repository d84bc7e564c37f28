namespace Zipvale.Engine;

/// <summary>Finds the folder for everything that the program stores.</summary>
internal static class DataFolder
{
    public const string LockName = "lock";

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
        try
        {
            return new FileStream(
                Path.Combine(folder, LockName),
                FileMode.OpenOrCreate,
                FileAccess.Read,
                FileShare.None
            );
        }
        catch (UnauthorizedAccessException exception)
        {
            throw new StartFailure($"The folder for the progress cannot be used: {exception.Message}");
        }
        catch (IOException)
        {
            throw new StartFailure(
                $"{Application.ProductName} is already running with the folder {folder}; --data DIR names another."
            );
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
