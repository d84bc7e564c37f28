using System.Buffers.Binary;

namespace Zipvale.Framework;

/// <summary>A packet of the network time protocol, in its wire format.</summary>
public readonly struct NtpDatagram
{
    public const int Length = 48;

    private const int StratumOffset = 1;
    private const int TransmitTimestampOffset = 40;

    public NtpDatagram(NtpMode mode, NtpVersion version, LeapSecondIndicator leapIndicator)
    {
        Bytes = new byte[Length];
        Bytes[0] = (byte)((int)leapIndicator << 6 | (int)version << 3 | (int)mode);
    }

    public NtpDatagram(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        if (bytes.Length != Length)
        {
            throw new ArgumentException($"A datagram has {Length} bytes.", nameof(bytes));
        }

        Bytes = bytes;
    }

    public byte[] Bytes { get; }

    /// <summary>
    /// Whether the answer comes from a server with a synchronised clock. Other servers still send a time, but mark it
    /// as invalid.
    /// </summary>
    public bool IsFromSynchronisedServer =>
        (LeapSecondIndicator)(Bytes[0] >> 6) != LeapSecondIndicator.Reserved
        && (NtpMode)(Bytes[0] & 7) == NtpMode.Server
        && Bytes[StratumOffset] != 0;

    /// <summary>When the server sent its answer, see <see cref="ToTimestamp"/>; 0 when it does not say.</summary>
    public ulong TransmitTimestamp => ToTimestamp(Bytes, TransmitTimestampOffset);

    /// <summary>
    /// Milliseconds since 1900. The protocol's 32-bit seconds overflow in February 2036 and then count from there.
    /// </summary>
    public static ulong ToTimestamp(byte[] data, int offset)
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(offset, data.Length - 2 * sizeof(uint));
        ulong seconds = BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(offset));
        ulong fraction = BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(offset + sizeof(uint)));
        return seconds * 1000 + (fraction * 1000 >> 32);
    }
}

public enum LeapSecondIndicator
{
    NoWarning = 0,
    PlusOneSecond = 1,
    MinusOneSecond = 2,
    Reserved = 3,
}

public enum NtpVersion
{
    Unspecified = 0,
    V1 = 1,
    V2 = 2,
    V3 = 3,
    V4 = 4,
}

public enum NtpMode
{
    Reserved = 0,
    SymmetricActive = 1,
    SymmetricPassive = 2,
    Client = 3,
    Server = 4,
    Broadcast = 5,
    NtpControlMessage = 6,
    ReservedForPrivateUse = 7,
}
