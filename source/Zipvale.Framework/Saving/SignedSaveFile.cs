using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Values by key in one JSON file whose signature also covers the device: a file that was edited, damaged or copied from
/// elsewhere is refused.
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
        IsTrusted = expected is not null && CryptographicOperations.FixedTimeEquals(expected, signature);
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

    public void Save(string key, object? val)
    {
        if (Data is not { } data)
        {
            return;
        }

        lock (data)
        {
            data[key] = val switch
            {
                // JSON has no numbers for infinity and NaN, so the values that are read back would not match the
                // signature.
                float number when !float.IsFinite(number) => number.ToString(CultureInfo.InvariantCulture),
                float number => (double)number,
                _ => val,
            };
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
    public void SetSignedData(Hashtable table)
    {
        if (Data is not { } data)
        {
            return;
        }

        lock (data)
        {
            data.Clear();
            foreach (var (key, value) in table)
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

    private byte[] ComputeSignature(Hashtable content) =>
        SHA256.HashData(Encoding.UTF8.GetBytes(PrepareHashInput(content, _salts)));

    /// <summary>
    /// Joins everything that the signature covers into one text, which does not depend on the device's language.
    /// </summary>
    private static string PrepareHashInput(Hashtable content, string[] salts)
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
                // An int is read back from the file as a double; both give the same text here.
                input.Append(CultureInfo.InvariantCulture, $"{key}{data[key]}");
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
