using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Values by key in one JSON file whose signature also covers the device: a file that was edited, damaged or copied from
/// elsewhere is refused. It starts without values; load it first, because saving replaces the whole file.
/// </summary>
public sealed class SignedSaveFile : ISaveFile
{
    /// <summary>The names in the file.</summary>
    public static class Format
    {
        public static class Signed
        {
            public const string Key = "Signed";

            public static class Data
            {
                public const string Key = "Data";
            }

            public static class Version
            {
                public const string Key = "Version";
                public const int Value = 2;
            }
        }

        public static class Signature
        {
            public const string Key = "Signature";
        }
    }

    private static readonly UTF8Encoding s_encoding = new(encoderShouldEmitUTF8Identifier: true);

    private readonly string[] _salts;
    private Hashtable _content;

    public SignedSaveFile(string filePath, string[] salts)
    {
        FilePath = filePath;
        _salts = salts;
        _content = new Hashtable
        {
            [Format.Signed.Key] = new Hashtable
            {
                [Format.Signed.Data.Key] = new Hashtable(),
                [Format.Signed.Version.Key] = Format.Signed.Version.Value,
            },
        };
        Sign();
    }

    public event Action<SignedSaveFile>? FileLoaded;
    public event Action<SignedSaveFile>? FileSaved;
    public event Action<SignedSaveFile, string>? KeyRemoved;
    public event Action<SignedSaveFile, string>? ValueSet;

    public string FilePath { get; }

    /// <summary>Whether the content was loaded from, or saved to, a file with a valid signature.</summary>
    public bool IsTrusted { get; private set; }

    public int Version => SignedPart(_content)?.GetValue(Format.Signed.Version.Key, 0) ?? -1;

    /// <summary>The values; null only in a file that was signed without any.</summary>
    internal Hashtable? Data => DataOf(_content);

    /// <summary>Reads the file. If it is missing or contains no JSON object, nothing changes.</summary>
    /// <exception cref="InvalidSignatureException">The content does not match its signature.</exception>
    /// <exception cref="IOException">The file is there but cannot be read.</exception>
    public void Load()
    {
        if (ReadContentFromFile() is not { } content)
        {
            return;
        }

        var expected = ReadSignature(content);
        var signature = ComputeSignature(content);

        // Earlier versions did not sign what lists and tables contain.
        IsTrusted =
            CryptographicOperations.FixedTimeEquals(expected, signature)
            || CryptographicOperations.FixedTimeEquals(expected, ComputeSignature(content, signsContainers: false));
        if (!IsTrusted)
        {
            throw new InvalidSignatureException(signature, expected, DataOf(content)?.ToJson());
        }

        _content = content;
        FileLoaded?.Invoke(this);
    }

    /// <summary>Signs and writes all values. Always returns true; a failure throws.</summary>
    /// <exception cref="IOException">The file cannot be written; the old one is still there.</exception>
    public bool Save()
    {
        WriteContentToFile();
        IsTrusted = true;
        FileSaved?.Invoke(this);
        return true;
    }

    public bool ContainsKey(string key) => Data?.ContainsKey(key) ?? false;

    public float Load(string key, float defaultValue) => Load<float>(key, defaultValue);

    public int Load(string key, int defaultValue) => Load<int>(key, defaultValue);

    public string Load(string key, string defaultValue) => Load<string>(key, defaultValue);

    /// <summary>
    /// Sets a value. Lists and tables are copied, and are read back as <see cref="ArrayList"/> and
    /// <see cref="Hashtable"/>.
    /// </summary>
    /// <exception cref="ArgumentException">The value has no JSON form.</exception>
    public void Save(string key, object? val)
    {
        if (Data is not { } data)
        {
            return;
        }

        val = ToStoredForm(val);
        lock (data)
        {
            data[key] = val;
        }

        ValueSet?.Invoke(this, key);
    }

    public void Remove(string key)
    {
        if (Data is not { } data)
        {
            return;
        }

        bool wasThere;
        lock (data)
        {
            wasThere = data.Remove(key);
        }

        if (wasThere)
        {
            KeyRemoved?.Invoke(this, key);
        }
    }

    public void Clear() => SetSignedData([]);

