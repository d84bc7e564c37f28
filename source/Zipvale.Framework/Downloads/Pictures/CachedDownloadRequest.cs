using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Downloads a picture or a film into memory, unless its cache file exists. Each instance is sent once.
/// </summary>
public sealed class CachedDownloadRequest
{
    private const int LargestFilm = 50 * 1024 * 1024;

    /// <summary>In real seconds, for the whole fetch.</summary>
    private const float PictureTimeout = 30;
    private const float FilmTimeout = 180;

    private readonly DurationTracker _downloadTracker = new();
    private readonly DurationTracker _responseTracker = new();

    /// <param name="cachePath">The folder of the cache; null for the data folder.</param>
    public CachedDownloadRequest(string uri, string? cachePath)
    {
        ArgumentNullException.ThrowIfNull(uri);
        cachePath ??= Application.DataFolder;
        RemoteUri = new Uri(uri, UriKind.Absolute);
        LocalUri = ToLocalUri(cachePath, RemoteUri);
        CacheFile = CachePaths.IsAllowed(cachePath, RemoteUri, LocalUri.LocalPath) ? LocalUri.LocalPath : "";
    }

    public event Action<CachedDownloadRequest>? Completed;

    public event Action<CachedDownloadRequest>? Failed;

    public Uri RemoteUri { get; }

    public Uri LocalUri { get; }

    public bool LoadedFromCache { get; private set; }

    /// <summary>The body; null when it was not fetched.</summary>
    public byte[]? DownloadedBytes { get; private set; }

    public ulong KBsDownloaded { get; private set; }

    /// <summary>In whole kilobytes a second.</summary>
    public double DataTransferSpeed { get; private set; }

    /// <summary>
    /// Milliseconds until the first frame in which bytes had arrived; 0 if the download was complete in that frame.
    /// </summary>
    public double ResponseTime { get; private set; }

    /// <summary>In milliseconds, at least 1.</summary>
    public double DownloadTime { get; private set; }

    /// <summary>The server's name, from the answer's headers.</summary>
    public string SeverInfo { get; private set; } = "NA";

    public string Error { get; private set; } = "";

    public bool IsIsHttpError { get; private set; }

    public bool IsNetworkError { get; private set; }

    /// <summary>-1 until there is an answer.</summary>
    public long ResponseCode { get; private set; } = -1;

    /// <summary>
    /// The local path; empty for an address that would lead out of the cache or onto the program's own files.
    /// </summary>
    internal string CacheFile { get; }

    /// <summary>Returns the address's path below the folder; host and query are ignored.</summary>
    public static Uri ToLocalUri(string cachePath, Uri remoteUri)
    {
        ArgumentNullException.ThrowIfNull(cachePath);
        ArgumentNullException.ThrowIfNull(remoteUri);
        return new Uri(Path.Combine(Path.GetFullPath(cachePath), remoteUri.LocalPath.TrimStart('/')));
    }

    /// <summary>Starts the download, or completes synchronously if the cache file exists.</summary>
    public void Send()
    {
        LoadedFromCache = File.Exists(CacheFile);
        if (LoadedFromCache)
        {
            Listeners.Notify(Completed, this);
        }
        else
        {
            DownloadResource();
        }
    }

    private void DownloadResource()
    {
        Log.Info($"Downloading {RemoteUri.GetLeftPart(UriPartial.Path)}");
        var request = HttpRequest.Get(RemoteUri.AbsoluteUri);
        var isPicture = CachePaths.IsPicture(RemoteUri.LocalPath);
        request.BodyLimit = (ulong)(isPicture ? Texture2D.LargestFile : LargestFilm);
        request.Timeout = isPicture ? PictureTimeout : FilmTimeout;
        _downloadTracker.BeginInMilliseconds();
        _responseTracker.BeginInMilliseconds();
        request.Send().Completed += _ => OnDownloadResourceCompleted(request);
        Routines.Start(ProgressTracker(request));
    }

    private IEnumerator ProgressTracker(HttpRequest request)
    {
        while (request is { IsDone: false, BytesReceived: 0 })
        {
            yield return null;
        }

        if (!request.IsDone)
        {
            ResponseTime = _responseTracker.EndInMilliseconds();
        }
    }

    private void OnDownloadResourceCompleted(HttpRequest request)
    {
        (Error, ResponseCode) = (request.Error, request.StatusCode);
        IsIsHttpError = request.Outcome == HttpOutcome.ProtocolError;
        IsNetworkError = request.Outcome == HttpOutcome.ConnectionError;
        if (request.Outcome != HttpOutcome.Success)
        {
            Listeners.Notify(Failed, this);
            return;
        }

        KBsDownloaded = request.BytesReceived >> 10;
        DownloadTime = Math.Max(_downloadTracker.EndInMilliseconds(), 1);
        DataTransferSpeed = Math.Truncate(KBsDownloaded * 1000 / DownloadTime);
        SeverInfo = request.GetResponseHeader("Server") ?? SeverInfo;
        DownloadedBytes = request.Data;
        Listeners.Notify(Completed, this);
    }
}
