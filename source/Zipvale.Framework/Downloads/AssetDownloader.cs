using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Runs all content downloads: limits how many run at once, lets two requests for one path share a transfer, and aborts
/// everything when the application goes to the background.
/// </summary>
public sealed class AssetDownloader : SingletonComponent<AssetDownloader>
{
    // Compared by reference: two bulk requests for the same paths are equal, but both have to run.
    private readonly HashSet<AssetDownloadRequest> _activeDownloadRequests = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<AssetDownloadRequest> _yieldedRequests = new(ReferenceEqualityComparer.Instance);
    private readonly List<AssetDownloadRequest> _pendingRequestQueue = [];
    private int _allocatedRequestSlots;
    private int _maxConcurrentRequests = -1;
    private bool _isYieldingRequests;

    public delegate bool RequestSearchDelegate<in T>(T request);

    public IReadOnlySet<AssetDownloadRequest> ActiveDownloadRequests => _activeDownloadRequests;

    public bool IsDownloading => _allocatedRequestSlots > 0;

    public bool IsYieldingRequests => _isYieldingRequests;

    /// <summary>Below 0: unlimited.</summary>
    public int MaxConcurrentRequests => _maxConcurrentRequests;

    private bool HasFreeSlot => _maxConcurrentRequests < 0 || _allocatedRequestSlots < _maxConcurrentRequests;

    private IEnumerable<AssetDownloadRequest> KnownRequests =>
        _activeDownloadRequests.Concat(_pendingRequestQueue).Concat(_yieldedRequests);

    /// <summary>
    /// Starts a request. If its path is already being downloaded, its listeners are added to the existing request
    /// instead.
    /// </summary>
    public void Download(AssetDownloadRequest request)
    {
        if (KnownRequests.Contains(request, ReferenceEqualityComparer.Instance))
        {
            return;
        }

        if (request is not BulkRequest)
        {
            if (string.IsNullOrEmpty(request.RelativePath))
            {
                throw new ArgumentException(
                    "You can't start a request without defining it's FilePath.",
                    nameof(request)
                );
            }

            if (GetRequest(request.RelativePath) is { } known)
            {
                AssetDownloadRequest.CombineCallbacks(known, request);
                request.Dispose();
                return;
            }
        }

        request.ResetState();
        StartRoutine(RequestWrapperRoutine(request));
    }

    public void SetMaxConcurrentRequests(int maxConcurrentRequests) =>
        _maxConcurrentRequests =
            maxConcurrentRequests != 0
                ? maxConcurrentRequests
                : throw new ArgumentException(
                    "The value for maxConcurrentRequests MUST be bigger then 0 or -1 for unlimited requests.",
                    nameof(maxConcurrentRequests)
                );

    /// <summary>
    /// Parks the requests that would start from now on; running ones continue, a bulk request up to the end of its
    /// current file.
    /// </summary>
    public void YieldNewRequests() => _isYieldingRequests = true;

    public void ResumeYieldedRequests()
    {
        _isYieldingRequests = false;
        foreach (var request in _yieldedRequests.ToArray())
        {
            if (_yieldedRequests.Remove(request))
            {
                StartRoutine(RequestWrapperRoutine(request));
            }
        }

        while (TryStartNextQueued()) { }
    }

    public void AbortRequest(AssetDownloadRequest request) => request.AbortRequest(this);

    /// <param name="suppressUserNotifications">Has no effect: every abort notifies its listeners.</param>
    public void AbortAllRequests(bool suppressUserNotifications)
    {
        // Abort bulk requests first. They abort their own children, but would report a child that was aborted before as
        // a missing file.
        foreach (var request in KnownRequests.OrderBy(static request => request.IsChild).ToArray())
        {
            if (KnownRequests.Contains(request, ReferenceEqualityComparer.Instance))
            {
                AbortRequest(request);
            }
        }
    }

    /// <summary>Drops the requests that wait for a slot, without notifying their listeners.</summary>
    public void ClearRequestQueue() => _pendingRequestQueue.Clear();

    public bool RemoveQueuedRequest(AssetDownloadRequest request) =>
        _pendingRequestQueue.RemoveAll(queued => ReferenceEquals(queued, request)) > 0;

    public AssetDownloadRequest? GetRequest(string relativeBundlePath) =>
        FindInRequests<AssetDownloadRequest>(request => request.RelativePath == relativeBundlePath);

    public BulkRequest? GetBulkDownloadRequest(string tag) => FindInRequests<BulkRequest>(bulk => bulk.Tag == tag);

