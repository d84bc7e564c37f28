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
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var unfinished = path + ".new";
        try
        {
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None, 0))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: waitForDisk);
            }

            File.Move(unfinished, path, overwrite: true);
        }
        catch
        {
            TryDelete(unfinished);
            throw;
        }

        if (waitForDisk)
        {
            FlushFolder(folder);
        }
        else
        {
            ThreadPool.QueueUserWorkItem(static written => FlushLater(written), path, preferLocal: false);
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

    private static void FlushLater(string path)
    {
        try
        {
            using var file = new FileStream(
                path,
                FileMode.Open,
                FileAccess.ReadWrite,
                FileShare.ReadWrite | FileShare.Delete
            );
            file.Flush(flushToDisk: true);
            FlushFolder(Path.GetDirectoryName(Path.GetFullPath(path))!);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Replaced or gone in the meantime; the system writes what is left when it finds time.
        }
    }

    /// <summary>Only this makes the new name of a file last through a power cut; .NET itself cannot open folders.</summary>
    private static void FlushFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            return;
        }

        const int ReadOnly = 0;
        var handle = Open(folder, ReadOnly);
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
