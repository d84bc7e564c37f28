using System.Security.Cryptography;
using System.Text;

namespace Zipvale.Framework;

/// <summary>A save file was damaged, edited, or written on another device.</summary>
public sealed class InvalidSignatureException(byte[]? signature, byte[]? expected, string? signedData) : Exception
{
    /// <summary>As found in the file; null when there is none that can be read.</summary>
    public byte[]? ExpectedSignature { get; } = expected;

    /// <summary>
    /// As computed over what the file holds now. Keep it secret: with it, an edited file passes as genuine.
    /// </summary>
    public byte[]? Signature { get; } = signature;

    public string? SignedData { get; } = signedData;

    public override string Message =>
        $"Signature=\"{Describe(Signature)}\", Expected=\"{Describe(ExpectedSignature)}\", SignedData=\"{Describe(SignedData)}\"";

    public override string ToString() => Message;

    /// <summary>Size and a short digest: enough to distinguish two, without their content.</summary>
    public static string? Describe(byte[]? bytes) =>
        bytes is null ? null : $"{bytes.Length} bytes, {Convert.ToHexStringLower(SHA256.HashData(bytes).AsSpan(0, 4))}";

    public static string? Describe(string? text) => text is null ? null : Describe(Encoding.UTF8.GetBytes(text));
}
