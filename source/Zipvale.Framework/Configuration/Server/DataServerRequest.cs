using System.Runtime.ExceptionServices;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A request to the configuration server for one document, with its answer.</summary>
public sealed class DataServerRequest
{
    private JsonFile? _processedJsonFile;

    public string Key { get; init; } = "";

    /// <summary>The hash of the cached copy. If it is still current, the server does not resend the document.</summary>
    public string? Hash { get; set; }

    /// <summary>The document as text, followed by its signature.</summary>
    public string? Data { get; set; }

    /// <summary>Free for the caller's own use.</summary>
    public string? Name { get; set; }

    public string ErrorMessage { get; private set; } = "";

    public DataServerRequestError ErrorType { get; private set; }

    public bool DidError => ErrorType != DataServerRequestError.Ok;

    /// <summary>
    /// Whether the request was sent. If the server gives no valid answer, this becomes false again, and the request is
    /// sent with the next batch.
    /// </summary>
    public bool IsSent { get; internal set; }

    public bool IsCanceled { get; private set; }

    /// <summary>
    /// Whether the European rules for personal data apply to the document; true until the server has answered.
    /// </summary>
    public bool IsGdprComplianceRequired { get; internal set; } = true;

    /// <summary>Whether the answer is kept for the next start.</summary>
    public bool WriteToDisk { get; set; }

    /// <summary>Whether the document was requested before, so that only a change is of interest.</summary>
    internal bool IsRepeated { get; init; }

    /// <summary>
    /// Called with the answer, and also with each error. After most errors, the request is sent again with the next
    /// batch.
    /// </summary>
    public Action<DataServerRequest>? RequestCallback { get; set; }

    /// <summary>The answer's document, read on first access; empty without an answer.</summary>
    public JsonFile ProcessedJsonFile
    {
        get
        {
            if (_processedJsonFile == null)
            {
                _processedJsonFile = DataAsset.Create<JsonFile>(file => file.FileKey = Key);
                if (!DidError)
                {
                    _processedJsonFile.ParseFromString(Data);
                }
            }

            return _processedJsonFile;
        }
    }

    /// <summary>Queues the request in the <see cref="DataServerClient"/>.</summary>
    public void Send() => DataServerClient.Instance.QueueRequest(this);

    public void Reset()
    {
        IsSent = false;
        IsCanceled = false;
        SetError(DataServerRequestError.Ok, "");
    }

    public void SetError(DataServerRequestError type, string message)
    {
        ErrorType = type;
        ErrorMessage = message;
    }

    /// <summary>Marks the request as no longer needed.</summary>
    public void Cancel() => IsCanceled = true;

    /// <summary>Calls every callback, and then throws what the first of them to fail has thrown.</summary>
    public void RequestComplete()
    {
        _processedJsonFile = null;
        if (RequestCallback is null)
        {
            Cancel();
            return;
        }

        ExceptionDispatchInfo? failure = null;
        foreach (var callback in Delegate.EnumerateInvocationList(RequestCallback))
        {
            try
            {
                callback(this);
            }
            catch (Exception exception)
            {
                failure ??= ExceptionDispatchInfo.Capture(exception);
            }
        }

        failure?.Throw();
    }
}

/// <summary>Why a request failed.</summary>
public enum DataServerRequestError
{
    Unknown = -1,
    Ok = 0,
    NoInternet = 1,

    /// <summary>The same document is already requested.</summary>
    Duplicate = 2,

    /// <summary>The server refuses this document.</summary>
    Invalid = 3,
    ServerError = 4,

    /// <summary>The answer is not signed by the server.</summary>
    VerificationError = 5,
}
