using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Compares what the server offers with what the device holds, and fetches outdated files in one bulk request.
/// </summary>
public static class ManifestManager
{
    private const string BulkTag = "ManifestManagerBulkRequest";

    private static bool s_isInitializing;

    static ManifestManager() =>
        Application.WorldEmptied += static () =>
            (ServerManifest, LocalManifest, BulkRequest, IsInitialized, s_isInitializing) = (
                null,
                null,
                null,
                false,
                false
            );

    public static string PersistentDataPath => Files.PersistentAssets.Path;

    public static ServerManifest? ServerManifest { get; private set; }

    public static LocalManifest? LocalManifest { get; private set; }

    /// <summary>The request of the latest update.</summary>
    public static BulkRequest? BulkRequest { get; private set; }

    public static bool IsInitialized { get; private set; }

    public static bool IsUpdating => WaitForInitialization.KeepWaiting && BulkRequest is { Progress: > 0 };

    public static float UpdateProgress =>
        BulkRequest switch
        {
            { IsDownloading: true } bulk => bulk.Progress,
            { IsComplete: true } => 1,
            _ => 0,
        };

    public static List<string> OutdatedFiles => GetOutdatedFiles();

    /// <summary>Makes a routine wait while the first initialization is running.</summary>
    public static IWait WaitForInitialization { get; } = new Wait(static () => s_isInitializing && !IsInitialized);

    /// <summary>
    /// Makes a routine wait until the manifests are loaded and the latest update has ended, successfully or not.
    /// </summary>
    public static IWait WaitForFileSynchronization { get; } =
        new Wait(static () =>
            !IsInitialized || BulkRequest is { IsComplete: false, FailReason: not FailReason.Cancelled }
        );

    /// <summary>
    /// Loads both manifests; the server's is fetched first if it has changed. Can be called again to refresh them, which has
    /// ended once <see cref="ServerManifest"/> is a new object.
    /// </summary>
    public static void InitializeManifest()
    {
        if (s_isInitializing)
        {
            return;
        }

        s_isInitializing = true;
        if (Reachability.IsInternetReachable)
        {
            var request = RequestFactory.CreateRequest(ServerManifest.FileName);
            AssetDownloader.Instance.ValidateServer(
                request,
                isAvailable => OnServerCheckComplete(request, isAvailable)
            );
        }
        else
        {
            AssetDownloaderTelemetry.LogEvent(nameof(ManifestErrors.InternetNotAvailable));
            LoadManifest();
        }

        // The file can have marks of a run that ended during a download. Only those of this run are valid.
        var previous = LocalManifest;
        LocalManifest = Manifest.CreateOrLoad<LocalManifest>();
        foreach (var path in LocalManifest)
        {
            LocalManifest[path]?.Downloading = previous?[path] is { Downloading: true };
        }

        if (Application.IsDevelopmentBuild)
        {
            DebugWindow.PrewarmInstance();
        }
    }

    public static bool IsFileForCurrentPlatform(string file) =>
        !AssetLocator.IsBundle(file) || AssetLocator.BundleIsForCurrentPlatform(file);

    /// <summary>
    /// Returns the outdated files of the local manifest. A file that only the server lists is not to be downloaded yet.
    /// </summary>
    public static List<string> GetOutdatedFiles() =>
        [.. LocalManifest?.Where(IsFileForCurrentPlatform).Where(IsOutdated) ?? []];

    public static void UpdateFile(string path, Action<AssetDownloadRequest?>? onFileStartDownload = null) =>
        UpdateFiles([path], onFileStartDownload);

    /// <summary>Fetches files of the local manifest; one that fails does not stop the others.</summary>
    public static void UpdateFiles(
        IReadOnlyList<string> paths,
        Action<AssetDownloadRequest?>? onFileStartDownload = null
    )
    {
        foreach (var path in paths)
        {
            LocalManifest?[path]?.Downloading = true;
        }

        if (paths.Count == 0)
        {
            return;
        }

        var bulk = BulkRequest = BulkRequest.CreateOrGetRequest(BulkTag, paths);
        bulk.OnFileStartDownload += onFileStartDownload;
        if (ReferenceEquals(bulk, AssetDownloader.Instance.GetBulkDownloadRequest(BulkTag)))
        {
            return;
        }

        bulk.AbortOnChildRequestFailed = false;
        bulk.OnFileStartDownload += static child => child?.OnFailed += OnBulkRequestChildFailed;
        bulk.OnChildRequestSucceeded += OnBulkRequestChildSucceeded;
        bulk.OnFailed += OnBulkRequestFailed;
        bulk.OnCompleted += OnBulkRequestCompleted;
        bulk.StartDownload();
    }

