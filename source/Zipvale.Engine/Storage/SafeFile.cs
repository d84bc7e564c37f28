using System.Runtime.InteropServices;
using System.Text;

namespace Zipvale.Engine;

/// <summary>
/// Writes whole files so that a crash, a power cut or a full disk leaves either the old content or the new one, never
/// half of it. The player's progress and all settings are written by this class.
/// </summary>
public static partial class SafeFile
{
    private static readonly UTF8Encoding s_utf8 = new(encoderShouldEmitUTF8Identifier: false);

    /// <summary>The most recently queued write, which runs after all earlier ones.</summary>
    private static Task s_queue = Task.CompletedTask;

    public static void WriteText(string path, string text) => WriteBytes(path, s_utf8.GetBytes(text));

    /// <summary>
    /// Writes a file and waits until it would survive a power cut, except on Windows, where the old file may come
    /// back. A failure is thrown, and leaves the old file as it was.
    /// </summary>
    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, waitsForDisk: true);

    /// <summary>
    /// Writes a file that can be downloaded again. This does not wait for the disk, so a power cut may damage the file.
    /// </summary>
    public static void WriteCache(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, waitsForDisk: false);

    private static void Write(string path, ReadOnlySpan<byte> bytes, bool waitsForDisk)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var unfinished = path + ".new";
        try
        {
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None, 0))
            {
                file.Write(bytes);
                // This comes before the renaming, or a power cut could leave an empty file under the final name.
                file.Flush(flushToDisk: waitsForDisk);
            }

            File.Move(unfinished, path, overwrite: true);
        }
        catch
        {
            TryDelete(unfinished);
            throw;
        }

        if (waitsForDisk && !OperatingSystem.IsWindows())
        {
            SyncFolder(folder);
        }
    }

    /// <summary>
    /// Writes the same bytes to each path on a worker thread, after all writes that were queued before. The returned
    /// task fails if a write does. For the main thread only.
    /// </summary>
    public static Task WriteLater(byte[] bytes, params string[] paths) =>
        RunLater(() => Array.ForEach(paths, path => WriteBytes(path, bytes)));

    /// <summary>
    /// Queues an action that writes files, like <see cref="WriteLater"/>. The program waits for it too before it ends.
    /// </summary>
    public static Task RunLater(Action write) =>
        s_queue = s_queue.ContinueWith(
            _ => write(),
            CancellationToken.None,
            TaskContinuationOptions.LongRunning,
            TaskScheduler.Default
        );

    /// <summary>Waits for the queued writes; call it before reading or writing one of their files.</summary>
    public static void FinishWrites() => Task.WaitAny(s_queue);

    /// <summary>
    /// Gives a damaged file another name, so that nothing overwrites what may still be recovered by hand.
    /// </summary>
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
            // The original failure is thrown; the next write replaces the file that is left over.
        }
    }

    /// <summary>Flushes a folder's entries to the disk: without that, a power cut could undo the renaming.</summary>
    private static void SyncFolder(string path)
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
