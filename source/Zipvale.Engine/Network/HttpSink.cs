namespace Zipvale.Engine;

/// <summary>
/// Receives the body of a response in chunks, on the main thread. This class keeps it in memory; derived ones may write
/// it to a file as it arrives.
/// </summary>
public class HttpSink : IDisposable
{
    /// <summary>The most bytes that are allocated in advance when a server announces a length.</summary>
    private const int MostReserved = 8 * 1024 * 1024;

    private readonly MemoryStream _body = new();
    private ulong _length;

    /// <summary>While true, the sink receives no more of the body.</summary>
    public virtual bool IsBusy => false;

    /// <summary>Called first, when status and headers of the response can be read.</summary>
    public virtual void ReceiveResponse(HttpRequest request) { }

    /// <summary>Called once before the body, if the server sends its length.</summary>
    public virtual void ReceiveContentLengthHeader(ulong contentLength) => _length = contentLength;

    /// <summary>
    /// Receives the next part of the body: the first `dataLength` bytes of a buffer that is reused afterwards.
    /// Returning false ends the transfer.
    /// </summary>
    public virtual bool ReceiveData(byte[] data, int dataLength)
    {
        if (_body.Length == 0)
        {
            _body.Capacity = (int)Math.Min(_length, MostReserved);
        }

        _body.Write(data, 0, dataLength);
        return true;
    }

    /// <summary>Called when the whole body has been received, but the request is not yet done.</summary>
    public virtual void CompleteContent() { }

    /// <summary>From 0 to 1; 0 while the length is not known.</summary>
    public virtual float GetProgress() => _length == 0 ? 0 : Math.Min(1, (float)_body.Length / _length);

    /// <summary>
    /// The data received so far, or null where it is not kept in memory. It may be the sink's own array.
    /// </summary>
    public virtual byte[]? GetData() => _body.Length == _body.Capacity ? _body.GetBuffer() : _body.ToArray();

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
