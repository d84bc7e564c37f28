namespace Zipvale.Framework;

/// <summary>
/// Deletes and replaces files without blocking the frame. Freeing the blocks of a large file takes many
/// milliseconds on the thread that closes it last: here a worker thread.
/// </summary>
internal static class LargeFile
{
    public static void Delete(string path) => WhileOpen(path, () => File.Delete(path));

    /// <summary>At every moment the destination is either the old file or the new one.</summary>
    public static void Replace(string source, string destination) =>
        WhileOpen(destination, () => File.Move(source, destination, overwrite: true));

    private static void WhileOpen(string path, Action remove)
    {
        // Windows does not replace a file that is open.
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
