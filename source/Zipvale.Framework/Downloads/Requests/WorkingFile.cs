using System.Buffers;
using System.IO.Pipelines;
using System.Security.Cryptography;

namespace Zipvale.Framework;

/// <summary>
/// A file that is being downloaded. A worker thread writes and hashes it, so no frame waits for the disk.
/// </summary>
internal sealed class WorkingFile
{
    private const int BlockLength = 64 * 1024;
    private const int MostWaitingBytes = 6 * 1024 * 1024;

    private readonly Pipe _pipe = new(
        new PipeOptions(
            pauseWriterThreshold: 0,
            resumeWriterThreshold: 0,
            minimumSegmentSize: BlockLength,
            useSynchronizationContext: false
        )
    );
    private readonly Task<string> _written;
    private long _waitingBytes;

    public WorkingFile(string path, bool appends) => _written = Task.Run(() => WriteAsync(path, appends));

    /// <summary>Completes when all abandoned files are closed; only then is their length final.</summary>
    public static Task Abandoned { get; private set; } = Task.CompletedTask;

    /// <summary>
    /// Whether many received bytes still wait to be written, because the disk is slower than the network.
    /// </summary>
    public bool IsBehind => Interlocked.Read(ref _waitingBytes) > MostWaitingBytes && !HasFailed;

    public bool HasFailed => _written.IsFaulted;

    public void Append(ReadOnlySpan<byte> bytes)
    {
        Interlocked.Add(ref _waitingBytes, bytes.Length);
        _pipe.Writer.Write(bytes);
        // The pipe has no threshold, so a flush never waits.
        _ = _pipe.Writer.FlushAsync().AsTask();
    }

    /// <summary>
    /// Closes the file. The task returns the MD5 of the whole file once it is on the disk, or fails if it cannot be
    /// written.
    /// </summary>
    public Task<string> Close()
    {
        _pipe.Writer.Complete();
        return _written;
    }

    /// <summary>Closes the file without waiting for the result.</summary>
    public void Abandon() =>
        Abandoned = Task.WhenAll(Abandoned, Close()).ContinueWith(static _ => { }, TaskScheduler.Default);

    private async Task<string> WriteAsync(string path, bool appends)
    {
        AssetDownloadHandler.CreateContainingPath(path);
        using var file = new FileStream(
            path,
            appends ? FileMode.OpenOrCreate : FileMode.Create,
            FileAccess.ReadWrite,
            FileShare.Read,
            0
        );
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        var earlier = appends ? new byte[BlockLength] : [];
        while (file.Read(earlier) is > 0 and var length)
        {
            hash.AppendData(earlier, 0, length);
        }

        ReadResult waiting;
        do
        {
            waiting = await _pipe.Reader.ReadAsync().ConfigureAwait(false);
            foreach (var block in waiting.Buffer)
            {
                file.Write(block.Span);
                hash.AppendData(block.Span);
            }

            var length = waiting.Buffer.Length;
            _pipe.Reader.AdvanceTo(waiting.Buffer.End);
            Interlocked.Add(ref _waitingBytes, -length);
        } while (!waiting.IsCompleted);

        await _pipe.Reader.CompleteAsync().ConfigureAwait(false);
        // Flush before the file is renamed: otherwise a power cut could leave an empty file under the new name.
        file.Flush(flushToDisk: true);
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
