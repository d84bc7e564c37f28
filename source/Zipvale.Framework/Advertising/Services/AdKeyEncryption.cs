using System.Security.Cryptography;
using System.Text;

namespace Zipvale.Framework;

public static class AdKeyEncryption
{
    /// <summary>SHA-512, whatever the name says, of the data followed by the salt.</summary>
    public static string SHA1HashStringForUTF8String(string salt, string data) =>
        Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(data + salt)));
}
