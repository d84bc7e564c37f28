using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Fetches a list of paths one after the other, inside one slot of the downloader. If it continues after a failed
/// child, it reports that first failure, and at the end success as well.
/// </summary>
public sealed class BulkRequest : AssetDownloadRequest, IEnumerable<string>
{
    private readonly List<string> _bundleRelativePaths;
    private readonly LinkedList<string> _downloadRequestQueue = [];
    private readonly HashSet<string> _skippedPaths = [];
    private AssetDownloadRequest? _requestThatFailed;
    private IAssetRequest? _activeRequest;
    private bool _abortOnFail = true;
    private int _requestsCompleted;

    public BulkRequest(string tag, IReadOnlyList<string> bundleRelativePaths)
        : base("", CalculateAssetHash(tag, bundleRelativePaths))
    {
        Tag = tag;
        _bundleRelativePaths = [.. bundleRelativePaths.Where(static path => !string.IsNullOrEmpty(path))];
        _bundleRelativePaths.ForEach(Enqueue);
    }

    /// <summary>
    /// Raised with each new <see cref="ActiveRequest"/>, also with null. Its listeners are kept after the completion.
    /// </summary>
    public event Action<AssetDownloadRequest?>? OnFileStartDownload;

    public event Action<AssetDownloadRequest>? OnChildRequestSucceeded;

    public string Tag { get; }

    /// <summary>The number of paths that were given, including repeated ones.</summary>
    public int Count => _bundleRelativePaths.Count;

    public int ChildRequestCount => Count;

    /// <summary>The paths to fetch, without repetitions. Finished paths stay in the collection.</summary>
    public IReadOnlyCollection<string> RequestQueue => _downloadRequestQueue;

    public bool AbortOnChildRequestFailed
    {
        set => _abortOnFail = value;
    }

    public IAssetRequest? ActiveRequest
    {
        get => _activeRequest;
        set
        {
            if (_activeRequest != value)
            {
                _activeRequest = value;
                Listeners.Notify(OnFileStartDownload, value as AssetDownloadRequest);
            }
        }
    }

    public override bool IsComplete => _downloadRequestQueue.Count == _requestsCompleted;

    public static bool operator ==(BulkRequest? left, BulkRequest? right) => Equals(left, right);

    public static bool operator !=(BulkRequest? left, BulkRequest? right) => !Equals(left, right);

    /// <summary>
    /// Returns the downloader's bulk request with this tag if it fetches the same paths, otherwise a new one.
    /// </summary>
    public static BulkRequest CreateOrGetRequest(string tag, IReadOnlyList<string> bundleRelativePaths) =>
        AssetDownloader.Instance.GetBulkDownloadRequest(tag) is { } known
        && known.HashCode == CalculateAssetHash(tag, bundleRelativePaths)
        && known._skippedPaths.Count == 0
            ? known
            : new BulkRequest(tag, bundleRelativePaths);

    public static int CalculateAssetHash(string tag, IReadOnlyList<string> bundleRelativePaths) =>
        bundleRelativePaths
            .Where(static path => !string.IsNullOrEmpty(path))
            .Aggregate(tag.GetHashCode(), static (hash, path) => unchecked(hash + path.GetHashCode()));

    public void Enqueue(string bundleRelativePath)
    {
        if (string.IsNullOrEmpty(bundleRelativePath) || _downloadRequestQueue.Contains(bundleRelativePath))
        {
            return;
        }

        if (HasStarted && IsComplete && !IsDownloading)
        {
            throw new InvalidOperationException(
                "You are trying to enqueue a request to a bulk download request that has already finished."
            );
        }

        _downloadRequestQueue.AddLast(bundleRelativePath);
    }

    public override AssetDownloadRequest? GetFailingRequest() => _requestThatFailed;

    public override AssetDownloadRequest Clone(string relativePath) =>
        throw new NotImplementedException("You can clone an instance of BulkRequest just a relative path");

    public IEnumerator<string> GetEnumerator() => _bundleRelativePaths.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override bool Equals(object? obj) =>
        obj is BulkRequest other && (Tag, Count, HashCode) == (other.Tag, other.Count, other.HashCode);