    /// <summary>
    /// Adds all files that the server offers for this platform to the local manifest, and fetches them. Debug builds
    /// only.
    /// </summary>
    public static void DownloadAll()
    {
        if (!Application.IsDevelopmentBuild || ServerManifest is null || LocalManifest is null)
        {
            return;
        }

        foreach (var path in ServerManifest.Where(IsFileForCurrentPlatform).Except(LocalManifest))
        {
            LocalManifest.AddFromServerManifest(path, saveImmediate: false);
        }

        // Save first: after a crash, only downloads in the saved manifest are resumed.
        LocalManifest.Save();
        UpdateFiles(OutdatedFiles);
    }

    private static bool IsOutdated(string path) =>
        LocalManifest?[path] is not ({ Exists: true } or { Downloading: true })
        || LocalManifest[path]!.Hash is not { Length: > 0 } hash
        || hash != ServerManifest?.GetHash(path);

    private static void OnServerCheckComplete(AssetDownloadRequest request, bool serverAvailable)
    {
        if (serverAvailable)
        {
            AssetDownloader.Instance.ValidateUpToDate(
                request,
                isDifferent => UpToDateValidationCallback(request, isDifferent)
            );
            return;
        }

        AssetDownloaderTelemetry.LogEvent(
            nameof(ManifestErrors.ServerNotAvailable),
            new() { ["RemoteHost"] = AssetLocator.RemoteHost, ["RemoteUri"] = request.RemoteUri }
        );
        LoadManifest();
    }

    private static void UpToDateValidationCallback(AssetDownloadRequest request, bool hashDifferent)
    {
        if (hashDifferent)
        {
            // Downloads that have a slot wait for the manifest, so it must not wait for a slot.
            request.IsChild = true;
            request.OnCompleted += static _ => LoadManifest();
            request.StartDownload();
        }
        else
        {
            LoadManifest();
        }
    }

    private static void LoadManifest()
    {
        ServerManifest = Manifest.CreateOrLoad<ServerManifest>();
        (IsInitialized, s_isInitializing) = (true, false);
        if (!File.Exists(ServerManifest.FilePath))
        {
            AssetDownloaderTelemetry.LogEvent(nameof(ManifestErrors.ServerManifestMissing));
        }
    }

    private static void OnBulkRequestChildSucceeded(AssetDownloadRequest child)
    {
        if (LocalManifest?[child.RelativePath] is not { } entry)
        {
            return;
        }

        // A transfer updates the entry, but there was no transfer if the local copy was already up to date.
        if (ServerManifest?[child.RelativePath] is { } listed)
        {
            entry.Update(listed);
        }

        entry.Downloading = false;
        LocalManifest.SetExists(child.RelativePath, true);
    }

    private static void OnBulkRequestChildFailed(AssetDownloadRequest child) =>
        LocalManifest?.EndDownloads([child.RelativePath]);

    private static void OnBulkRequestFailed(AssetDownloadRequest bulk)
    {
        if (bulk.GetFailingRequest() is { } child)
        {
            AssetDownloaderTelemetry.LogEvent(
                nameof(ManifestErrors.ServerMissingFile),
                new() { ["RemoteUri"] = child.RemoteUri }
            );
        }
    }

    private static void OnBulkRequestCompleted(AssetDownloadRequest bulk)
    {
        LocalManifest?.EndDownloads((BulkRequest)bulk);
        LocalManifest?.Save();
    }

    private sealed class Wait(Func<bool> keepsWaiting) : IWait
    {
        public bool KeepWaiting => keepsWaiting();
    }
}
