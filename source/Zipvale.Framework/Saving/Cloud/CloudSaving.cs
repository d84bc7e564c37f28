using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps the declared keys of the save store in step with the player's account. An installation reads an already
/// existing account once, and adds what that lacks. From then on, it only sends its changes, in batches, unless its
/// files are damaged.
/// </summary>
/// <remarks>
/// One rule decides whose value counts. A value that was not sent yet stays, because it is newer than the account's. Any
/// other is replaced by the account's, unless the account was read for it before. Whether it was sent, and whether the
/// account was read for it, is kept where the value is, and so it is lost with it.
/// </remarks>
public sealed partial class CloudSaving : ICloudSaving, IDisposable
{
    public const string ZazorivTag = "CloudSaving";
    public const string SaveKeysPath = "CloudSaving/CloudSaveKeys";

    /// <summary>
    /// Appended to a declared key to get the key of a saved flag, which is false while the account may lack the latest
    /// value.
    /// </summary>
    public const string IsSentKeySuffix = "IsSent";

    /// <summary>Seconds by which the wait grows after each failure, up to <see cref="MaxRequestAttemptTime"/>.</summary>
    public const float TimeBetweenRequestAttempts = 5;
    public const float MaxRequestAttemptTime = 60;

    /// <summary>
    /// The key of a saved flag that allows a device without an account to request one. The configuration server can set
    /// the flag.
    /// </summary>
    public const string ActivationKey = "com.tavro.saving.cloud.CloudSavingActive";

    internal const string ReadHasOccurredKey = "CloudSaveReadHasOccurred";
    internal const string ForceSyncRequestedKey = "CloudSavingForceSyncRequested";

    private static readonly CloudRequestError s_unreachable = new(
        "Unreachable Internet",
        HttpOutcome.ConnectionError,
        0
    );

    private readonly CloudSavingLogger _logger = new(ZazorivTag);

    private bool _initialized;
    private bool _isInternetReachable;

    /// <summary>What has failed without internet, and is tried again when that returns.</summary>
    private Action? _onInternetReturn;

    private CloudConfiguration _configuration = null!;

    /// <summary>A working copy of the declarations, with learnt keys and the values that the account is thought to hold.</summary>
    private CloudKeys _cloudKeys = null!;

    private static SaveManager Store => SaveManager.Instance;

    private static string PublicId => CloudUserData.Instance.PublicId;

    private static string PrivateId => TavroUserData.Instance.PrivateId;

    private static bool IsInternetReachableNow => TavroInternetReachability.Instance.IsInternetReachable;

    public void Initialize(Action? onInitialized, Action? initializationFailed)
    {
        if (!_initialized)
        {
            var declarations = Resources.Load<CloudKeys>(SaveKeysPath);
            if (declarations == null)
            {
                LogError("Unable to locate the CloudKeys which should be in the resources folder: " + SaveKeysPath);
                initializationFailed?.Invoke();
                return;
            }

            Start(declarations);
        }

        onInitialized?.Invoke();
    }

    public void Save(string key, int value, bool isEncrypted) => DetectCloudKey(key, value);

    public void Save(string key, float value, bool isEncrypted) => DetectCloudKey(key, value);

    public void Save(string key, string value, bool isEncrypted) => DetectCloudKey(key, value);

