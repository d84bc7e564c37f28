using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Looks for the private user id where earlier versions kept it. The last one found is used.</summary>
internal static class LegacyDataConverter
{
    private const string LogTag = "UserData";
    private const string NetworkRecordKey = "TavroNetwork";
    private const string NetworkIdKey = "TavroID";

    public static void ConvertOldUserIdToNewFormat()
    {
        ConvertEncryptedKey();
        ConvertTavroNetworkHashtable();
        ConvertSharedPreferences();
    }

    private static void ConvertEncryptedKey()
    {
        var store = SaveManager.Instance;
        if (!store.ContainsEncryptedKey(TavroUserData.PrivateIdKey))
        {
            return;
        }

        store.AddEncryptedKey(TavroUserData.PrivateIdKey);
        var id = store.Load(TavroUserData.PrivateIdKey, "");
        store.Remove(TavroUserData.PrivateIdKey);
        Keep(id, "Private id taken from the old secure file.");
    }

    private static void ConvertTavroNetworkHashtable()
    {
        var record = SaveManager.Instance.Load(NetworkRecordKey, "");
        if (record.Length == 0 && Device.Platform == RuntimePlatform.Android)
        {
            record = TakeSharedPreference(NetworkRecordKey);
        }

        if (record.DecodeOrNull() is not Hashtable table || !table.ContainsKey(NetworkIdKey))
        {
            return;
        }

        Keep(table.GetValue(NetworkIdKey, ""), "Private id found in the network record and moved.");
        table.Remove(NetworkIdKey);
        SaveManager.Instance.Save(NetworkRecordKey, table.ToJson()!);
    }

    private static void ConvertSharedPreferences()
    {
        if (Device.Platform == RuntimePlatform.Android)
        {
            Keep(
                TakeSharedPreference(TavroUserData.PrivateIdKey),
                "Private id found in the shared preferences and moved."
            );
        }
    }

    private static string TakeSharedPreference(string key)
    {
        var text = GoogleBackupInterop.LoadTavroTelemetrySharedPreferencesValue(key);
        if (text is null or "" or "{}")
        {
            return "";
        }

        GoogleBackupInterop.RemoveTavroTelemetrySharedPreferencesKey(key);
        return text;
    }

    /// <summary>Saves a found id. An empty text is ignored, because it must not replace an id.</summary>
    private static void Keep(string? id, string message)
    {
        if (!string.IsNullOrEmpty(id))
        {
            Zazoriv.Log(LogTag, message);
            UserDataManager.SaveString(TavroUserData.PrivateIdKey, id);
        }
    }
}
