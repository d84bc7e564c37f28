namespace Zipvale.Framework;

/// <content>
/// Sending: changes wait in pending tables, and count as sent only once the server has confirmed them. A table has one
/// update under way at most, so that an older value never overtakes a newer one.
/// </content>
public sealed partial class CloudSaving
{
    private readonly List<TableKey> _keysToSend = [];

    /// <summary>Tables that were sent and are not confirmed yet.</summary>
    private readonly List<TableKey> _sentKeys = [];

    /// <summary>
    /// How many changes an update may contain, by the name of a table that was too large for the server. This number is
    /// halved until the update is accepted, so that a value that is too large by itself does not hold up the others.
    /// </summary>
    private readonly Dictionary<string, int> _updateLimits = [];

    private AutoTimer? _batchTimer;

    /// <summary>
    /// How many changes are waiting to be sent. Reaching <see cref="CloudConfiguration.BatchLimit"/> sends them, and so does
    /// setting a number that reaches it.
    /// </summary>
    public int CurrentBatchCount
    {
        get => _keysToSend.Sum(static table => table.SaveKeys.Count);
        set => SendIfBatchIsFull(value);
    }

    /// <summary>
    /// Sends this device's values, changed or not. Keys without a saved value are never sent, because their defaults
    /// would replace the account's values.
    /// </summary>
    /// <param name="sendExistingLocalData">Has no effect.</param>
    /// <param name="sendExistingRemoteData">
    /// Whether to send only the values of keys that the account contains.
    /// </param>
    public void ForceSyncLocalData(bool sendExistingLocalData, bool sendExistingRemoteData)
    {
        LogInfo(
            $"-CloudSaving- Forcing a sync of local data to the cloud. sendExistingLocalData: {sendExistingLocalData} sendExistingRemoteData: {sendExistingRemoteData}"
        );
        if (!sendExistingRemoteData)
        {
            ForceSend(static _ => true);
            return;
        }

        foreach (var table in _cloudKeys.Keys)
        {
            CloudRequest.Read(
                _configuration.TargetUrl,
                PublicId,
                table,
                remote => ForceSend(record => remote.ContainsKey(record.KeyName), remote.TableName),
                error =>
                {
                    LogError(
                        $"-CloudSaving- An error has occurred when reading data from table: {table.TableName} during the force sync process. Syncing all local data. Error: {error.ErrorMessage}"
                    );
                    ForceSend(static _ => true);
                }
            );
        }
    }

    private static bool IsSent(string key) => Store.Load(key + IsSentKeySuffix, true);

    private static void MarkSent(string key, bool isSent) => Store.Save(key + IsSentKeySuffix, isSent);

    private KeyValue? FindPending(string tableName, string key) => FindTable(_keysToSend, tableName)?.GetKeyValue(key);

    private void SendLastSessionChangedValues() => ForceSend(static record => !IsSent(record.KeyName));

    /// <summary>Queues the selected keys that have a saved value, of one table or of all.</summary>
    private void ForceSend(Predicate<KeyValue> isSelected, string? tableName = null)
    {
        foreach (var (table, record) in GetDeclaredRecords())
        {
            if (
                (tableName ?? table.TableName) == table.TableName
                && Store.HasStored(record.KeyName)
                && isSelected(record)
            )
            {
                record.ForceSend = true;
                if (FindPending(table.TableName, record.KeyName) is null)
                {
                    Queue(table.TableName, record, LoadLocalValue(record));
                }
            }
        }

        SendIfBatchIsFull();
    }

    private void AddUpdateRequest(string tableName, KeyValue record, object? value)
    {
        if (!Queue(tableName, record, value))
        {
            return;
        }

        // Only for a change. What is sent again may have outlived lost preferences, for which the account must be read.
        if (!IsUserValidated && record.CancelRead && !Store.Load(ReadHasOccurredKey, false))
        {
            LogInfo(
                "-CloudSaving- A force sync of data has been requested. A force sync will not occur if the user is new."
            );
            Store.Save(ForceSyncRequestedKey, true);
        }

        SendIfBatchIsFull();
    }

    /// <summary>Queues a change, or updates one that is already pending; returns whether the queue has grown.</summary>
    private bool Queue(string tableName, KeyValue record, object? value)
    {
        if (!record.CanBeUploaded)
        {
            record.ForceSend = false;
            return false;
        }

        if (FindPending(tableName, record.KeyName) is { } pending)
        {
            pending.Value = value;
            return false;
        }

        if (FindTable(_keysToSend, tableName) is not { } table)
        {
            _keysToSend.Add(table = new TableKey(tableName, []));
        }

        table.SaveKeys.Add(new KeyValue(record) { Value = value });
        MarkSent(record.KeyName, false);
        LogInfo(
            $"-CloudSaving- Key is different, marking for upload. Key: {record.KeyName} from value: {(record.Value is null ? "null" : record.ForLog(record.Value))} to value: {record.ForLog(value)} force send: {record.ForceSend}"
        );
        return true;
    }

