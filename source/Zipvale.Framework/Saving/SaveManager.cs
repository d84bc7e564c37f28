using System.Globalization;
using System.Numerics;
using System.Runtime.ExceptionServices;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The one key/value store of the program. Plain keys live in the preferences; those that a module declares secure live
/// in a signed file with a backup, or encrypted in the preferences while there is no such file.
/// </summary>
public sealed partial class SaveManager : SingletonComponent<SaveManager>
{
    public const string SaveFileDirectoryName = "SaveManager";
    public const string EncryptedSaveFileName = "appSaveFile";
    public const string SignedSaveFileExtension = ".ssf";
    public const string SignedSaveFileBackupExtension = ".ssfbackup";
    public const string SignedSaveFileDebugTag = "SignedSaveFile";

    internal const string FirstLaunchKey = "FirstLaunch";

    /// <summary>The secure key of <see cref="AreSecureValuesLost"/>.</summary>
    internal const string SecureValuesAreLostKey = "SecureValuesAreLost";

    /// <summary>
    /// The keys that were declared secure in this run. They outlive the store, because objects that are destroyed after
    /// it still save, into a new one.
    /// </summary>
    private static readonly HashSet<string> s_secureKeys = [];

    private readonly CloudStorage _cloudStorage = new();
    private readonly Queue<(string Key, object Value)> _queuedSaves = new();

    /// <summary>
    /// Keys whose values were moved into the signed file, which has not been written since. The old copies are kept
    /// until the file has been written.
    /// </summary>
    private readonly HashSet<string> _movingKeys = [];

    private readonly AutoSave _autoSave;

    private SignedSaveFile? _secureFile;

    /// <summary>
    /// Whether the file holds older values than those that were saved while it could not be used. Otherwise, these may come
    /// from defaults, because the account was not read for them.
    /// </summary>
    private bool _isFileOutdated;

    private bool _isBusy;
    private Action? _onLoad;

    static SaveManager() =>
        Application.WorldEmptied += static () =>
        {
            Loaded = false;
            s_secureKeys.Clear();
        };

    public SaveManager() => _autoSave = new AutoSave(WriteFileLater, SaveFiles.ReportFailedWrite);

    /// <summary>Raised when the secure file has been loaded, before <see cref="OnLoad"/>.</summary>
    public event Action? LoadImpl;

    /// <summary>Raised before everything is written, so that modules can save what they keep elsewhere.</summary>
    public event Action? SaveImpl;

    /// <summary>Raised when the store has been loaded. Holds each handler once, however often it is added.</summary>
    public event Action? OnLoad
    {
        add => _onLoad = _onLoad - value + value;
        remove => _onLoad -= value;
    }

    /// <summary>Whether the store was loaded in this run, so that values can be read.</summary>
    public static bool Loaded { get; private set; }

    /// <summary>Values that are read in place of stored ones.</summary>
    public Dictionary<string, object?> Overrides { get; } = [];

    /// <summary>
    /// Whether this is the first run. In the second run, this is also true until analytics has started.
    /// </summary>
    public bool IsFirstLaunch => Load(FirstLaunchKey, 1) > 0;

    /// <summary>The keys whose values have changed before cloud saving has started.</summary>
    internal HashSet<string> KeysSavedEarly { get; } = [];

    public bool IsCloudEnabled => SaveManagerTelemetry.CloudEnabled;

    public void Save(string key, int val, bool allowICloud = true) => SaveDirectly(key, val);

    public void Save(string key, float val, bool allowICloud = true) => SaveDirectly(key, val);

    public void Save(string key, string val, bool allowICloud = true) => SaveDirectly(key, val);

    public void Save(string key, bool val) => Save(key, val ? 1 : 0);

    public int Load(string key, int defaultValue) =>
        TryLoadOverride(key, out int value) ? value : LoadStored(key, defaultValue);

    public float Load(string key, float defaultValue) =>
        TryLoadOverride(key, out float value) ? value : LoadStored(key, defaultValue);

    public string Load(string key, string defaultValue) =>
        TryLoadOverride(key, out string? value) ? value! : LoadStored(key, defaultValue);

    /// <summary>Any number above 0 reads as true.</summary>
    public bool Load(string key, bool defaultValue) => Load(key, defaultValue ? 1 : 0) > 0;

