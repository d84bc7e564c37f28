using System.Collections;
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Reading: the account's values go into the save store, except where this device has newer ones.</content>
public sealed partial class CloudSaving
{
    private const int KeysPerFrame = 8;

    private readonly RequestAttemptTimer _readAttemptTimer = new();

    private Action? _readComplete;

    // The state of the latest read.
    private int _unansweredTables;
    private int _unreadTables;
    private bool _readsAgain;

    public event Action? ReadComplete
    {
        add
        {
            if (IsReadComplete)
            {
                value?.Invoke();
            }
            else
            {
                _readComplete += value;
            }
        }
        remove => _readComplete -= value;
    }

    /// <summary>Whether this installation has read its account or no longer needs to.</summary>
    public static bool IsReadComplete => HasReadPlainValues && !Store.AreSecureValuesLost;

    public bool IsReading => _unansweredTables > 0;

    private static bool HasReadPlainValues =>
        // Installations of earlier versions can have both flags, although they have not read anything.
        Store.Load(ReadHasOccurredKey, false) && !Store.Load(ForceSyncRequestedKey, false);

    /// <summary>Whether this value need not be read from the account, even if others must be.</summary>
    private static bool HasRead(string key) => Store.IsSecure(key) ? IsReadComplete : HasReadPlainValues;

    private void ReadCloudData()
    {
        _readAttemptTimer.Dispose();
        _readsAgain = IsReading;
        if (IsReading)
        {
            return;
        }

        if (_sentKeys.Count > 0)
        {
            // The answer might still hold the old values, although the update is confirmed before it arrives.
            _readAttemptTimer.Start(ReadCloudData);
            return;
        }

        _unansweredTables = _unreadTables = _cloudKeys.Keys.Count;
        foreach (var table in _cloudKeys.Keys)
        {
            LogInfo("-CloudSaving- Read being performed for table: " + table.TableName);
            CloudRequest.Read(
                _configuration.TargetUrl,
                PublicId,
                new TableKey(table.TableName, []),
                ReadSuccess,
                ReadError
            );
        }
    }

    private void ReadSuccess(TableKey received)
    {
        if (!IsInternetReachableNow)
        {
            ReadError(s_unreachable);
            return;
        }

        Routines.Start(TakeIn(received));
    }

    /// <summary>Stores a received table over several frames.</summary>
    private IEnumerator TakeIn(TableKey received)
    {
        yield return null;
        var tableName = received.TableName;
        var keysOfAccount = received.SaveKeys.Select(static record => record.KeyName).ToHashSet();
        received.SaveKeys.RemoveAll(record => !TryResolve(tableName, record));
        LogInfo($"-CloudSaving- Read received a table key with values: {received}");
        LogInfo($"-CloudSaving- Saving cloud data to disk from table: {received}");
        for (var i = 0; i < received.SaveKeys.Count; i++)
        {
            if (i % KeysPerFrame == 0)
            {
                yield return null;
            }

            Merge(tableName, received.SaveKeys[i]);
        }

        // Values that were saved before cloud saving started have not been queued as changes.
        ForceSend(record => !keysOfAccount.Contains(record.KeyName), tableName);
        if (--_unreadTables == 0)
        {
            yield return CompleteRead();
        }

        EndTable();
    }

    /// <summary>Notifies each listener in a frame of its own, since it may have to reload its data.</summary>
    private IEnumerator CompleteRead()
    {
        Store.Save(ReadHasOccurredKey, true);
        Store.Save(ForceSyncRequestedKey, false);
        Store.AreSecureValuesLost = false;
        foreach (var handler in _readComplete?.GetInvocationList() ?? [])
        {
            yield return null;
            Listeners.Notify((Action)handler);
        }

        _readComplete = null;
        yield return null;
    }

    /// <summary>
    /// Completes a received record from the declarations, and declares its key if it only matches a pattern. Returns
    /// false for a record that cannot be used.
    /// </summary>
    private bool TryResolve(string tableName, KeyValue record)
    {
        var declared = FindDeclared(tableName, record.KeyName);
        var model = declared ?? FindPatternToLearn(FindTable(_cloudKeys.Keys, tableName)!, record.KeyName);
        if (model is null)
        {
            return record.Type != KeyValue.UnknownType;
        }

        record.IsEncrypted |= model.IsEncrypted;
        if (record.Type != KeyValue.UnknownType)
        {
            return true;
        }

        record.Type = model.Type;
        if (!CloudRequest.TryDecodeText(record))
        {
            Zazoriv.LogWarning(ZazorivTag, $"-CloudSaving- The account's text for {record.KeyName} cannot be read.");
            return false;
        }

        if (declared is null)
        {
            record.CancelRead = model.CancelRead;
            SaveWildcardKey(tableName, record);
            DeclareIfSecure(record);
        }

        return true;
    }

    /// <summary>Applies the rule of this class to a value from the account.</summary>
    private void Merge(string tableName, KeyValue received)
    {
        var key = received.KeyName;
        if (!Store.HasStored(key) || IsSent(key) && !HasRead(key))
        {
            RemoveExistingRequest(tableName, key);
            SaveLocally(tableName, received);
        }
        else if (!IsSent(key) && FindDeclared(tableName, key) is { } declared)
        {
            declared.Value = received.Value;
            if (!declared.IsDifferent(LoadLocalValue(declared)))
            {
                RemoveExistingRequest(tableName, key);
            }
        }
    }

    private void SaveLocally(string tableName, KeyValue received)
    {
        var (key, text, culture) = (received.KeyName, received.ValueText, CultureInfo.InvariantCulture);
        object? value = received.Type switch
        {
            KeyValue.IntType when int.TryParse(text, culture, out var whole) => whole,
            KeyValue.FloatType when float.TryParse(text, NumberStyles.Float, culture, out var number) => number,
            KeyValue.StringType => text,
            _ => null,
        };
        if (value is null)
        {
            return;
        }

        // Otherwise, saving the value would count as a change of this device.
        if (FindDeclared(tableName, key) is { } declared)
        {
            (declared.Undeclared, declared.ForceSend, declared.Value) = (false, false, KeyValue.TextOf(value));
        }

        DeclareIfSecure(received);
        MarkSent(key, true);
        Store.SaveBeforeQueued(key, value);
    }

    private void ReadError(CloudRequestError error)
    {
        if (error.IsServerFailure)
        {
            ReportHttpError(error, "read");
        }
        else if (error.IsTooLarge)
        {
            LogError($"-CloudSaving- Read error. URI/Payload too long/large. Error code: {error.ResponseCode}");
            ReportHttpError(error, "read");
        }
        else if (error.Status is null && !IsInternetReachableNow)
        {
            _onInternetReturn = ReadCloudData;
        }
        else if (error.Status is null or < 500)
        {
            _readsAgain = true;
        }

        EndTable();
    }

    private void EndTable()
    {
        if (--_unansweredTables > 0)
        {
            return;
        }

        if (_readsAgain && _readAttemptTimer.HasAttemptsLeft)
        {
            _readAttemptTimer.Start(ReadCloudData);
        }

        SendIfBatchIsFull();
    }
}
