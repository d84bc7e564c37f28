using System.Net.Http.Headers;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Moves a finished working file to its destination.</summary>
public delegate void DownloaderHandlerMoveDelegate(string srcPath, string dstPath);

/// <summary>
/// Streams the body of one answer into a working file, which a later attempt can resume. The file is moved only when
/// its request has checked it.
/// </summary>
public sealed class AssetDownloadHandler(string folder, string relativePath, DownloaderHandlerMoveDelegate moveDelegate)
    : HttpSink
{
    public const string WorkingDirectory = "Temp";

    private readonly string _completedPath = Path.Combine(folder, relativePath);
    private WorkingFile? _file;
    private float _startTime;
    private bool _requestAborted;
    private bool _isComplete;
    private long _contentLength;
    private long _previousBytesReceived;
    private long _bytesReceived;

    public string WorkingPath { get; } = Path.Combine(folder, WorkingDirectory, relativePath);

    public bool ReceivedContentLength { get; private set; }

    /// <summary>Whether only the rest of the file was requested (a range request).</summary>
    public bool IsResuming { get; private set; }

    /// <summary>Whether only the rest of the file was requested, and the server sends just that.</summary>
    public bool IsAppending => _previousBytesReceived > 0;

    /// <summary>
    /// Whether the answer is an error or another range than was requested, so that it must not be written to the file.
    /// </summary>
    public bool IsAnswerUnusable { get; private set; }

    public bool IsDiscarded { get; private set; }

    public float ElapsedTime => Time.Now - _startTime;

    /// <summary>In KB a second.</summary>
    public float EstimatedSpeed => GetEstimatedSpeed();

    public override bool IsBusy => _file is { IsBehind: true };

    public static void CreateContainingPath(string path) => Directory.CreateDirectory(Path.GetDirectoryName(path)!);

    public float GetEstimatedSpeed() => _bytesReceived / (ElapsedTime * 1024);

    /// <summary>The part of a working path below the working folder.</summary>
    public string GetRelativePath(string absolutePath) =>
        absolutePath.Replace(Path.Combine(folder, WorkingDirectory), "").TrimStart('/', '\\');

    /// <summary>
    /// If there is a partial working file and the local manifest lists it, requests only the missing rest. Returns
    /// whether it did.
    /// </summary>
    public bool PopulateRequestHeader(HttpRequest request)
    {
        if (!File.Exists(WorkingPath))
        {
            return false;
        }

        if (ManifestManager.LocalManifest?.Contains(GetRelativePath(WorkingPath)) != true)
        {
            LargeFile.Delete(WorkingPath);
            return false;
        }

        _previousBytesReceived = new FileInfo(WorkingPath).Length;
        request.SetHeader("Range", $"bytes={_previousBytesReceived}-");
        return IsResuming = true;
    }

    public override void ReceiveResponse(HttpRequest request)
    {
        _startTime = Time.Now;
        if (request.StatusCode == 200)
        {
            // The server sends the whole file, even if only the rest was requested.
            _previousBytesReceived = 0;
            return;
        }

        IsAnswerUnusable =
            request.StatusCode != 206
            || !ContentRangeHeaderValue.TryParse(request.GetResponseHeader("Content-Range"), out var range)
            || range.From != _previousBytesReceived
            || (range.HasLength && range.To + 1 != range.Length);
    }

    public override void ReceiveContentLengthHeader(ulong contentLength) => OnReceiveContentLength((long)contentLength);

    public void OnReceiveContentLength(long contentLength) =>
        (ReceivedContentLength, _contentLength, _startTime) = (true, contentLength, Time.Now);

    public override bool ReceiveData(byte[] data, int dataLength)
    {
        var chunk = data.AsSpan(0, dataLength);
        _bytesReceived += dataLength;
        IsAnswerUnusable |= chunk.StartsWith("<?xml"u8) && chunk.IndexOf("<Error>"u8) >= 0;
        if (_requestAborted || IsAnswerUnusable || OpenFileStream().HasFailed)
        {
            return false;
        }

        OpenFileStream().Append(chunk);
        return true;
    }

    public override void CompleteContent()
    {
        _isComplete = true;
        // Creates the file even if the body was empty.
        OpenFileStream();
    }

    /// <summary>
    /// Closes the working file. The task returns its MD5 once it is written, or an empty text if there was no body.
    /// </summary>
    public Task<string> Close() => _file?.Close() ?? Task.FromResult("");

    public void MoveToCompletedPath() => moveDelegate(WorkingPath, _completedPath);

    /// <summary>Deletes the closed working file, so that no later attempt resumes it.</summary>
    public void Discard()
    {
        if (File.Exists(WorkingPath))
        {
            LargeFile.Delete(WorkingPath);
        }

        IsDiscarded = true;
    }

    public override byte[]? GetData() =>
        _isComplete && File.Exists(_completedPath) ? File.ReadAllBytes(_completedPath) : null;

    public override float GetProgress() =>
        _bytesReceived == 0 || !ReceivedContentLength
            ? 0
            : Math.Min(1, (float)(_bytesReceived + _previousBytesReceived) / (_contentLength + _previousBytesReceived));

    /// <summary>Refuses further chunks; received ones are still written.</summary>
    public void Abort()
    {
        _requestAborted = true;
        _file?.Abandon();
        _file = null;
    }

    public override void Dispose()
    {
        Abort();
        base.Dispose();
    }

    private WorkingFile OpenFileStream() => _file ??= new WorkingFile(WorkingPath, IsAppending);
}
