using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The members of a request that the downloader and bulk requests use.</summary>
public interface IAssetRequest
{
    event Action<AssetDownloadRequest>? OnFailed;

    event Action<AssetDownloadRequest>? OnProgressUpdated;

    string RelativePath { get; }

    Routine? Routine { get; set; }

    bool IsChild { set; }

    bool Failed { get; }

    bool IsComplete { get; }

    FailReason FailReason { get; }

    /// <summary>The steps of the download.</summary>
    IEnumerator ProcessRequest();

    /// <summary>Returns whether it was downloading.</summary>
    bool AbortRequest(AssetDownloader owner);

    AssetDownloadRequest StartDownload();
}
