using System.Collections;
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Requests for the headers of the server's file. None of them throws or logs.</summary>
public abstract partial class AssetDownloadRequest
{
    /// <summary>In real seconds.</summary>
    private const float ProbeTimeout = 15;

    /// <summary>The callback is called only for the status 200.</summary>
    public IEnumerator RequestHeaders(Action<IReadOnlyDictionary<string, string>> callback)
    {
        using var probe = SendProbe();
        yield return probe;
        if (probe.StatusCode == 200)
        {
            callback(probe.ResponseHeaders);
        }
    }

    /// <summary>The value is empty when the probe fails or the header is absent.</summary>
    public IEnumerator RequestHeader(string header, Action<string> callback)
    {
        var value = "";
        yield return RequestHeaders(headers => value = headers.GetValueOrDefault(header, ""));
        callback(value);
    }

    public IEnumerator RequestHeader(RequestHeader header, Action<string> callback) =>
        RequestHeader(RequestHeaderHelper.EnumToString(header), callback);

    /// <summary>The callback gets whether the length is known, and the length.</summary>
    public IEnumerator RequestContentLength(Action<bool, int> callback) =>
        RequestHeader(
            Framework.RequestHeader.ContentLength,
            text => callback(int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var length), length)
        );

    /// <summary>The entity tag without its quotes, or empty.</summary>
    public IEnumerator RequestServerHashAsync(Action<string> callback) =>
        RequestHeader(Framework.RequestHeader.ETag, tag => callback(tag.Trim('"')));

    /// <summary>
    /// The callback gets true when the file must be fetched: there is no copy, or its MD5 is not the entity tag.
    /// </summary>
    public IEnumerator ValidateUpToDateAsync(Action<bool> callback)
    {
        if (!Files.Exists(RelativePath))
        {
            callback(true);
            yield break;
        }

        var localHash = HashLocalCopy();
        yield return new WaitForTask(localHash);
        yield return RequestServerHashAsync(serverHash => callback(!CompareHashes(localHash.Result, serverHash)));
    }

    internal HttpRequest SendProbe()
    {
        var probe = HttpRequest.Head(GetRemoteUri());
        probe.Timeout = ProbeTimeout;
        new AssetDownloadRequestHeaders().AddTo(probe);
        return probe.Send();
    }
}
