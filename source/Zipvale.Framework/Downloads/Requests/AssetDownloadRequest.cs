using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Fetches one content file into the persistent content folder. An earlier copy is kept, which counts as a success,
/// unless the server's manifest lists another hash; a file that ships with the game is never fetched. Each run ends
/// with one success or failure and then one completion, which clears all listeners. A routine can wait for its success
/// or failure. After an abort, as when the game is minimised, the routine waits until the request is started again.
/// </summary>
public abstract partial class AssetDownloadRequest(string relativeBundlePath, int hashcode)
    : IAssetRequest,
        IWait,
        IDisposable,
        ICloneable
{
    private const string LogTag = nameof(AssetDownloadRequest);

    private bool _isEnding;

    /// <summary>Whether a listener requested another run while this one was still raising its last events.</summary>
    private bool _startsAgain;

    public event Action<AssetDownloadRequest>? OnCompleted
    {
        add => OnCompletedAction += value;
        remove => OnCompletedAction -= value;
    }

    public event Action<AssetDownloadRequest>? OnFailed
    {
        add => OnFailedAction += value;
        remove => OnFailedAction -= value;
    }

    public event Action<AssetDownloadRequest>? OnProgressUpdated
    {
        add => OnProgressUpdatedAction += value;
        remove => OnProgressUpdatedAction -= value;
    }

    public event Action<AssetDownloadRequest>? OnSucceeded
    {
        add => OnSucceededAction += value;
        remove => OnSucceededAction -= value;
    }

    public virtual string RelativePath => relativeBundlePath;

    public string RemoteUri => GetRemoteUri();

    public FailReason FailReason { get; set; }

    /// <summary>Whether the request belongs to a bulk request and runs inside its slot.</summary>
    public bool IsChild { get; set; }

    public bool IsDownloading { get; set; }

    /// <summary>False again after an abort.</summary>
    public bool HasStarted { get; set; }

    public virtual bool IsComplete => !IsDownloading && HasStarted && !Failed;

    public bool Failed => FailReason != FailReason.None;

    public Routine? Routine { get; set; }

    /// <summary>From 0 to 1.</summary>
    public virtual float Progress { get; set; }

    public bool KeepWaiting => !HasStarted || IsDownloading;

    protected int HashCode { get; } = hashcode;

    protected Action<AssetDownloadRequest>? OnCompletedAction { get; set; }

    protected Action<AssetDownloadRequest>? OnFailedAction { get; set; }

    protected Action<AssetDownloadRequest>? OnProgressUpdatedAction { get; set; }

    protected Action<AssetDownloadRequest>? OnSucceededAction { get; set; }

    protected WaitIfPaused WaitIfPaused { get; } = new(waitForEndOfFrame: true);

    /// <summary>Whether the run has still to end; false as soon as it raises its last events.</summary>
    protected bool CanEnd => !_isEnding && KeepWaiting;

    /// <summary>Appends the listeners of one request to those of another.</summary>
    public static void CombineCallbacks(AssetDownloadRequest combineInto, AssetDownloadRequest combineFrom)
    {
        _ =
            combineInto
            ?? throw new ArgumentNullException(
                nameof(combineInto),
                "You can't combine Asset Download Request delegates if combineInto target is null"
            );
        _ =
            combineFrom
            ?? throw new ArgumentNullException(
                nameof(combineFrom),
                "You can't combine Asset Download Request delegates if combineFrom target is null"
            );
        combineInto.OnFailedAction += combineFrom.OnFailedAction;
        combineInto.OnSucceededAction += combineFrom.OnSucceededAction;
        combineInto.OnCompletedAction += combineFrom.OnCompletedAction;
        combineInto.OnProgressUpdatedAction += combineFrom.OnProgressUpdatedAction;
    }

    /// <summary>
    /// Submits the request unless it runs or has succeeded. Add listeners first, because the request may end during
    /// this call. Returns the request to wait for: another one if that is already fetching the same file.
    /// </summary>
    public virtual AssetDownloadRequest StartDownload()
    {
        if (_isEnding)
        {
            _startsAgain = Failed;
        }
        else if ((!HasStarted || Failed) && !IsDownloading)
        {
            AssetDownloader.Instance.Download(this);
            if (!HasStarted && RelativePath.Length > 0)
            {
                return AssetDownloader.Instance.GetRequest(RelativePath) ?? this;
            }
        }

        return this;
    }

    public IEnumerator ProcessRequest() => Send();

    /// <summary>Aborts the request, unless it has ended. Returns whether it was downloading.</summary>
    public bool AbortRequest(AssetDownloader owner) => CanEnd && OnRequestAborted(owner);

    public virtual string GetRemoteUri() => AssetLocator.GetRemoteUri(RelativePath);

    public virtual AssetDownloadRequest? GetFailingRequest() => Failed ? this : null;

    public object Clone() => Clone(RelativePath);

    /// <summary>A new request of the same type.</summary>
    public abstract AssetDownloadRequest Clone(string relativePath);

    public override int GetHashCode() => HashCode;

    public override string ToString() => $"{GetType().Name}, IsChild:{IsChild} Current: {RelativePath}";

    public void Dispose()
    {
        OnDisposed();
        GC.SuppressFinalize(this);
    }

    protected internal virtual void ResetState()
    {
        _hasSufficientFreeSpace = _hashMatchesServer = _isLocalCopyDamaged = false;
        if (FailReason == FailReason.TimeOut)
        {
            // Otherwise, the next run would time out at once.
            _timeElapsedUnderPoorConnection = 0;
        }

        FailReason = FailReason.None;
        IsDownloading = HasStarted = false;
    }

    protected virtual bool OnRequestAborted(AssetDownloader owner)
    {
        var wasDownloading = IsDownloading;
        owner.StopRoutine(Routine);
        HasStarted = false;
        End(() => OnFail(FailReason.Cancelled));
        return wasDownloading;
    }

    /// <summary>
    /// Ends a run, whatever its result: raises the success or failure event, if any, and then the completion.
    /// </summary>
    protected void End(Action? notify)
    {
        _isEnding = true;
        IsDownloading = false;
        AssetDownloader.Instance.Forget(this);
        try
        {
            notify?.Invoke();
        }
        finally
        {
            ClearRequestAndHandler();
            OnComplete();
            _isEnding = false;
        }

        if (_startsAgain)
        {
            _startsAgain = false;
            MainThread.Post(() => StartDownload());
        }
    }

    protected virtual void OnSuccess() => InvokeHandledAction(OnSucceededAction);

    protected virtual void OnFail(FailReason reason)
    {
        Zazoriv.LogWarning(
            LogTag,
            WebRequest is null ? $"Download failed: {reason}" : $"Download failed ({WebRequest.Address}): {reason}"
        );
        FailReason = reason;
        if (_isLocalCopyDamaged)
        {
            DeletePersistentDataFile();
        }

        InvokeHandledAction(OnFailedAction);
    }

    protected virtual void OnComplete()
    {
        // Removes the listeners before it calls them, so that they can subscribe to the next run.
        var listeners = OnCompletedAction;
        Dispose();
        InvokeHandledAction(listeners);
    }

    protected virtual void OnDisposed() =>
        OnCompletedAction = OnFailedAction = OnProgressUpdatedAction = OnSucceededAction = null;

    /// <summary>Calls all listeners, even if one of them throws; the exception is only logged.</summary>
    protected void InvokeHandledAction(Action<AssetDownloadRequest>? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(this);
            }
            catch (DestroyedObjectException exception)
            {
                Zazoriv.LogWarningFormat(
                    LogTag,
                    "An object that registered a delegate was destroyed before unregistering: {0}",
                    exception
                );
            }
            catch (Exception exception)
            {
                Zazoriv.LogError(LogTag, exception.ToString());
            }
        }
    }
}

/// <summary>A request for content of the kind <typeparamref name="T"/>.</summary>
public abstract class AssetDownloadRequest<T>(string relativePath, int hashCode)
    : AssetDownloadRequest(relativePath, hashCode)
{
    protected AssetDownloadRequest(string relativePath)
        : this(relativePath, relativePath.GetHashCode()) { }
}
