using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The transfer of a file from the server to its destination.</summary>
public abstract partial class AssetDownloadRequest
{
    /// <summary>
    /// A download fails after this many seconds without data, or this many seconds in total on a poor connection. The
    /// total includes earlier runs of the request, up to the last time-out.
    /// </summary>
    private const float TimeoutDuration = 120;

    /// <summary>In KB a second.</summary>
    private const float PoorConnectionSpeed = 5;

    private readonly AssetDownloadRequestHeaders _headers = new();
    private float _timeElapsedUnderPoorConnection;
    private AssetDownloadHandler? _downloadHandler;
    private string _serverHash = "";
    private bool _hasSufficientFreeSpace;
    private bool _hashMatchesServer;

    /// <summary>
    /// Whether the local copy is recorded as current but has another hash. Only such a copy is deleted after a failure.
    /// </summary>
    private bool _isLocalCopyDamaged;

    /// <summary>The result of the last transfer.</summary>
    private FailReason _transferFailure;

    protected HttpRequest? WebRequest { get; private set; }

    protected float LastProgressUpdateTime { get; private set; }

    private bool IsServerManifest => Path.GetFileName(RelativePath) == ServerManifest.FileName;

    public static bool WasDownloadSuccessful(HttpRequest? request) =>
        request is { Outcome: HttpOutcome.Success, StatusCode: 200 or 206 };

    /// <summary>In bytes; unlimited where no storage is known.</summary>
    public static long GetAvailableFreeSpace() => CoreServices.Get<IHardwareService>().FreeSpace() ?? long.MaxValue;

    /// <summary>Stops the transfer; the working file stays for the next attempt.</summary>
    public void ClearRequestAndHandler()
    {
        IsDownloading = false;
        DropTransfer();
    }

    protected virtual IEnumerator Send()
    {
        ResetState();
        HasStarted = IsDownloading = true;
        if (!AssetDirectory.StaysInside(RelativePath))
        {
            End(() => OnFail(FailReason.InvalidRequest));
            yield break;
        }

        yield return CheckForFreeSpace();
        if (!IsServerManifest && ManifestManager.WaitForInitialization.KeepWaiting)
        {
            yield return ManifestManager.WaitForInitialization;
        }

        if (Files.Exists(RelativePath))
        {
            yield return CompareToServerHash();
        }

        _transferFailure = _hashMatchesServer || _hasSufficientFreeSpace ? FailReason.None : FailReason.DiskFull;
        if (!_hashMatchesServer && _hasSufficientFreeSpace)
        {
            yield return Transfer();
            // The partial file of an earlier attempt did not match the server's and was deleted: retry from the start.
            if (_downloadHandler is { IsResuming: true, IsDiscarded: true })
            {
                DropTransfer();
                Progress = 0;
                yield return Transfer();
            }
        }

        if (_transferFailure == FailReason.None)
        {
            // The last part arrives after the last progress event.
            var isProgress = !_hashMatchesServer && Progress < 1;
            Progress = 1;
            End(() =>
            {
                InvokeHandledAction(isProgress ? OnProgressUpdatedAction : null);
                OnSuccess();
            });
        }
        else
        {
            End(() => OnFail(_transferFailure));
        }
    }

    /// <summary>
    /// Moves the file before recording it in the manifest. A crash in between only leaves a valid file that is not yet
    /// listed.
    /// </summary>
    protected virtual void OnDownloadHandlerMoveAsset(string source, string destination)
    {
        AssetDownloadHandler.CreateContainingPath(destination);
        LargeFile.Replace(source, destination);
        UpdateManifests(destination);
    }

    private static void UpdateManifests(string absolutePath)
    {
        var path = Files.PersistentAssets.AbsoluteToRelativePath(absolutePath).TrimStart('/', '\\');
        if (
            ManifestManager.IsInitialized
            && ManifestManager.ServerManifest?[path] is { } listed
            && ManifestManager.LocalManifest is { } local
        )
        {
            var entry = local[path] ?? new LocalManifestData();
            entry.Update(listed);
            local.Update(path, entry, saveImmediate: true);
        }
    }

    private static bool CompareHashes(string localHash, string serverHash) => localHash == serverHash;

    private IEnumerator CheckForFreeSpace() =>
        RequestContentLength(
            (isKnown, length) => _hasSufficientFreeSpace = (isKnown ? length : int.MaxValue) < GetAvailableFreeSpace()
        );

    private IEnumerator CompareToServerHash()
    {
        yield return GetServerHash();
        _hashMatchesServer = _serverHash.Length == 0 || Files.StreamingAssets.Exists(RelativePath);
        if (!_hashMatchesServer)
        {
            var localHash = HashLocalCopy();
            yield return new WaitForTask(localHash);
            _hashMatchesServer = CompareHashes(localHash.Result, _serverHash);
            _isLocalCopyDamaged =
                localHash.Result.Length > 0
                && ManifestManager.LocalManifest?[RelativePath] is { Exists: true } recorded
                && recorded.Hash == _serverHash
                && !localHash.Result.Equals(_serverHash, StringComparison.OrdinalIgnoreCase);
        }
    }