    public override int GetHashCode() => HashCode;

    public override string ToString() =>
        $"{nameof(BulkRequest)}, IsChild:{IsChild} Count:{Count} Current: {_activeRequest?.RelativePath ?? "No Active Request"}";

    protected internal override void ResetState()
    {
        base.ResetState();
        (_activeRequest, _requestThatFailed, _requestsCompleted) = (null, null, 0);
    }

    /// <summary>Leaves out a path, which counts neither as a success nor as a failure.</summary>
    internal void Skip(string path)
    {
        _skippedPaths.Add(path);
        if (_activeRequest is { } child && child.RelativePath == path)
        {
            AbortChild(child, AssetDownloader.Instance);
        }
    }

    protected override IEnumerator Send()
    {
        ResetState();
        HasStarted = IsDownloading = true;
        // Any listener may abort the bulk, which clears IsDownloading.
        for (var path = _downloadRequestQueue.First; path is not null && IsDownloading; path = path.Next)
        {
            while (WaitIfPaused.ShouldKeepWaiting() && IsDownloading)
            {
                yield return WaitIfPaused.Current;
            }

            var child = _skippedPaths.Contains(path.Value) ? null : StartChild(path.Value);
            while (child is { Failed: false, IsComplete: false } && IsDownloading)
            {
                yield return null;
            }

            if (!IsDownloading || (Failed && _abortOnFail))
            {
                break;
            }

            _requestsCompleted++;
            if (child is { Failed: false })
            {
                Listeners.Notify(OnChildRequestSucceeded, child);
            }

            OnRequestProgressUpdated(null);
        }

        if (IsDownloading)
        {
            End(IsComplete ? OnSuccess : null);
        }
    }

    protected override bool OnRequestAborted(AssetDownloader owner)
    {
        if (_activeRequest is { } child)
        {
            AbortChild(child, owner);
        }

        // After an earlier failure, the listeners are not notified of the abort as well.
        if (Failed)
        {
            OnFailedAction = null;
        }

        return CanEnd && base.OnRequestAborted(owner);
    }

    protected override void OnDisposed()
    {
        base.OnDisposed();
        OnChildRequestSucceeded = null;
    }

    private void AbortChild(IAssetRequest child, AssetDownloader owner)
    {
        child.OnFailed -= OnRequestFailed;
        child.AbortRequest(owner);
    }

    /// <summary>
    /// Starts the child request for a path. Returns null if no type of request supports the path, or if a listener has
    /// aborted the bulk request.
    /// </summary>
    private AssetDownloadRequest? StartChild(string path)
    {
        var child = AssetDownloader.Instance.GetRequest(path);
        ActiveRequest = child;
        try
        {
            // A request without a slot might wait for the slot of this bulk request, so it becomes a child and shares
            // that slot.
            if (
                child is null
                || AssetDownloader.Instance.RemoveQueuedRequest(child)
                || AssetDownloader.Instance.GetRequestState(path) == AssetDownloadState.Yielded
            )
            {
                child ??= RequestFactory.CreateRequest(path);
                child.IsChild = true;
            }
        }
        catch (Exception exception) when (exception is InvalidOperationException or NotSupportedException)
        {
            Zazoriv.LogWarning(nameof(BulkRequest), exception.Message);
            Fail(FailReason.InvalidRequest, null);
            return null;
        }

        ActiveRequest = child;
        if (!IsDownloading)
        {
            return null;
        }

        child.OnProgressUpdated += OnRequestProgressUpdated;
        child.OnFailed += OnRequestFailed;
        return child.StartDownload();
    }

    private void OnRequestProgressUpdated(AssetDownloadRequest? request)
    {
        Progress = (_requestsCompleted + (request?.Progress ?? 0)) / _downloadRequestQueue.Count;
        InvokeHandledAction(OnProgressUpdatedAction);
    }

    private void OnRequestFailed(AssetDownloadRequest request) => Fail(request.FailReason, request);

    private void Fail(FailReason reason, AssetDownloadRequest? child)
    {
        if (!Failed)
        {
            (FailReason, _requestThatFailed) = (reason, child);
            InvokeHandledAction(OnFailedAction);
        }
    }
}
