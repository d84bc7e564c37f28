/*
 * Stores texts in Preferences under a hashed key and in encrypted form, both derived from the
 * device's identifier. SetValue wraps the value between the key's length and the identifier, and
 * GetValue removes that wrapping after decrypting. The hash also depends on the prefix and suffix
 * in SavingSettings, so changing either, or the identifier, makes earlier entries impossible to
 * find.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Org.BouncyCastle.Crypto;
using Org.BouncyCastle.Crypto.Engines;
using Org.BouncyCastle.Crypto.Modes;
using Org.BouncyCastle.Crypto.Paddings;
using Org.BouncyCastle.Crypto.Parameters;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Encrypted preferences that only this device can find and read: their keys are hashed, too. They hold the secure
/// values while there is no signed save file.
/// </summary>
public static class EncryptedPreferences
{
    public static bool HasKey(string key) => Preferences.Has(GetHashString(key));

    public static void SetValue(string key, string value) =>
        Preferences.SetText(GetHashString(key), Encrypt(LengthOf(key) + value + Device.UniqueIdentifier));

    /// <summary>Returns the value; null when this device has written none.</summary>
    public static string? GetValue(string key)
    {
        var storedKey = GetHashString(key);
        if (!Preferences.Has(storedKey))
        {
            return null;
        }

        try
        {
            var text = Decrypt(Preferences.GetText(storedKey));
            // For the key "gold", the value "12" and an identifier of 32 characters, the text has
            // 35: start is 1, end is 3, and the range between them is "12".
            var start = LengthOf(key).Length;
            var end = text.Length - Device.UniqueIdentifier.Length;
            // The first test rejects a text too short for both wrappers, which would make the
            // range throw.
            return end >= start && text.EndsWith(Device.UniqueIdentifier, StringComparison.Ordinal)
                ? text[start..end]
                : null;
        }
        catch (Exception exception) when (exception is FormatException or CryptoException)
        {
            // Broken Base64 gives a FormatException, and a wrong length or padding a
            // CryptoException; both count as no value.
            return null;
        }
    }

    public static void RemoveKey(string key) => Preferences.Delete(GetHashString(key));

    public static string Encrypt(string input) =>
        Convert.ToBase64String(Process(Encoding.UTF8.GetBytes(input), isEncrypting: true));

    public static string Decrypt(string input) =>
        Encoding.UTF8.GetString(Process(Convert.FromBase64String(input), isEncrypting: false));

    public static byte[] GetHash(string input)
    {
        var settings = SavingSettings.Current;
        return SHA1.HashData(
            Encoding.UTF8.GetBytes(settings.KeyPrefix + Device.UniqueIdentifier + input + settings.KeySuffix)
        );
    }

    public static string GetHashString(string inputString) => Convert.ToHexString(GetHash(inputString));

    private static string LengthOf(string key) => key.Length.ToString(CultureInfo.InvariantCulture);

    private static byte[] Process(byte[] bytes, bool isEncrypting)
    {
        var identifier = Device.UniqueIdentifier;
        var key = Encoding.UTF8.GetBytes(identifier[..10]);
        // RC2 works on blocks of 8 bytes, so the vector must have exactly 8. An identifier shorter
        // than 10 characters makes these ranges throw.
        var vector = Encoding.UTF8.GetBytes(identifier[^10..]).AsSpan(0, 8);
        var cipher = new PaddedBufferedBlockCipher(new CbcBlockCipher(new RC2Engine()), new Pkcs7Padding());
        cipher.Init(isEncrypting, new ParametersWithIV(new RC2Parameters(key, key.Length * 8), vector));
        return cipher.DoFinal(bytes);
    }
}