    /// <summary>Replaces all values by those in the table.</summary>
    /// <exception cref="ArgumentException">A value has no JSON form; nothing has changed.</exception>
    public void SetSignedData(Hashtable table)
    {
        if (Data is not { } data)
        {
            return;
        }

        var values = table.Select(static entry => (entry.Key, ToStoredForm(entry.Value))).ToList();
        lock (data)
        {
            data.Clear();
            foreach (var (key, value) in values)
            {
                data[key] = value;
            }
        }
    }

    /// <summary>Signs the values, and returns what the file must hold.</summary>
    internal byte[] ToBytes()
    {
        Sign();
        return [.. s_encoding.Preamble, .. s_encoding.GetBytes(_content.ToJson()!)];
    }

    /// <summary>
    /// Returns a value as it will be read back from the file. Otherwise, it would not match its signature there.
    /// </summary>
    internal static object? ToStoredForm(object? value)
    {
        const long ExactInDouble = 1L << 53;
        return value switch
        {
            null or string or bool => value,
            int number => (double)number,
            float number when float.IsFinite(number) => (double)number,
            double number when double.IsFinite(number) => number,
            long number and >= -ExactInDouble and <= ExactInDouble => (double)number,
            // JSON has no numbers for infinity and NaN, and rounds large whole numbers.
            float or double or long or ulong => Convert.ToString(value, CultureInfo.InvariantCulture),
            Enum member => member.ToString("D"),
            _ => TavroJson.JSONEncode(value) is { } json
                ? TavroJson.JSONDecode(json)
                : throw new ArgumentException($"A {value.GetType()} cannot be saved, because it has no JSON form."),
        };
    }

    private static Hashtable? SignedPart(Hashtable content) => content[Format.Signed.Key] as Hashtable;

    private static Hashtable? DataOf(Hashtable content) => SignedPart(content)?[Format.Signed.Data.Key] as Hashtable;

    private static byte[]? ReadSignature(Hashtable content)
    {
        try
        {
            return content[Format.Signature.Key] is string { Length: > 0 } text ? Convert.FromBase64String(text) : null;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    public T Load<T>(string key, T defaultValue)
        where T : notnull => Data is { } data ? data.GetValue(key, defaultValue) ?? defaultValue : defaultValue;

    private void Sign()
    {
        lock (_content)
        {
            _content[Format.Signature.Key] = Convert.ToBase64String(ComputeSignature(_content));
        }
    }

    private byte[] ComputeSignature(Hashtable content, bool signsContainers = true) =>
        SHA256.HashData(Encoding.UTF8.GetBytes(PrepareHashInput(content, _salts, signsContainers)));

    /// <summary>
    /// Joins everything that the signature covers into one text, which does not depend on the device's language.
    /// </summary>
    private static string PrepareHashInput(Hashtable content, string[] salts, bool signsContainers)
    {
        var settings = SavingSettings.Current;
        var input = new StringBuilder(settings.SignaturePrefix);
        if (SignedPart(content) is { } signed)
        {
            input.Append(CultureInfo.InvariantCulture, $"{signed.GetValue(Format.Signed.Version.Key, 0)}");
        }

        if (DataOf(content) is { } data)
        {
            var keys = data.Keys;
            Array.Sort(keys, StringComparer.Ordinal);
            foreach (var key in keys)
            {
                var value = data[key];
                value = signsContainers && value is ArrayList or Hashtable ? TavroJson.JSONEncode(value) : value;
                input.Append(CultureInfo.InvariantCulture, $"{key}{value}");
            }
        }

        foreach (var salt in salts)
        {
            input.Append(salt);
        }

        return input.Append(settings.SignatureSuffix).ToString();
    }

    private Hashtable? ReadContentFromFile()
    {
        try
        {
            return File.Exists(FilePath) ? File.ReadAllText(FilePath).DecodeOrNull() as Hashtable : null;
        }
        catch (Exception exception)
        {
            throw new IOException($"Failed to read content from file (\"{FilePath}\")", exception);
        }
    }

    private void WriteContentToFile()
    {
        try
        {
            SafeFile.WriteBytes(FilePath, ToBytes());
        }
        catch (Exception exception)
        {
            throw new IOException($"Failed to write content to file (\"{FilePath}\")", exception);
        }
    }
}