    private IEnumerator GetServerHash()
    {
        _serverHash = ManifestManager.ServerManifest?.GetHash(RelativePath) ?? "";
        if (IsServerManifest)
        {
            yield return RequestServerHashAsync(hash => _serverHash = hash);
        }
    }

    private Task<string> HashLocalCopy()
    {
        var path = Files.GetLocalPath(RelativePath);
        return Task.Run(() => CryptographyHelper.Md5(path));
    }

    /// <summary>Sends one GET request, checks the received file and moves it to its destination.</summary>
    private IEnumerator Transfer()
    {
        if (!WorkingFile.Abandoned.IsCompleted)
        {
            yield return new WaitForTask(WorkingFile.Abandoned);
        }

        var handler = _downloadHandler = new AssetDownloadHandler(
            Files.PersistentAssets.Path,
            RelativePath,
            OnDownloadHandlerMoveAsset
        );
        var request = WebRequest = HttpRequest.Get(GetRemoteUri(), handler);
        _headers.AddTo(request);
        if (handler.PopulateRequestHeader(request))
        {
            Zazoriv.Log(nameof(AssetDownloader), $"Resuming Request: {RelativePath}");
        }

        _transferFailure = FailReason.None;
        yield return Watch(request.Send(), handler);
        if (_transferFailure != FailReason.None)
        {
            yield break;
        }

        var written = handler.Close();
        yield return new WaitForTask(written);
        try
        {
            _transferFailure = Settle(request, handler, written.GetAwaiter().GetResult());
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Zazoriv.LogWarning(LogTag, $"{RelativePath} cannot be written: {exception.Message}");
            _transferFailure = FailReason.DiskFull;
        }
    }

    /// <summary>Polls a transfer until it is complete or has to be aborted, but not while the game is paused.</summary>
    private IEnumerator Watch(HttpRequest request, AssetDownloadHandler handler)
    {
        LastProgressUpdateTime = Time.Now;
        var received = 0ul;
        while (!request.IsDone)
        {
            if (request.BytesReceived > received)
            {
                (received, LastProgressUpdateTime) = (request.BytesReceived, Time.Now);
            }

            _timeElapsedUnderPoorConnection += handler.EstimatedSpeed < PoorConnectionSpeed ? Time.DeltaTime : 0;
            _transferFailure =
                !Reachability.IsInternetReachable ? FailReason.CannotConnectToInternet
                : request.StatusCode is not (-1 or 200 or 206 or 416) ? FailReason.InvalidResponse
                : Math.Max(Time.Now - LastProgressUpdateTime, _timeElapsedUnderPoorConnection) > TimeoutDuration
                    ? FailReason.TimeOut
                : FailReason.None;
            if (_transferFailure != FailReason.None)
            {
                yield break;
            }

            // This must come right before the wait: a listener may abort the request, which stops the routine at its
            // next yield.
            UpdateDownloadProgress(request);
            yield return null;
            yield return WaitIfPaused;
        }
    }

    private void UpdateDownloadProgress(HttpRequest request)
    {
        if (request.DownloadProgress > Progress)
        {
            Progress = request.DownloadProgress;
            InvokeHandledAction(OnProgressUpdatedAction);
        }
    }

    /// <summary>
    /// Moves the working file to its destination if it is valid, and deletes it if it cannot be resumed.
    /// </summary>
    private FailReason Settle(HttpRequest request, AssetDownloadHandler handler, string hash)
    {
        var isWhole = WasDownloadSuccessful(request);
        if (request.StatusCode == 416 || handler.IsAnswerUnusable || (isWhole && !IsExpected(handler, hash)))
        {
            handler.Discard();
            return FailReason.InvalidResponse;
        }

        if (!isWhole)
        {
            Zazoriv.LogWarning(LogTag, $"{RelativePath}: {request.Error}");
            return Reachability.IsInternetReachable ? FailReason.InvalidResponse : FailReason.CannotConnectToInternet;
        }

        handler.MoveToCompletedPath();
        Zazoriv.LogFormat(
            "AssetDownloadRequestDetail",
            "Completed {0} in {1} seconds",
            RelativePath,
            handler.ElapsedTime
        );
        return FailReason.None;
    }

    private bool IsExpected(AssetDownloadHandler handler, string hash)
    {
        if (IsServerManifest)
        {
            // No list has the hash of the manifest itself, but a truncated manifest is not valid JSON.
            return File.ReadAllText(handler.WorkingPath).DecodeOrNull() is not null;
        }

        if (ManifestManager.ServerManifest?.GetHash(RelativePath) is { Length: > 0 } listed)
        {
            return hash.Equals(listed, StringComparison.OrdinalIgnoreCase);
        }

        // The parts of a resumed download may come from different versions of the file, so a known hash must confirm
        // them.
        return !handler.IsAppending || hash == ManifestManager.LocalManifest?.GetHash(RelativePath);
    }

    private void DropTransfer()
    {
        WebRequest?.Dispose();
        (WebRequest, _downloadHandler) = (null, null);
    }

    private void DeletePersistentDataFile()
    {
        if (Files.PersistentAssets.Exists(RelativePath))
        {
            Files.PersistentAssets.Delete(RelativePath);
            ManifestManager.LocalManifest?.SetExists(RelativePath, false);
        }
    }
}
