using System.Security.Cryptography;
using System.Text;

namespace Zipvale.Workshop.Server;

/// <summary>The key with which the server signs, made when it is first needed.</summary>
public sealed class SigningKey(RSA key)
{
    private const int Bits = 2048;

    /// <summary>The public key in the XML format that the game reads.</summary>
    public string PublicKey { get; } = key.ToXmlString(includePrivateParameters: false);

    public static SigningKey Create() => new(RSA.Create(Bits));

    /// <summary>Reads the key from a file that only its owner can read, or writes a new one there.</summary>
    public static SigningKey Open(string path)
    {
        var key = RSA.Create(Bits);
        key.ImportFromPem(PrivateFile.ReadOrCreate(path, key.ExportRSAPrivateKeyPem));
        return new SigningKey(key);
    }

    /// <summary>Returns the text, followed by a NUL character and the signature.</summary>
    public string Sign(string text)
    {
        var signature = key.SignData(
            Encoding.ASCII.GetBytes(text),
            HashAlgorithmName.SHA256,
            RSASignaturePadding.Pkcs1
        );
        return $"{text}\0{Convert.ToBase64String(signature)}";
    }
}
