using System.Security.Cryptography;
using System.Text;

namespace Zipvale.Framework;

/// <summary>
/// Verifies that a document comes from the server: its text is followed by a NUL character and the server's signature
/// of it. Thread-safe.
/// </summary>
internal sealed class ServerSignature(string publicKey)
{
    private const char Separator = '\0';

    private readonly Lock _lock = new();
    private RSA? _key;

    /// <summary>Whether the signature is valid; null when there is none.</summary>
    public bool? IsValid(string? value)
    {
        if (value?.Split(Separator) is not [var text, var signature])
        {
            return null;
        }

        var bytes = new byte[signature.Length];
        if (publicKey.Length == 0 || !Convert.TryFromBase64String(signature, bytes, out var length))
        {
            return false;
        }

        lock (_lock)
        {
            _key ??= ReadKey();
            return _key.VerifyData(
                Encoding.ASCII.GetBytes(text),
                bytes.AsSpan(0, length),
                HashAlgorithmName.SHA256,
                RSASignaturePadding.Pkcs1
            );
        }
    }

    private RSA ReadKey()
    {
        var key = RSA.Create();
        key.FromXmlString(publicKey);
        return key;
    }
}
