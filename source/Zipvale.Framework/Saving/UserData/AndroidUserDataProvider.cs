using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps user data in the save store, together with lists of the keys that the device's backup must add and remove.
/// </summary>
public sealed class AndroidUserDataProvider : IUserDataProvider
{
    private const string BackupKeys = "PersistentDataAndroidBackupKeys";
    private const string RemovedKeys = "PersistentDataAndroidBackupRemovedKeys";
    private const string LastEditTime = "PersistentDataAndroidBackupLastEditTime";
    private const string LogTag = "UserData";

    public void SaveString(string key, string? value)
    {
        value ??= "";
        if (LoadString(key) == value)
        {
            return;
        }

        SaveManager.Instance.Save(key, value);
        RemoveGoogleBackupKey(key, RemovedKeys);
        AddGoogleBackupKey(key, BackupKeys);
        GoogleBackupInterop.BackupDataChanged();
    }

    public string LoadString(string key) => SaveManager.Instance.Load(key, "");

    public void Remove(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return;
        }

        SaveManager.Instance.Remove(key);
        RemoveGoogleBackupKey(key, BackupKeys);
        AddGoogleBackupKey(key, RemovedKeys);
        GoogleBackupInterop.BackupDataChanged();
    }

    private static void AddGoogleBackupKey(string keyToAdd, string saveManagerKey)
    {
        var list = SaveManager.Instance.Load(saveManagerKey, "");
        if (!list.Split(',').Contains(keyToAdd))
        {
            list = list.Length == 0 ? keyToAdd : $"{list},{keyToAdd}";
            SaveManager.Instance.Save(saveManagerKey, list);
            Zazoriv.Log(
                LogTag,
                $"Added \"{keyToAdd}\" to SaveManager key: \"{saveManagerKey}\". Final result is: \"{list}\""
            );
        }

        UpdateLastEditTime();
    }

    private static void RemoveGoogleBackupKey(string keyToRemove, string saveManagerKey)
    {
        var keys = SaveManager.Instance.Load(saveManagerKey, "").Split(',').ToList();
        if (!keys.Remove(keyToRemove))
        {
            return;
        }

        var list = string.Join(',', keys);
        Zazoriv.Log(
            LogTag,
            $"Removed \"{keyToRemove}\" from SaveManager key: \"{saveManagerKey}\". Final result is: \"{list}\""
        );
        SaveManager.Instance.Save(saveManagerKey, list);
        UpdateLastEditTime();
    }

    private static void UpdateLastEditTime() =>
        SaveManager.Instance.Save(
            LastEditTime,
            new DateTimeOffset(Time.UtcNow).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture)
        );
}
