namespace Zipvale.Framework;

/// <summary>
/// Deletes and replaces files without blocking the frame. Freeing the blocks of a large file takes many milliseconds on
/// the thread that closes the file last, so a worker thread does that.
/// </summary>
internal static class LargeFile
{
    public static void Delete(string path) => WhileOpen(path, () => File.Delete(path));

    /// <summary>
    /// Replaces a file atomically: at every moment, the destination is either the old file or the new one.
    /// </summary>
    public static void Replace(string source, string destination) =>
        WhileOpen(destination, () => File.Move(source, destination, overwrite: true));

    private static void WhileOpen(string path, Action remove)
    {
        // An open handle delays freeing the blocks. On Windows there is none, because an open file cannot be replaced.
        var handle = !OperatingSystem.IsWindows() && File.Exists(path) ? File.OpenHandle(path) : null;
        try
        {
            remove();
        }
        finally
        {
            if (handle is not null)
            {
                Task.Run(handle.Dispose);
            }
        }
    }
}
