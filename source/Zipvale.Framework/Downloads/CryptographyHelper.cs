using System.Security.Cryptography;

namespace Zipvale.Framework;

/// <summary>
/// Checksums of files, in lower-case hexadecimal; empty when a file cannot be read. Runs on any thread.
/// </summary>
public static class CryptographyHelper
{
    public static string Md5(string filename) => Hash(HashAlgorithmName.MD5, filename);

    public static string Hash(HashAlgorithmName algorithm, string filename)
    {
        try
        {
            using var file = new FileStream(
                filename,
                FileMode.Open,
                FileAccess.Read,
                FileShare.Read | FileShare.Delete,
                64 * 1024
            );
            return Convert.ToHexStringLower(CryptographicOperations.HashData(algorithm, file));
        }
        catch (Exception exception)
            when (exception
                    is IOException
                        or UnauthorizedAccessException
                        or ArgumentException
                        or CryptographicException
                        or NotSupportedException
            )
        {
            return "";
        }
    }
}
