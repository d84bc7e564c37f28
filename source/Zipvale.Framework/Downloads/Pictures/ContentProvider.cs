using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Fetches pictures and films by their address, and keeps them as files so that later runs need not fetch them.
/// </summary>
public sealed class ContentProvider
{
    /// <summary>
    /// If no more than this many bytes are free on the disk, nothing is written for the rest of the run.
    /// </summary>
    private const long LeastFreeSpace = 1_000_000;

    private readonly List<RequestInfo> _activeRequests = [];
    private readonly Dictionary<Uri, string> _localPaths = [];
    private bool _canSave = true;

    public event Action<CachedDownloadRequest>? DownloadCompleted;

    public event Action<CachedDownloadRequest>? DownloadFailed;

    public int TextureCount => _localPaths.Count;

    /// <summary>How many clients have requested a clean-up of the cache. Nothing is deleted for them yet.</summary>
    public int CleanupClientCount { get; private set; }

    /// <summary>
    /// Downloads a file, or completes synchronously if it is cached. The callback is also called after a failure, but
    /// may never be called if the disk is full.
    /// </summary>
    public void Download(string uri, Action? completed = null, CleanupCacheRequestInfo? cleanupCacheRequestInfo = null)
    {
        ArgumentNullException.ThrowIfNull(uri);
        var request = new CachedDownloadRequest(uri, null);
        cleanupCacheRequestInfo?.Uri = uri;
        _activeRequests.Add(new RequestInfo(request.RemoteUri, completed));
        request.Completed += OnRequestCompleted;
        request.Failed += OnRequestFailed;
        request.Send();
    }

    /// <summary>
    /// A new texture, which the caller destroys; null, with a warning, unless <see cref="Download"/> has succeeded for
    /// the address in this run.
    /// </summary>
    public Texture2D? GetTextureForRemoteUri(string? assetUri)
    {
        if (string.IsNullOrEmpty(assetUri))
        {
            return null;
        }

        if (!TryGetLocalPath(assetUri, out _))
        {
            Zazoriv.LogWarning(nameof(ContentProvider), assetUri);
        }

        return GetTextureForUri(assetUri);
    }

    /// <summary>
    /// A new texture, which the caller destroys; null unless <see cref="Download"/> has succeeded for the address in
    /// this run.
    /// </summary>
    public Texture2D? GetTextureForUri(string uri)
    {
        ArgumentException.ThrowIfNullOrEmpty(uri);
        return TryGetLocalPath(uri, out var path) ? LoadTexture(path) : null;
    }

    public bool IsAssetAvailable(string assetUri) => File.Exists(LocalPath(assetUri));

    /// <summary>Empty unless <see cref="Download"/> has succeeded for the address in this run.</summary>
    public string LocalPath(string assetUri) => TryGetLocalPath(assetUri, out var path) ? path : "";

    /// <summary>
    /// Returns a texture of 0 by 0 if the file is missing or not a picture. A cache file that is not a picture is
    /// deleted, so that it is fetched again.
    /// </summary>
    public Texture2D LoadTexture(string filePath)
    {
        ArgumentNullException.ThrowIfNull(filePath);
        return ReadTexture(filePath, isCacheFile: _localPaths.ContainsValue(filePath));
    }

    /// <summary>
    /// Like <see cref="LoadTexture"/>, but on a worker thread, and also for files that an earlier run cached. Never
    /// downloads.
    /// </summary>
    public static void LoadCachedTexture(string uri, Action<Texture2D> loaded)
    {
        var file = new CachedDownloadRequest(uri, null).CacheFile;
        MainThread.PostAfter(Task.Run(() => ReadTexture(file, isCacheFile: true)), reading => loaded(reading.Result));
    }

    /// <summary>
    /// Reads a cached film and its first picture on a worker thread. The callback gets null if the file is missing or
    /// not a film. A file that is not a film is deleted.
    /// </summary>
    public void LoadFilm(string uri, Action<(VideoClip Clip, Texture2D FirstPicture)?> loaded)
    {
        var file = LocalPath(uri);
        MainThread.PostAfter(Task.Run(() => LoadFilmFile(file)), reading => loaded(reading.Result));
    }

    public void RequiresCachedAssetCleanup() => CleanupClientCount++;

    public void QueueCachedAssetsCleanup(CleanupCacheRequestInfo cleanupCacheRequestInfo) =>
        ArgumentNullException.ThrowIfNull(cleanupCacheRequestInfo);