    public bool TryLoadOverride<T>(string key, out T? value)
    {
        value = default;
        if (Overrides.Count == 0 || string.IsNullOrEmpty(key) || !Overrides.TryGetValue(key, out var found))
        {
            return false;
        }

        try
        {
            value = (T)Convert.ChangeType(found, typeof(T), CultureInfo.InvariantCulture)!;
            return value is not null;
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or OverflowException)
        {
            Zazoriv.LogWarningFormat(nameof(SaveManager), "Override {0} is invalid!", key);
            return false;
        }
    }

    /// <summary>A key that was declared secure counts as present, saved or not.</summary>
    public bool ContainsKey(string key) => s_secureKeys.Contains(key) || Preferences.Has(key);

    /// <summary>Whether the signed file holds the key, declared or not.</summary>
    public bool ContainsEncryptedKey(string key) => _secureFile?.ContainsKey(key) ?? false;

    /// <summary>
    /// Deletes the value, but not in the player's account. A secure key becomes a plain one, until it is declared again.
    /// </summary>
    public void Remove(string key)
    {
        DropQueued(key);
        if (s_secureKeys.Remove(key))
        {
            _secureFile?.Remove(key);
            _movingKeys.Remove(key);
            EncryptedPreferences.RemoveKey(key);
        }

        Preferences.Delete(key);
    }

    /// <summary>
    /// Makes a key secure for this run. A value that was kept elsewhere moves into the signed file, if there is one.
    /// </summary>
    public void AddEncryptedKey(string key)
    {
        if (s_secureKeys.Add(key) && _secureFile is not null)
        {
            MoveIntoFile(key, _secureFile);
        }
    }

    public void AddCloudKey(string key, bool useEncryption)
    {
        if (useEncryption)
        {
            AddEncryptedKey(key);
        }
    }

    /// <summary>
    /// Saves an int, a float, a bool or a string from any thread; any other value is dropped. Each frame stores one of
    /// these values; the rest are stored before the program ends. A value is dropped if its key is saved directly or
    /// removed in the meantime.
    /// </summary>
    public void SaveThreadSafe(string key, object val)
    {
        lock (_queuedSaves)
        {
            _queuedSaves.Enqueue((key, val));
        }
    }

    /// <summary>
    /// Loads the signed file, and raises <see cref="OnLoad"/>. If handlers fail, the others are called all the same, and
    /// then the caller gets the first exception.
    /// </summary>
    public void Load()
    {
        if (_isBusy)
        {
            return;
        }

        _isBusy = true;
        ExceptionDispatchInfo? failure = null;
        try
        {
            PrepareFile();
            Raise(LoadImpl, ref failure);
            Loaded = true;
            Raise(_onLoad, ref failure);
        }
        finally
        {
            _isBusy = false;
        }

        failure?.Throw();
    }

    /// <summary>
    /// Writes everything except what <see cref="SaveThreadSafe"/> has queued, and waits for the disk. Does nothing
    /// while a load or another save is running. Treats failing handlers as <see cref="Load()"/> does.
    /// </summary>
    public void Save()
    {
        if (_isBusy)
        {
            return;
        }

        _isBusy = true;
        ExceptionDispatchInfo? failure = null;
        try
        {
            PrepareFile();
            Raise(SaveImpl, ref failure);
            WriteFile();
            Preferences.Flush();
        }
        finally
        {
            _isBusy = false;
        }

        failure?.Throw();
    }

    /// <summary>Deletes all preferences, but not the signed file.</summary>
    public void Reset()
    {
        ClearPreferences();
        Load();
    }

    public void ClearPreferences() => Preferences.DeleteAll();

    /// <summary>Does nothing, because the device has no cloud storage of its own.</summary>
    public void PushCloudValues() { }

    /// <inheritdoc cref="PushCloudValues"/>
    public void SyncCloudService() => _cloudStorage.Sync();

    /// <inheritdoc cref="PushCloudValues"/>
    public void DebugClearCloudStorage() => _cloudStorage.ClearCloudAccount();

