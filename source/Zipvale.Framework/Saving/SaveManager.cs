using System.Diagnostics.CodeAnalysis;
using System.Globalization;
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
    /// Keys whose values are now in the signed file, which has not been written since. Until then, their copies elsewhere
    /// are kept.
    /// </summary>
    private readonly HashSet<string> _movingKeys = [];

    private readonly AutoSave _autoSave;

    /// <summary>
    /// Null for the whole run if the file could not be used when the store was created. Modules then have defaults in
    /// place of its values, and would save them into it.
    /// </summary>
    private SignedSaveFile? _secureFile;

    /// <summary>Whether the account was read in a run without the file.</summary>
    private bool _wasAccountReadWithoutFile;

    private bool _isBusy;
    private Action? _onLoad;

    static SaveManager() =>
        Application.WorldEmptied += static () =>
        {
            Loaded = false;
            s_secureKeys.Clear();
        };

    public SaveManager() => _autoSave = new AutoSave(WriteFileLater, SaveFiles.ReportFailedWrite);

    /// <summary>Raised when the store has been loaded, before <see cref="OnLoad"/>.</summary>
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

    /// <summary>
    /// Whether the secure values were lost with their file, or that cannot be used, and the account has not been read for them
    /// since. This is kept where they are, and so it is never older or newer.
    /// </summary>
    internal bool AreSecureValuesLost
    {
        // Earlier versions stored 1 or 0, and both mean that the values are lost.
        get => LoadStored(SecureValuesAreLostKey, (_secureFile is null).ToString()) != bool.FalseString;
        set
        {
            if (!value && _secureFile is not null)
            {
                // Without an entry, nothing in the file is lost. Earlier versions take any entry for a loss.
                _secureFile.Remove(SecureValuesAreLostKey);
            }
            else
            {
                Save(SecureValuesAreLostKey, value.ToString());
            }
        }
    }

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

        if (!TryConvert(found, out value))
        {
            Zazoriv.LogWarningFormat(nameof(SaveManager), "Override {0} is invalid!", key);
            return false;
        }

        return true;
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
        if (!s_secureKeys.Add(key))
        {
            return;
        }

        if (_secureFile is not null)
        {
            MoveIntoFile(key, _secureFile);
        }

        var mark = key + CloudSaving.IsSentKeySuffix;
        if (Preferences.Has(mark) && !HasStored(key) && CloudSaving.IsDeclared(key))
        {
            // An earlier version has kept the mark of a value that is lost. A default must not be sent in its place.
            Preferences.Delete(mark);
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
    /// Raises <see cref="LoadImpl"/> and <see cref="OnLoad"/>, so that modules load their values. If handlers fail, the
    /// others are called all the same, and then the caller gets the first exception.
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

    /// <summary>Whether a key was declared secure in this run.</summary>
    internal bool IsSecure(string key) => s_secureKeys.Contains(key);

    /// <summary>Whether a value is saved, in the place where a load looks for it.</summary>
    internal bool HasStored(string key) => Find(key) is not null;

    /// <summary>Loads a value without regard to <see cref="Overrides"/>.</summary>
    internal T LoadStored<T>(string key, T defaultValue)
        where T : notnull =>
        Find(key) switch
        {
            T value => value,
            // The secure places do not keep the types of numbers.
            string text when IsSecure(key) => ParseNumber<T>(text) is T number ? number : defaultValue,
            { } value when IsSecure(key) && TryConvert(value, out T? converted) => converted,
            _ => defaultValue,
        };

    /// <summary>
    /// Saves a value that is older than what <see cref="SaveThreadSafe"/> has queued for the same key.
    /// </summary>
    internal void SaveBeforeQueued<T>(string key, T value)
        where T : notnull
    {
        var before = Find(key);
        Put(key, value);
        var cloud = CoreServices.Get<ICloudSaving>();
        if (cloud is null && !Equals(Find(key), before))
        {
            KeysSavedEarly.Add(key);
        }

        switch (value)
        {
            case int number:
                cloud?.Save(key, number, IsSecure(key));
                break;
            case float number:
                cloud?.Save(key, number, IsSecure(key));
                break;
            case string text:
                cloud?.Save(key, text, IsSecure(key));
                break;
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        Application.Leaving += SaveEverything;
        AddEncryptedKey(SecureValuesAreLostKey);
        PrepareFile();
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

    /// <summary>Returns a saved value as it is kept in the place where it belongs, or null.</summary>
    private object? Find(string key) =>
        !IsSecure(key) ? Preferences.Find(key)
        : _secureFile is not null ? _secureFile.Data?[key]
        : EncryptedPreferences.GetValue(key);

    /// <summary>Saves a value in the place where it belongs.</summary>
    private void Put<T>(string key, T value)
        where T : notnull
    {
        if (!IsSecure(key))
        {
            Preferences.Set(key, value);
        }
        else if (_secureFile is not null)
        {
            _secureFile.Save(key, value);
        }
        else
        {
            var text = value is float number
                ? number.ToString("G7", CultureInfo.InvariantCulture)
                : Convert.ToString(value, CultureInfo.InvariantCulture)!;
            EncryptedPreferences.SetValue(key, text);

            // Deletes the plain value from before the key was declared, which is now out of date.
            Preferences.Delete(key);
        }
    }

    /// <summary>Reads a number in any form. A large float, for example, is stored as "1E+08" in the preferences.</summary>
    private static object? ParseNumber<T>(string text)
    {
        var culture = CultureInfo.InvariantCulture;
        return typeof(T) == typeof(int) && int.TryParse(text, NumberStyles.Any, culture, out var whole) ? whole
            : typeof(T) == typeof(float) && float.TryParse(text, NumberStyles.Any, culture, out var number) ? number
            : null;
    }

    private static bool TryConvert<T>(object? found, [NotNullWhen(true)] out T? value)
    {
        try
        {
            value = (T?)Convert.ChangeType(found, typeof(T), CultureInfo.InvariantCulture);
            return value is not null;
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or OverflowException)
        {
            value = default;
            return false;
        }
    }

    private void PrepareFile()
    {
        if (SaveFiles.Load() is { } file)
        {
            _wasAccountReadWithoutFile = !AreSecureValuesLost;
            _secureFile = file;
            file.ValueSet += OnFileChanged;
            file.KeyRemoved += OnFileChanged;
            foreach (var key in s_secureKeys)
            {
                MoveIntoFile(key, file);
            }

            if (_wasAccountReadWithoutFile)
            {
                // The entry for this has moved into the file, too, where earlier versions would take it for a loss.
                AreSecureValuesLost = false;
            }
        }
    }

    /// <summary>
    /// Moves a value into the file that was saved before its key was declared secure, or in a run without the file. The
    /// former replaces the file's own value, the latter only if that <see cref="IsOutdated"/>.
    /// </summary>
    private void MoveIntoFile(string key, SignedSaveFile file)
    {
        if ((Preferences.Find(key) ?? EncryptedPreferences.GetValue(key)) is not { } value)
        {
            return;
        }

        _movingKeys.Add(key);
        if (IsOutdated(key, file) || Preferences.Has(key) || !file.ContainsKey(key))
        {
            file.Save(key, value);
        }
    }

    /// <summary>
    /// Whether the file's value, or its mark from cloud saving, is older than one from a run without the file. That one may
    /// be based on a default, unless the account was read in that run and holds the key, which then has a mark. A change
    /// in the file that was never sent is not outdated.
    /// </summary>
    private bool IsOutdated(string key, SignedSaveFile file)
    {
        const string Suffix = CloudSaving.IsSentKeySuffix;
        var mark = key.EndsWith(Suffix, StringComparison.Ordinal) ? key : key + Suffix;
        return _wasAccountReadWithoutFile && EncryptedPreferences.HasKey(mark) && file.Load(mark, 1) > 0;
    }

    private void OnFileChanged(SignedSaveFile file, string key) => _autoSave.IsChanged = true;

    private Task WriteFileLater()
    {
        var writing = SaveFiles.WriteLater(_secureFile!);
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
