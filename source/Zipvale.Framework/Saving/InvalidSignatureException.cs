using System.Security.Cryptography;
using System.Text;

namespace Zipvale.Framework;

/// <summary>A save file was damaged, edited, or written on another device.</summary>
public sealed class InvalidSignatureException(byte[]? signature, byte[]? expected, string? signedData) : Exception
{
    /// <summary>The signature in the file; null when it is missing or unreadable.</summary>
    public byte[]? ExpectedSignature { get; } = expected;

    /// <summary>
    /// The signature computed from the file's current content. Keep it secret: with it, an edited file passes as
    /// genuine.
    /// </summary>
    public byte[]? Signature { get; } = signature;

    public string? SignedData { get; } = signedData;

    public override string Message =>
        $"Signature=\"{Describe(Signature)}\", Expected=\"{Describe(ExpectedSignature)}\", SignedData=\"{Describe(SignedData)}\"";

    public override string ToString() => Message;

    /// <summary>Returns the size and a short digest, which distinguish contents without revealing them.</summary>
    public static string? Describe(byte[]? bytes) =>
        bytes is null ? null : $"{bytes.Length} bytes, {Convert.ToHexStringLower(SHA256.HashData(bytes).AsSpan(0, 4))}";

    public static string? Describe(string? text) => text is null ? null : Describe(Encoding.UTF8.GetBytes(text));
}