    /// <summary>
    /// Stops without waiting for the server. Changes that it has not confirmed are marked in the save store and sent by
    /// the next run.
    /// </summary>
    public void Dispose()
    {
        Application.WorldEmptied -= Dispose;
        _batchTimer?.Dispose();
        _validationAttemptTimer.Dispose();
        _readAttemptTimer.Dispose();
        EngineObject.DestroyNow(_configuration);
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= OnInternetReachabilityChanged;
        }
    }

    /// <summary>Whether a key belongs to the player's account, even before cloud saving has started.</summary>
    internal static bool IsDeclared(string key) =>
        Resources
            .Load<CloudKeys>(SaveKeysPath)
            ?.Keys.Any(table => table.ContainsKey(key) || table.GetWildcardKeyValue(key) is not null)
        ?? false;

    private static void LogInfo(string message) => Zazoriv.Log(ZazorivTag, message);

    private static void LogError(string message) => Zazoriv.LogError(ZazorivTag, message);

    private static void ReportHttpError(CloudRequestError error, string location) =>
        TavroTelemetry.LogEvent(
            "CloudSavingHttpError",
            new Dictionary<string, string>
            {
                ["http_error_code"] = error.ResponseCode.ToString(CultureInfo.InvariantCulture),
                ["location"] = location,
            }
        );

    private static string LoadLocalValue(KeyValue record) =>
        record.Type switch
        {
            KeyValue.IntType => KeyValue.TextOf(Store.LoadStored(record.KeyName, 0)),
            KeyValue.FloatType => KeyValue.TextOf(Store.LoadStored(record.KeyName, 0f)),
            _ => Store.LoadStored(record.KeyName, ""),
        };

    /// <summary>
    /// Declares a secure key in the store, and the key of its mark. A value and its mark are thus kept, and lost, together.
    /// </summary>
    private static void DeclareIfSecure(KeyValue record)
    {
        if (record.IsEncrypted || Store.IsSecure(record.KeyName))
        {
            Store.AddEncryptedKey(record.KeyName);
            var isSent = IsSent(record.KeyName);
            Store.AddEncryptedKey(record.KeyName + IsSentKeySuffix);
            if (!isSent)
            {
                // Without a signed file, a mark that an earlier version has kept in the preferences would be ignored.
                MarkSent(record.KeyName, false);
            }
        }
    }

    private void Start(CloudKeys declarations)
    {
        _isInternetReachable = IsInternetReachableNow;
        TavroInternetReachability.Instance.ReachabilityChanged += OnInternetReachabilityChanged;
        LoadUserData();
        _cloudKeys = DataAsset.Copy(declarations);

        _configuration = DynamicConfiguration.Create<CloudConfiguration>();
        _configuration.ServerResponseReceived += OnConfigurationUpdated;
        _configuration.Load();
        ValidateUser(null, null);

        AddICloudKeys();
        LoadWildcardKeys();
        UpdateLocalTable();
        SendLastSessionChangedValues();
        _batchTimer = new AutoTimer(_configuration.BatchTime);
        _batchTimer.Completed += BatchTimerComplete;
        _batchTimer.Start();
        Application.WorldEmptied += Dispose;
        _initialized = true;
    }

    /// <summary>Loads the public and the private id, unless they are already known.</summary>
    private static void LoadUserData()
    {
        if (!CloudUserData.IsInstanceNull)
        {
            CloudUserData.Instance.Load();
        }

        CloudUserData.PrewarmInstance();
        TavroUserData.Instance.Load();
    }

    private void AddICloudKeys()
    {
        foreach (var key in _cloudKeys.ICloudKeys)
        {
            Store.AddCloudKey(key.KeyName, key.IsEncrypted);
        }
    }

    private void LoadWildcardKeys()
    {
        var learnt = LearntKeys.Load();
        foreach (var table in _cloudKeys.Keys)
        {
            foreach (var key in learnt.GetValueOrDefault(table.TableName) ?? [])
            {
                if (!table.ContainsKey(key) && table.GetWildcardKeyValue(key) is { } wildcard)
                {
                    table.SaveKeys.Add(CreateLearntRecord(wildcard, key));
                }
            }
        }
    }

    /// <summary>
    /// Records this device's values, and marks those that were saved earlier in this run as not sent. Until the account has
    /// been read for them, they may only be defaults, and so they yield to it.
    /// </summary>
    private void UpdateLocalTable()
    {
        foreach (var key in Store.KeysSavedEarly.ToArray())
        {
            FindOrLearn(key);
        }

        foreach (var (_, record) in GetDeclaredRecords())
        {
            var key = record.KeyName;
            DeclareIfSecure(record);
            record.Undeclared = !Store.HasStored(key);
            record.Value = LoadLocalValue(record);
            if (Store.KeysSavedEarly.Contains(key) && HasRead(key))
            {
                MarkSent(key, false);
            }
        }
    }

    /// <summary>Returns all records except patterns. This is a copy, because saving a value can add records.</summary>
    private List<(TableKey Table, KeyValue Record)> GetDeclaredRecords()
    {
        var records = new List<(TableKey, KeyValue)>();
        foreach (var table in _cloudKeys.Keys)
        {
            foreach (var record in table.SaveKeys)
            {
                if (!record.IsWildcard)
                {
                    records.Add((table, record));
                }
            }
        }

        return records;
    }

    private static TableKey? FindTable(IReadOnlyList<TableKey> tables, string tableName)
    {
        for (var i = 0; i < tables.Count; i++)
        {
            if (tables[i].TableName == tableName)
            {
                return tables[i];
            }
        }

        return null;
    }

    private KeyValue? FindDeclared(string tableName, string key)
    {
        foreach (var table in _cloudKeys._tableKeys)
        {
            if (table.TableName == tableName && table.GetKeyValue(key) is { } record)
            {
                return record;
            }
        }

        return null;
    }

    /// <summary>
    /// Queues a saved value if its key is declared or matches a pattern. Every save of the program calls this method,
    /// so it allocates nothing for other keys, as long as no table has patterns.
    /// </summary>
    private void DetectCloudKey<T>(string key, T value)
    {
        if (FindOrLearn(key) is var (table, record))
        {
            CheckType<T>(record, key);
            OnDeclaredKeySaved(table, record, KeyValue.TextOf(value));
        }
    }

    /// <summary>
    /// Returns the record of a declared key. A key that only matches a pattern is learnt. Null for any other key.
    /// </summary>
    private (TableKey Table, KeyValue Record)? FindOrLearn(string key)
    {
        foreach (var table in _cloudKeys._tableKeys)
        {
            if (table.GetKeyValue(key) is { IsWildcard: false } record)
            {
                return (table, record);
            }

            if (FindPatternToLearn(table, key) is { } wildcard)
            {
                var learnt = CreateLearntRecord(wildcard, key);
                SaveWildcardKey(table.TableName, learnt);
                return (table, learnt);
            }
        }

        return null;
    }

    private static void CheckType<T>(KeyValue declaration, string key)
    {
        var type =
            typeof(T) == typeof(int) ? KeyValue.IntType
            : typeof(T) == typeof(float) ? KeyValue.FloatType
            : KeyValue.StringType;
        if (type != declaration.Type)
        {
            LogError(
                $"-CloudSaving- {key} is saved as {type} but declared as {declaration.Type}: other devices will not find its value."
            );
        }
    }

    private void OnDeclaredKeySaved(TableKey table, KeyValue record, string text)
    {
        if (!record.IsDifferent(text))
        {
            RemoveExistingRequest(table.TableName, record.KeyName);
            return;
        }

        if (record.Undeclared)
        {
            // The recorded value was only a default. It is forgotten, because saving the default later must not
            // withdraw this change.
            (record.Undeclared, record.Value) = (false, null);
        }

        AddUpdateRequest(table.TableName, record, text);
    }

    private static KeyValue? FindPatternToLearn(TableKey table, string key) =>
        !key.EndsWith(IsSentKeySuffix, StringComparison.Ordinal) && LearntKeys.CanHold(key)
            ? table.GetWildcardKeyValue(key)
            : null;

    private static KeyValue CreateLearntRecord(KeyValue wildcard, string key) =>
        new()
        {
            KeyName = key,
            Type = wildcard.Type,
            IsEncrypted = wildcard.IsEncrypted,
            CancelRead = wildcard.CancelRead,
        };

    private void SaveWildcardKey(string tableName, KeyValue record)
    {
        foreach (var table in _cloudKeys._tableKeys)
        {
            if (table.TableName == tableName && !table.ContainsKey(record.KeyName))
            {
                table.SaveKeys.Add(record);
            }
        }

        LearntKeys.Add(tableName, record.KeyName);
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        _configuration.ServerResponseReceived -= OnConfigurationUpdated;
        _logger.DisplayLogs = _configuration.DebugLogging;
        if (_configuration.Enabled)
        {
            CloudJson.WarmUp();
        }

        ValidateUser(null, null);
    }

    private void OnInternetReachabilityChanged(bool isReachable)
    {
        _isInternetReachable = isReachable;
        if (isReachable)
        {
            var next = _onInternetReturn ?? SendChangedValues;
            _onInternetReturn = null;
            next();
        }
    }
}
