using System.Net;
using System.Net.Sockets;

namespace Zipvale.Framework;

/// <summary>
/// One request to a time server, on a worker thread. The game polls its state.
/// </summary>
internal sealed class NtpAttempt : IDisposable
{
    private readonly CancellationTokenSource _ended = new();
    private int _completedSteps;

    public NtpAttempt(string hostName, int port, IPAddress[]? addresses, int number)
    {
        Addresses = addresses;
        Answer = Task.Run(() => AskAsync(hostName, port, number));
    }

    /// <summary>The server's addresses, once they are known.</summary>
    public IPAddress[]? Addresses { get; private set; }

    /// <summary>Incremented by the DNS look-up and by each datagram sent.</summary>
    public int CompletedSteps => Volatile.Read(ref _completedSteps);

    /// <summary>The current step, for log messages.</summary>
    public string Step { get; private set; } = "GetHostEntryAsync";

    /// <summary>The server's time as in <see cref="NtpDatagram.TransmitTimestamp"/>; 0 for none.</summary>
    public Task<ulong> Answer { get; }

    /// <summary>Closes the connection; an answer that comes later is lost.</summary>
    public void Dispose() => _ended.Cancel();

    private async Task<ulong> AskAsync(string hostName, int port, int number)
    {
        if (Addresses is null)
        {
            Addresses = await Dns.GetHostAddressesAsync(hostName, _ended.Token).ConfigureAwait(false);
            Interlocked.Increment(ref _completedSteps);
        }

        Step = "SendRequest";
        if (Addresses.Length == 0)
        {
            throw new SocketException((int)SocketError.HostNotFound);
        }

        var address = Addresses[number % Addresses.Length];
        using var socket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        await socket.ConnectAsync(address, port, _ended.Token).ConfigureAwait(false);
        var datagram = new NtpDatagram(NtpMode.Client, NtpVersion.V4, LeapSecondIndicator.NoWarning);

        // Twice, since one may get lost.
        for (var i = 0; i < 2; i++)
        {
            await socket.SendAsync(datagram.Bytes, _ended.Token).ConfigureAwait(false);
            Interlocked.Increment(ref _completedSteps);
        }

        try
        {
            await socket.ReceiveAsync(datagram.Bytes, _ended.Token).ConfigureAwait(false);
            return datagram.IsFromSynchronisedServer ? datagram.TransmitTimestamp : 0;
        }
        catch (SocketException)
        {
            return 0;
        }
    }
}
