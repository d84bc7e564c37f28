using System.Buffers;
using System.IO.Pipelines;
using System.Runtime.ExceptionServices;

namespace Zipvale.Engine;

/// <summary>
/// The body of a response, read ahead on a worker thread so that the connection does not wait for frames. Reading stops
/// while a few megabytes wait to be taken.
/// </summary>
internal sealed class HttpBody : IDisposable
{
    public const int ChunkLength = 64 * 1024;

    private const int MostReadAhead = 6 * 1024 * 1024;

    private readonly Pipe _pipe = new(
        new PipeOptions(
            pauseWriterThreshold: MostReadAhead,
            resumeWriterThreshold: MostReadAhead - ChunkLength,
            minimumSegmentSize: ChunkLength,
            useSynchronizationContext: false
        )
    );

    private volatile ExceptionDispatchInfo? _failure;

    public HttpBody(Stream stream, CancellationToken cancellation) => _ = ReadAheadAsync(stream, cancellation);

    /// <summary>
    /// Copies received data to the start of `buffer`; a length of 0 means that the body has ended. Returns false if no
    /// data is waiting. A connection error is thrown only after all data received before it was taken.
    /// </summary>
    public bool TryTake(byte[] buffer, out int length)
    {
        length = 0;
        if (!_pipe.Reader.TryRead(out var waiting))
        {
            return false;
        }

        length = (int)Math.Min(waiting.Buffer.Length, buffer.Length);
        var taken = waiting.Buffer.Slice(0, length);
        taken.CopyTo(buffer);
        _pipe.Reader.AdvanceTo(taken.End);
        if (length == 0 && waiting.IsCompleted)
        {
            _failure?.Throw();
        }

        return length > 0 || waiting.IsCompleted;
    }

    public void Dispose() => _pipe.Reader.Complete();

    private async Task ReadAheadAsync(Stream stream, CancellationToken cancellation)
    {
        var chunk = ArrayPool<byte>.Shared.Rent(ChunkLength);
        try
        {
            while (await stream.ReadAsync(chunk, cancellation).ConfigureAwait(false) is > 0 and var length)
            {
                var written = await _pipe
                    .Writer.WriteAsync(chunk.AsMemory(0, length), cancellation)
                    .ConfigureAwait(false);
                if (written.IsCompleted)
                {
                    break;
                }
            }
        }
        catch (Exception exception)
        {
            _failure = ExceptionDispatchInfo.Capture(exception);
        }

        ArrayPool<byte>.Shared.Return(chunk);
        await _pipe.Writer.CompleteAsync().ConfigureAwait(false);
    }
}