    private static Texture2D ReadTexture(string file, bool isCacheFile)
    {
        var texture = new Texture2D(0, 0) { Name = Path.GetFileName(file), Wrap = TextureWrap.Clamp };
        try
        {
            var isBroken =
                File.Exists(file)
                && (new FileInfo(file).Length > Texture2D.LargestFile || !texture.LoadPicture(File.ReadAllBytes(file)));
            if (isBroken && isCacheFile)
            {
                Zazoriv.LogWarning(nameof(ContentProvider), $"{texture.Name} is no picture that can be shown.");
                File.Delete(file);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Zazoriv.LogWarning(nameof(ContentProvider), exception.Message);
        }

        return texture;
    }

    private static (VideoClip, Texture2D)? LoadFilmFile(string file)
    {
        try
        {
            if (!File.Exists(file))
            {
                return null;
            }

            if (ReadFilm(file).OrNull() is { } clip && clip.ReadFirstPicture().OrNull() is { } picture)
            {
                clip.Name = Path.GetFileNameWithoutExtension(file);
                return (clip, picture);
            }

            Zazoriv.LogWarning(nameof(ContentProvider), $"{Path.GetFileName(file)} is no film that can be shown.");
            File.Delete(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Zazoriv.LogWarning(nameof(ContentProvider), exception.Message);
        }

        return null;
    }

    private static VideoClip? ReadFilm(string file)
    {
        try
        {
            return VideoClip.Read(file)();
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    private static long GetAvailableFreeSpace() => CoreServices.Get<IHardwareService>().FreeSpace() ?? 0;

    private static void LogTelemetryEvent(string eventName, Dictionary<string, string> parameters) =>
        TavroTelemetry.LogDebug(eventName, parameters);

    private static void SaveToDisk(CachedDownloadRequest request)
    {
        if (request.DownloadedBytes is not { Length: > 0 } bytes || request.CacheFile.Length == 0)
        {
            return;
        }

        try
        {
            SafeFile.WriteCache(request.CacheFile, bytes);
            Zazoriv.LogFormat(nameof(ContentProvider), "Saved {0}", request.RemoteUri);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Zazoriv.LogWarning(nameof(ContentProvider), $"{request.RemoteUri} cannot be saved: {exception.Message}");
        }
    }

    private bool TryGetLocalPath(string address, [NotNullWhen(true)] out string? path)
    {
        path = null;
        return Uri.TryCreate(address, UriKind.Absolute, out var uri) && _localPaths.TryGetValue(uri, out path);
    }

    private void OnRequestCompleted(CachedDownloadRequest request)
    {
        _localPaths[request.RemoteUri] = request.CacheFile;
        CheckRequestCompleted(request);
        Listeners.Notify(DownloadCompleted, request);
    }

    private void OnRequestFailed(CachedDownloadRequest request)
    {
        var wasSaving = _canSave;
        CheckRequestCompleted(request);
        Zazoriv.LogWarning(nameof(ContentProvider), request.RemoteUri.ToString());
        if (!wasSaving)
        {
            Listeners.Notify(TryRemoveRequestInfo(request)?.Completed);
        }

        LogTelemetryEvent(
            "TavroNetworkHubImageDownloadFailed",
            new()
            {
                ["Error"] = request.Error,
                ["ErrorCode"] = $"{request.ResponseCode}",
                ["Filename"] = request.RemoteUri.AbsoluteUri,
            }
        );
        Listeners.Notify(DownloadFailed, request);
    }

    private void CheckRequestCompleted(CachedDownloadRequest request)
    {
        if (CanSaveToDevice(request))
        {
            SaveToDisk(request);
            Listeners.Notify(TryRemoveRequestInfo(request)?.Completed);
        }
    }

    private bool CanSaveToDevice(CachedDownloadRequest request)
    {
        if (_canSave && GetAvailableFreeSpace() <= LeastFreeSpace)
        {
            _canSave = false;
            OnInsufficientStorageDetected(request);
        }

        return _canSave;
    }

    private void OnInsufficientStorageDetected(CachedDownloadRequest request)
    {
        TryRemoveRequestInfo(request);
        LogTelemetryEvent(
            "TavroNetworkHubImageDiskWriteFail",
            new() { ["Error"] = "DiskFull", ["Filename"] = request.RemoteUri.AbsoluteUri }
        );
    }

    /// <summary>
    /// Removes and returns the oldest entry for the request's address; returns null if there is none.
    /// </summary>
    private RequestInfo? TryRemoveRequestInfo(CachedDownloadRequest request)
    {
        var entry = _activeRequests.Find(entry => entry.Uri == request.RemoteUri);
        return entry is not null && _activeRequests.Remove(entry) ? entry : null;
    }

    /// <summary>
    /// Names the folder of a client's cached files, and the address of a file that the client still uses.
    /// </summary>
    public sealed class CleanupCacheRequestInfo(string baseUri)
    {
        public string BaseUri { get; } = baseUri;

        public string? Uri { get; set; }
    }

    private sealed record RequestInfo(Uri Uri, Action? Completed);
}
