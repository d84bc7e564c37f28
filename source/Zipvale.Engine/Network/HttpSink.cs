namespace Zipvale.Engine;

/// <summary>
/// Receives the body of a response in chunks, on the main thread. This one keeps it in memory; others write it to a
/// file as it arrives.
/// </summary>
public class HttpSink : IDisposable
{
    /// <summary>In bytes: the most that is allocated on a server's word.</summary>
    private const int MostReserved = 8 * 1024 * 1024;

    private readonly MemoryStream _body = new();
    private ulong _length;

    /// <summary>While true, no more of the body is passed on.</summary>
    public virtual bool IsBusy => false;

    /// <summary>Called first, when status and headers of the response can be read.</summary>
    public virtual void ReceiveResponse(HttpRequest request) { }

    /// <summary>Called once before the body, if the server sends its length.</summary>
    public virtual void ReceiveContentLengthHeader(ulong contentLength) => _length = contentLength;

    /// <summary>Receives the first bytes of a buffer that is reused afterwards; false ends the transfer.</summary>
    public virtual bool ReceiveData(byte[] data, int dataLength)
    {
        if (_body.Length == 0)
        {
            _body.Capacity = (int)Math.Min(_length, MostReserved);
        }

        _body.Write(data, 0, dataLength);
        return true;
    }

    /// <summary>The whole body was received; the request is not yet done.</summary>
    public virtual void CompleteContent() { }

    /// <summary>From 0 to 1; 0 while the length is not known.</summary>
    public virtual float GetProgress() => _length == 0 ? 0 : Math.Min(1, (float)_body.Length / _length);

    /// <summary>
    /// The data received so far, or null where it is not kept in memory. It may be the sink's own array.
    /// </summary>
    public virtual byte[]? GetData() => _body.Length == _body.Capacity ? _body.GetBuffer() : _body.ToArray();

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