    private void RemoveExistingRequest(string tableName, string key)
    {
        if (FindTable(_keysToSend, tableName) is not { } table || table.GetKeyValue(key) is not { } pending)
        {
            return;
        }

        table.SaveKeys.Remove(pending);
        if (table.SaveKeys.Count == 0)
        {
            _keysToSend.Remove(table);
        }

        MarkSent(key, FindTable(_sentKeys, tableName)?.ContainsKey(key) != true);
    }

    private void BatchTimerComplete(ITimer timer)
    {
        SendChangedValues();
        timer.Duration = _configuration.BatchTime;
        timer.Start();
    }

    private void SendIfBatchIsFull() => SendIfBatchIsFull(CurrentBatchCount);

    private void SendIfBatchIsFull(int count)
    {
        if (count >= _configuration.BatchLimit)
        {
            SendChangedValues();
        }
    }

    private void SendChangedValues()
    {
        if (_keysToSend.Count == 0)
        {
            return;
        }

        if (!IsUserValidated)
        {
            ValidateUser(SendChangedValues, null);
            return;
        }

        if (IsReading || !_isInternetReachable)
        {
            LogInfo(
                "-CloudSaving- Attempted to send changed values but send was cancelled. Details: "
                    + (IsReading ? "A read is in progress. " : "")
                    + (_isInternetReachable ? "" : "Internet is unreachable.")
            );
            return;
        }

        foreach (var table in _keysToSend.ToArray())
        {
            if (FindTable(_sentKeys, table.TableName) is null && _keysToSend.Remove(table))
            {
                Send(_updateLimits.TryGetValue(table.TableName, out var limit) ? TakeFirst(table, limit) : table);
            }
        }
    }

    /// <summary>Returns a table with the first changes. The others stay pending.</summary>
    private TableKey TakeFirst(TableKey table, int count)
    {
        if (table.SaveKeys.Count <= count)
        {
            return table;
        }

        _keysToSend.Add(new TableKey(table.TableName, table.SaveKeys[count..]));
        return new TableKey(table.TableName, table.SaveKeys[..count]);
    }

    private void Send(TableKey table)
    {
        _sentKeys.Add(table);
        foreach (var record in table.SaveKeys)
        {
            var declared = FindDeclared(table.TableName, record.KeyName)!;
            (declared.ForceSend, declared.Value) = (false, record.Value);
        }

        LogTable("Sending cloud save data to server. Data is: ", table);
        CloudRequest.Update(
            _configuration.TargetUrl,
            PublicId,
            PrivateId,
            _configuration.AccountTable,
            table,
            _ => UpdateSuccess(table),
            UpdateError
        );
    }

    private void UpdateSuccess(TableKey table)
    {
        _sentKeys.Remove(table);
        foreach (var record in table.SaveKeys)
        {
            MarkSent(record.KeyName, FindPending(table.TableName, record.KeyName) is null);
        }

        LogTable("Cloud save data successfully sent to server. Data sent was: ", table);
        if (_updateLimits.ContainsKey(table.TableName))
        {
            SendChangedValues();
        }
        else
        {
            SendIfBatchIsFull();
        }
    }

    /// <summary>
    /// The changes are sent again with the next batch. After a server failure, and for a value that is too large by
    /// itself, they wait for the next run. Only what was too large together is sent again at once, in smaller updates.
    /// </summary>
    private void UpdateError(CloudRequestError error)
    {
        var table = error.TableKeyUsed!;
        _sentKeys.Remove(table);
        if (error.IsServerFailure)
        {
            ReportHttpError(error, "update");
        }
        else if (error.IsTooLarge)
        {
            LogError("-CloudSaving- Update error. URI/Payload too long/large.");
            ReportHttpError(error, "update");
        }

        var isQueuedAgain = error.Status is null or < 500 && !(error.IsTooLarge && table.SaveKeys.Count == 1);
        foreach (var record in table.SaveKeys)
        {
            // What the account holds is unknown now, so no value counts as unchanged.
            var declared = FindDeclared(table.TableName, record.KeyName)!;
            declared.ForceSend = true;
            if (isQueuedAgain && FindPending(table.TableName, record.KeyName) is null)
            {
                Queue(table.TableName, declared, record.Value);
            }
        }

        if (error.IsTooLarge)
        {
            _updateLimits[table.TableName] = Math.Max(table.SaveKeys.Count / 2, 1);
            SendChangedValues();
        }
    }

    private void LogTable(string message, TableKey table)
    {
        if (_logger.DisplayLogs)
        {
            _logger.Log(message + table.ToString());
        }
    }
}