    /// <summary>
    /// Whether the secure values were lost with their file, and the account has not been read for them since. This is kept
    /// where they are, and so it is never older or newer.
    /// </summary>
    internal bool AreSecureValuesLost
    {
        // Earlier versions stored 1 or 0, and both mean that the values are lost.
        get => LoadStored(SecureValuesAreLostKey, $"{_secureFile is null}") != bool.FalseString;
        set => Save(SecureValuesAreLostKey, $"{value}");
    }

    /// <summary>Whether a key was declared secure in this run.</summary>
    internal bool IsSecure(string key) => s_secureKeys.Contains(key);

    /// <summary>Whether a value is saved, in the place where a load looks for it.</summary>
    internal bool HasStored(string key) =>
        !s_secureKeys.Contains(key) ? Preferences.Has(key)
        : _secureFile is not null ? _secureFile.ContainsKey(key)
        : EncryptedPreferences.GetValue(key) is not null;

    /// <summary>Loads a value without regard to <see cref="Overrides"/>.</summary>
    internal int LoadStored(string key, int defaultValue) => LoadNumber(key, defaultValue, Preferences.GetInt);

    /// <inheritdoc cref="LoadStored(string, int)"/>
    internal float LoadStored(string key, float defaultValue) => LoadNumber(key, defaultValue, Preferences.GetFloat);

    /// <inheritdoc cref="LoadStored(string, int)"/>
    internal string LoadStored(string key, string defaultValue) =>
        !s_secureKeys.Contains(key) ? Preferences.GetText(key, defaultValue)
        : _secureFile is not null ? _secureFile.Load(key, defaultValue)
        : EncryptedPreferences.GetValue(key) ?? defaultValue;