    /// <summary>Searches the running requests first, then those that wait for a slot, then the parked ones.</summary>
    public T? FindInRequests<T>(RequestSearchDelegate<T> func)
        where T : AssetDownloadRequest => KnownRequests.OfType<T>().FirstOrDefault(func.Invoke);

    public AssetDownloadState GetRequestState(string assetPath) =>
        GetRequest(assetPath) switch
        {
            null => AssetDownloadState.NotStarted,
            var request when _activeDownloadRequests.Contains(request) => AssetDownloadState.Downloading,
            var request when _yieldedRequests.Contains(request) => AssetDownloadState.Yielded,
            _ => AssetDownloadState.Queued,
        };

    public void RequestServerHash(AssetDownloadRequest request, Action<string> callback) =>
        RequestServerHashRoutine(request, callback);

    public Routine RequestServerHashRoutine(AssetDownloadRequest request, Action<string> callback) =>
        StartRoutine(request.RequestServerHashAsync(callback));

    /// <summary>The callback gets whether the server offers the request's file.</summary>
    public void ValidateServer(AssetDownloadRequest request, Action<bool> callback) =>
        StartRoutine(ValidateServerAsync(request, callback));

    /// <summary>The callback gets true when the file must be fetched.</summary>
    public void ValidateUpToDate(AssetDownloadRequest request, Action<bool> callback) =>
        StartRoutine(request.ValidateUpToDateAsync(callback));

    public string GetDownloadFailureErrorMessage(FailReason failReason) =>
        ErrorMessages.GetDownloadFailureErrorMessage(failReason);

    public bool FileExists(string filePath) => Files.Exists(filePath);

    public void DeleteBundle(string bundleName) =>
        Files.PersistentAssets.Delete(AssetLocator.GetBundlePath(bundleName));

    /// <summary>"maps.bundle" and "en-GB" give "maps_en-gb.bundle".</summary>
    public string GetLocalizedBundleName(string bundleName, string locale)
    {
        var extension = Path.GetExtension(bundleName);
        return $"{bundleName[..^extension.Length]}_{locale.ToLowerInvariant()}{extension}";
    }

    public string GetLocalizedBundleName(string bundleName) =>
        CoreServices.Get<ILocalizationService>()?.Locale is { } locale
            ? GetLocalizedBundleName(bundleName, locale.ID)
            : bundleName;

    /// <summary>
    /// Removes a request from all lists. This must happen before its last events, so that no caller joins a request
    /// that will not notify again.
    /// </summary>
    internal void Forget(AssetDownloadRequest request)
    {
        _activeDownloadRequests.Remove(request);
        _yieldedRequests.Remove(request);
        RemoveQueuedRequest(request);
    }

    /// <summary>Stops fetching a file, also where it is only one of several.</summary>
    internal void Cancel(string path)
    {
        // Bulk requests first: they would report a child that was aborted before as a missing file.
        foreach (var bulk in KnownRequests.OfType<BulkRequest>().ToArray())
        {
            bulk.Skip(path);
        }

        GetRequest(path)?.AbortRequest(this);
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        base.OnApplicationPause(isPaused);
        if (isPaused)
        {
            AbortAllRequests(suppressUserNotifications: false);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var request in KnownRequests)
        {
            request.Dispose();
            request.ClearRequestAndHandler();
        }
    }

    private static IEnumerator ValidateServerAsync(AssetDownloadRequest request, Action<bool> callback)
    {
        using var probe = request.SendProbe();
        yield return probe;
        callback(probe.Outcome == HttpOutcome.Success);
    }

    private IEnumerator RequestWrapperRoutine(AssetDownloadRequest assetDownloadRequest)
    {
        var request = assetDownloadRequest;
        if (_isYieldingRequests)
        {
            _yieldedRequests.Add(request);
            yield break;
        }

        // The children of a bulk request share its slot.
        var slots = request.IsChild ? 0 : 1;
        if (slots > 0 && !HasFreeSlot)
        {
            _pendingRequestQueue.Add(request);
            yield break;
        }

        _allocatedRequestSlots += slots;
        _activeDownloadRequests.Add(request);
        var routine = request.Routine = StartRoutine(request.ProcessRequest());
        yield return routine;

        // A routine that ended by an exception has not completed its request.
        if (request.Routine == routine && _activeDownloadRequests.Contains(request))
        {
            AbortRequest(request);
        }

        _allocatedRequestSlots -= slots;
        if (slots > 0)
        {
            TryStartNextQueued();
        }
    }

    private bool TryStartNextQueued()
    {
        if (!HasFreeSlot || _pendingRequestQueue is not [var next, ..])
        {
            return false;
        }

        _pendingRequestQueue.RemoveAt(0);
        StartRoutine(RequestWrapperRoutine(next));
        return true;
    }
}
