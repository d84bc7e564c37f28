using System.Runtime.InteropServices;
using System.Text;

namespace Zipvale.Engine;

/// <summary>
/// Writes whole files so that a crash, a power cut or a full disk leaves either the old content or the new one, never
/// half of it. Everything that the game keeps goes through here.
/// </summary>
public static partial class SafeFile
{
    private static readonly UTF8Encoding s_utf8 = new(encoderShouldEmitUTF8Identifier: false);

    public static void WriteText(string path, string text) => WriteBytes(path, s_utf8.GetBytes(text));

    /// <summary>
    /// A failure is thrown and leaves the old file as it was. Once this has returned, the file outlives the program's end,
    /// and a power cut too unless the caller cannot wait for the disk: then that takes some milliseconds more.
    /// </summary>
    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes, bool waitForDisk = true)
    {
        // The folder can only be brought to the disk, and the file later, by calls that Windows does not know.
        var isWindows = OperatingSystem.IsWindows();
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var unfinished = path + ".new";
        try
        {
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None, 0))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: waitForDisk || isWindows);
            }

            File.Move(unfinished, path, overwrite: true);
        }
        catch
        {
            TryDelete(unfinished);
            throw;
        }

        if (isWindows)
        {
            return;
        }

        if (waitForDisk)
        {
            Flush(folder);
        }
        else
        {
            ThreadPool.QueueUserWorkItem(_ =>
            {
                Flush(path);
                Flush(folder);
            });
        }
    }

    /// <summary>Gives a damaged file another name, so that nothing overwrites what may still be saved by hand.</summary>
    public static string SetAside(string path)
    {
        var extension = Path.GetExtension(path);
        var stem = path[..^extension.Length] + ".damaged";
        var aside = stem + extension;
        for (var number = 2; File.Exists(aside); number++)
        {
            aside = $"{stem}-{number}{extension}";
        }

        File.Move(path, aside);
        return aside;
    }

    private static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The first failure is the one to tell; the next write replaces the rest.
        }
    }

    /// <summary>
    /// Brings a file's content, or the names in a folder, to the disk. Without the latter, a power cut could undo the
    /// renaming. What is gone in the meantime has been replaced by something newer.
    /// </summary>
    private static void Flush(string path)
    {
        const int ReadOnly = 0;
        var handle = Open(path, ReadOnly);
        if (handle >= 0)
        {
            _ = Synchronise(handle);
            _ = Close(handle);
        }
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int Synchronise(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