    /// <summary>
    /// Saves a value that is older than what <see cref="SaveThreadSafe"/> has queued for the same key.
    /// </summary>
    internal void SaveBeforeQueued<T>(string key, T value)
        where T : notnull
    {
        var cloud = CoreServices.Get<ICloudSaving>();
        if (cloud is null && !IsStored(key, value))
        {
            KeysSavedEarly.Add(key);
        }

        var isEncrypted = TrySaveSecurely(key, value);
        switch (value)
        {
            case int number:
                if (!isEncrypted)
                {
                    Preferences.SetInt(key, number);
                }

                cloud?.Save(key, number, isEncrypted);
                break;
            case float number:
                if (!isEncrypted)
                {
                    Preferences.SetFloat(key, number);
                }

                cloud?.Save(key, number, isEncrypted);
                break;
            default:
                var text = (string)(object)value;
                if (!isEncrypted)
                {
                    Preferences.SetText(key, text);
                }

                cloud?.Save(key, text, isEncrypted);
                break;
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        Application.Leaving += SaveEverything;
        AddEncryptedKey(SecureValuesAreLostKey);
        Load();
    }

    protected override void Clear()
    {
        _autoSave.Finish();
        if (Application.IsQuitting)
        {
            WriteLastChanges();
        }

        base.Clear();
        Application.Leaving -= SaveEverything;
        _secureFile = null;
    }

    protected override void Update()
    {
        base.Update();
        SaveNextQueued();
        _autoSave.Update();
    }

    /// <summary>Calls all handlers. The first exception of all is returned, and any other is logged.</summary>
    private static void Raise(Action? handlers, ref ExceptionDispatchInfo? failure)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception exception) when (failure is null)
            {
                failure = ExceptionDispatchInfo.Capture(exception);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    private void SaveDirectly<T>(string key, T value)
        where T : notnull
    {
        DropQueued(key);
        SaveBeforeQueued(key, value);
    }

    /// <summary>Drops what <see cref="SaveThreadSafe"/> has queued for this key, because it is out of date.</summary>
    private void DropQueued(string key)
    {
        lock (_queuedSaves)
        {
            for (var count = _queuedSaves.Count; count > 0; count--)
            {
                var queued = _queuedSaves.Dequeue();
                if (queued.Key != key)
                {
                    _queuedSaves.Enqueue(queued);
                }
            }
        }
    }

    /// <summary>Whether saving this value would change nothing.</summary>
    private bool IsStored<T>(string key, T value) =>
        HasStored(key)
        && value switch
        {
            int number => LoadStored(key, ~number) == number,
            float number => LoadStored(key, float.NaN) == number,
            string text => LoadStored(key, "") == text,
            _ => false,
        };

    private bool TrySaveSecurely<T>(string key, T value)
        where T : notnull
    {
        if (!s_secureKeys.Contains(key))
        {
            return false;
        }

        if (_secureFile is not null)
        {
            _secureFile.Save(key, value);
            return true;
        }

        var text = value is float number
            ? number.ToString("G7", CultureInfo.InvariantCulture)
            : Convert.ToString(value, CultureInfo.InvariantCulture)!;
        EncryptedPreferences.SetValue(key, text);

        // Deletes the plain value from before the key was declared, which is now out of date.
        Preferences.Delete(key);
        return true;
    }

    private T LoadNumber<T>(string key, T defaultValue, Func<string, T, T> loadPlain)
        where T : struct, INumber<T>
    {
        if (!s_secureKeys.Contains(key))
        {
            return loadPlain(key, defaultValue);
        }

        if (_secureFile is not null)
        {
            return _secureFile.Load<T>(key, defaultValue);
        }

        var text = EncryptedPreferences.GetValue(key);
        return T.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;
    }

    private void PrepareFile()
    {
        if (_secureFile is null && SaveFiles.Load() is { } file)
        {
            _isFileOutdated = !AreSecureValuesLost;
            _secureFile = file;
            file.ValueSet += OnFileChanged;
            file.KeyRemoved += OnFileChanged;
            foreach (var key in s_secureKeys)
            {
                MoveIntoFile(key, file);
            }
        }
    }

    /// <summary>
    /// Moves a value into the file that was saved before its key was declared secure, or while the file could not be used.
    /// </summary>
    private void MoveIntoFile(string key, SignedSaveFile file)
    {
        object? value = Preferences.TypeOf(key) switch
        {
            PreferenceType.Int => Preferences.GetInt(key),
            PreferenceType.Float => Preferences.GetFloat(key),
            PreferenceType.Text => Preferences.GetText(key),
            _ => EncryptedPreferences.GetValue(key),
        };
        if (value is null)
        {
            return;
        }

        _movingKeys.Add(key);
        if (_isFileOutdated || Preferences.Has(key) || !file.ContainsKey(key))
        {
            file.Save(key, value);
        }
    }

    private void OnFileChanged(SignedSaveFile file, string key) => _autoSave.IsChanged = true;

    private Task WriteFileLater()
    {
        if (_secureFile is null)
        {
            WriteFile();
            return Task.CompletedTask;
        }

        var writing = SaveFiles.WriteLater(_secureFile);
        if (_movingKeys.Count > 0)
        {
            // Moved values must now be deleted from their old place, or the next start would replace newer values with
            // them. This is rare.
            Task.WaitAny(writing);
            if (writing.IsCompletedSuccessfully)
            {
                DeleteMovedValues();
            }
        }

        return writing;
    }

    private void WriteFile()
    {
        _autoSave.Finish();
        if (!SaveFiles.TryWrite(_secureFile))
        {
            return;
        }

        _autoSave.IsChanged = false;
        DeleteMovedValues();
    }

    /// <summary>Deletes the values that have moved into the file from their old place.</summary>
    private void DeleteMovedValues()
    {
        foreach (var key in _movingKeys)
        {
            Preferences.Delete(key);
            EncryptedPreferences.RemoveKey(key);
        }

        _movingKeys.Clear();
    }

    private void SaveEverything()
    {
        while (SaveNextQueued()) { }

        Save();
    }

    /// <summary>Writes what other components have saved while they were destroyed.</summary>
    private void WriteLastChanges()
    {
        while (SaveNextQueued()) { }

        if (_autoSave.IsChanged)
        {
            WriteFile();
        }
    }

    private bool SaveNextQueued()
    {
        (string Key, object Value) next;
        lock (_queuedSaves)
        {
            if (!_queuedSaves.TryDequeue(out next))
            {
                return false;
            }
        }

        switch (next)
        {
            case (null, _):
                break;
            case (_, int number):
                SaveBeforeQueued(next.Key, number);
                break;
            case (_, float number):
                SaveBeforeQueued(next.Key, number);
                break;
            case (_, bool flag):
                SaveBeforeQueued(next.Key, flag ? 1 : 0);
                break;
            case (_, string text):
                SaveBeforeQueued(next.Key, text);
                break;
        }

        return true;
    }
}
