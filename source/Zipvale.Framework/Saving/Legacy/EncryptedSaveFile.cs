using System.Globalization;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The save file of older versions: plain JSON, despite its name, with a hash file beside it everywhere but on Android.
/// It starts without values; load it first, because every change replaces the whole file.
/// </summary>
public sealed class EncryptedSaveFile(string filePath, string filename) : ISaveFile
{
    public const string Extension = ".tsesf";

    private const string HashExtension = ".sfh";
    private const string Tag = nameof(EncryptedSaveFile);
    private const string JavaClassName = "com.tavro.saving.Saving";
    private const string CopyFolder = ".TavroGameFiles";
    private const string CopyName = "Data";

    private Hashtable _data = [];

    /// <summary>Set once the file was found in the external folder.</summary>
    private string? _externalFolder;

    /// <summary>
    /// Whether the file exists but contains no JSON object. Such a file is renamed before a new one is written.
    /// </summary>
    private bool _isDamaged;

    public EncryptedSaveFile(string filename)
        : this("AppSaveFile", filename) { }

    public bool UseUniqueIdentifier { get; set; } = SaveManager.UseUniqueIdentifierInEncryption;

    public string FilePath => Path.Combine(_externalFolder ?? InternalFolder, filename + Extension);

    internal bool IsOnAndroid { get; init; } = Device.Platform == RuntimePlatform.Android;

    private string HashPath => Path.ChangeExtension(FilePath, HashExtension);

    private string InternalFolder => Path.Combine(GetPersistentDataPath(), filePath);

    private string? ExternalFolder =>
        IsOnAndroid && AndroidFileStorage.ExternalFilesPath is { Length: > 0 } files
            ? Path.Combine(files, filePath)
            : null;

    /// <summary>A file that holds no JSON object is logged and gives no values.</summary>
    /// <exception cref="InvalidSignatureException">The text does not match its hash.</exception>
    public void Load()
    {
        _externalFolder = null;
        var text = ReadSaveData();
        var values = text.DecodeOrNull() as Hashtable;
        _data = values ?? [];
        _isDamaged = values is null && File.Exists(FilePath);
        if (_isDamaged)
        {
            Zazoriv.LogWarning(Tag, $"{FilePath} is damaged and is left as it is.");
        }

        if (text.Length > 0 && !IsOnAndroid)
        {
            CheckHash(text);
        }
    }

    /// <summary>False when there is nothing to write, or when any of the files could not be written.</summary>
    public bool Save()
    {
        if (string.IsNullOrEmpty(filename) || _data.Count == 0)
        {
            return false;
        }

        var text = _data.ToJson()!;
        var isAccompanied = IsOnAndroid
            ? WriteCopy(text)
            : Attempt(
                SavingTelemetryEventType.HashWriteException,
                () => SafeFile.WriteBytes(HashPath, ComputeHash(text))
            );
        return Attempt(SavingTelemetryEventType.SaveFileWriteException, () => WriteSaveData(text)) && isAccompanied;
    }

    public void Save(string key, object? val)
    {
        _data[key] = SignedSaveFile.ToStoredForm(val);
        Save();
    }

    public void Remove(string key)
    {
        if (_data.Remove(key) && _data.Count == 0)
        {
            // An empty table is not written, so the file would bring the value back.
            Attempt(SavingTelemetryEventType.SaveFileWriteException, Delete);
            return;
        }

        Save();
    }

    public bool ContainsKey(string key) => _data.ContainsKey(key);

    public int Load(string key, int defaultValue) => LoadNumber(key, defaultValue);

    public float Load(string key, float defaultValue) => LoadNumber(key, defaultValue);

    public string Load(string key, string defaultValue) => TextOf(key) ?? defaultValue;

    public Hashtable CopyData() => new(_data);

    /// <summary>
    /// Deletes the file from both folders. Otherwise, the next load would find the remaining one and restore its old
    /// values.
    /// </summary>
    public void Delete()
    {
        foreach (var folder in new[] { InternalFolder, ExternalFolder }.Where(Directory.Exists))
        {
            File.Delete(Path.Combine(folder!, filename + Extension));
            File.Delete(Path.Combine(folder!, filename + HashExtension));
        }

        (_data, _isDamaged) = ([], false);
    }

    private string GetPersistentDataPath()
    {
        if (!IsOnAndroid)
        {
            return Application.DataFolder;
        }

        using var saving = new JavaClass(JavaClassName);
        return saving.Call<string?>("getPersistentDataPath") ?? Application.DataFolder;
    }

    private string ReadSaveData()
    {
        var text = File.Exists(FilePath) ? ReadText(FilePath) : "";
        if (text.Length == 0 && ExternalFolder is { } external)
        {
            text = ReadText(Path.Combine(external, filename + Extension));
            _externalFolder = text.Length > 0 ? external : null;
        }

        return text;
    }

    private static string ReadText(string path)
    {
        var text = "";
        Attempt(SavingTelemetryEventType.SaveFileReadException, () => text = File.ReadAllText(path));
        return text;
    }

    private void CheckHash(string text)
    {
        byte[]? expected = null;
        if (File.Exists(HashPath))
        {
            Attempt(SavingTelemetryEventType.HashReadException, () => expected = File.ReadAllBytes(HashPath));
        }

        var hash = ComputeHash(text);
        if (expected is null || !CryptographicOperations.FixedTimeEquals(hash, expected))
        {
            throw new InvalidSignatureException(hash, expected, text);
        }
    }

    private byte[] ComputeHash(string text)
    {
        var (settings, device) = (SavingSettings.Current, UseUniqueIdentifier ? Device.UniqueIdentifier : "");
        return SHA256.HashData(
            Encoding.Unicode.GetBytes(settings.SignaturePrefix + device + text + settings.SignatureSuffix)
        );
    }

    private void WriteSaveData(string text)
    {
        if (_isDamaged && File.Exists(FilePath))
        {
            SafeFile.SetAside(FilePath);
        }

        _isDamaged = false;
        SafeFile.WriteText(FilePath, text);
    }

    private static bool WriteCopy(string text)
    {
        try
        {
            using var saving = new JavaClass(JavaClassName);
            if (
                !AndroidFileStorage.IsExternalStorageWritable
                || saving.Call<bool>("createLocalFile", CopyFolder, CopyName, text)
            )
            {
                return true;
            }
        }
        catch (JavaException)
        {
            // Logged below, like a file that could not be created.
        }

        Zazoriv.LogErrorFormat(
            Tag,
            "Failed to create file (\"{0}\"). Check WRITE_EXTERNAL_STORAGE permission!",
            Path.Combine(CopyFolder, CopyName)
        );
        return false;
    }

    private static bool Attempt(SavingTelemetryEventType failure, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            SaveManagerTelemetry.LogException(Tag, failure, exception);
            return false;
        }
    }

    private string? TextOf(string key) =>
        _data[key] is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;

    private T LoadNumber<T>(string key, T defaultValue)
        where T : struct, INumber<T> =>
        T.TryParse(TextOf(key), NumberStyles.Any, CultureInfo.InvariantCulture, out var value)
        || T.TryParse(TextOf(key), NumberStyles.Any, CultureInfo.CurrentCulture, out value)
            ? value
            : defaultValue;
}
