using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Gives each configuration its initial document, and requests the server's current one.</content>
public sealed partial class DataServerClient
{
    private const string VersionPreference = "CONFIG_VERSION";

    private static DataServerClientLocale s_locale = new();
    private static DataServerClientCache? s_cache;

    public static DataServerClientLocale Locale => s_locale;

    public static string ClientCountryCode => Locale.CountryCode;

    public static string ClientRegionCode => Locale.RegionCode;

    public static string CachePath => Path.Combine(Application.DataFolder, nameof(DataServerClient));

    public static DataServerClientCache Cache => s_cache ??= new DataServerClientCache(CachePath, Locale);

    /// <summary>
    /// Returns the initial document of a configuration. The callback gets the server's answer later; while offline, it
    /// gets the built-in document at once.
    /// </summary>
    public static JsonFile GetJsonFileForKey(string key, Action<DataServerRequest>? callback) =>
        GetJsonFileForKey(key, GetResourcesFilePath(key), callback);

    /// <inheritdoc cref="GetJsonFileForKey(string, Action{DataServerRequest}?)"/>
    public static JsonFile GetJsonFileForKey(string key, string? defaultPath, Action<DataServerRequest>? callback)
    {
        var file = LoadFile(key, GetFilePathForKey(key, defaultPath, callback));
        if (IsOffline)
        {
            callback?.Invoke(new DataServerRequest { Key = key, Data = file.ToJson() });
        }

        return file;
    }

    public static string? GetFilePathForKey(string key, Action<DataServerRequest>? callback) =>
        GetFilePathForKey(key, GetResourcesFilePath(key), callback);

    /// <summary>
    /// Returns the path of the initial document. The callback gets the server's answer; while offline it is not called.
    /// </summary>
    public static string? GetFilePathForKey(string key, string? defaultPath, Action<DataServerRequest>? callback)
    {
        if (IsOffline)
        {
            return defaultPath;
        }

        var path = defaultPath;
        var request = new DataServerRequest
        {
            Key = key,
            RequestCallback = callback,
            WriteToDisk = true,
        };
        var cached = Cache.Read(key);
        if (cached.Length > 0 && VerifyData(cached))
        {
            request.Hash = RequestHash(cached.HashtableFromJson());
            path = string.IsNullOrEmpty(defaultPath) ? defaultPath : Cache.GetFilePath(key);
        }

        Instance.QueueRequest(request);
        return path;
    }

    /// <summary>The server's last answer, else the built-in document, else null. Sends no request.</summary>
    public static JsonFile? CachedJsonFileForKey(string key) =>
        GetLocalFilePath(key) is { } path ? LoadFile(key, path) : null;

    /// <summary>The path of the server's last answer, if it is signed; else the built-in document.</summary>
    public static string? GetLocalFilePath(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return null;
        }

        var cached = Cache.Read(key);
        return cached.Length > 0 && VerifyData(cached) ? Cache.GetFilePath(key) : GetResourcesFilePath(key);
    }

    public static string? GetResourcesFilePath(string key) => JsonFile.DefaultPathWithKey(key, appendPlatform: true);

    public static string? GetCacheFilePath(DataServerClientCache? cache, string key) => cache?.GetFilePath(key);

    /// <summary>The path of a human-readable copy of the document, for testers.</summary>
    public static string? GetDebugFilePath(string key) => Path.ChangeExtension(Cache.GetFilePath(key), ".debug.json");

    public static void DeleteFromCache(string key) => Cache.Delete(key);

    /// <summary>Called by a configuration that cannot use its document. The next start gets the last good one.</summary>
    internal static void Refuse(string key, JsonFile document)
    {
        // Filters make a configuration read its document again, when the next one may already be in the cache.
        if (RequestHash(document.Values) == RequestHash(Cache.Read(key).DecodeOrNull() as Hashtable ?? []))
        {
            Cache.Refuse(key);
        }
    }

    /// <summary>
    /// Whether the European rules for personal data apply to a document, because of the player's current country or of
    /// any country for which an answer is cached. They also apply while the country is unknown.
    /// </summary>
    public static bool IsGdprComplianceRequired(string key) =>
        DataServerClientLocale.IsUnknownCountryCode(ClientCountryCode)
        || DataServerClientLocale.IsGDPRComplianceRequired(ClientCountryCode)
        || DataServerClientLocale.IsGdprComplianceRequired(Cache.GetUsedCountryCodes(key));

    /// <summary>
    /// Reads a document. For a cached one, the text whose signature was checked is used and not the file, which may
    /// have changed.
    /// </summary>
    private static JsonFile LoadFile(string key, string? path)
    {
        var file = DataAsset.Create<JsonFile>(file => file.FileKey = key);
        if (path is not null && path == Cache.GetFilePath(key))
        {
            file.ParseFromString(Cache.Read(key));
        }
        else
        {
            file.Initialize(path);
        }

        return file;
    }

    /// <summary>
    /// Deletes the cache after an update of the program, because the new version may need other documents.
    /// </summary>
    private static void ForgetOtherVersions()
    {
        if (Preferences.GetText(VersionPreference) != Application.Version)
        {
            Cache.Delete();
            Preferences.SetText(VersionPreference, Application.Version);
        }
    }
}
