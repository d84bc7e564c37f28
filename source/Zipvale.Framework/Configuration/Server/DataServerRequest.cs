using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A request to the configuration server for one document, with its answer.</summary>
public sealed class DataServerRequest
{
    private JsonFile? _processedJsonFile;

    public string Key { get; init; } = "";

    /// <summary>Of the copy that is here already, so that the server need not send it again.</summary>
    public string? Hash { get; set; }

    /// <summary>The document as text; what follows it is its signature.</summary>
    public string? Data { get; set; }

    /// <summary>For any caller.</summary>
    public string? Name { get; set; }

    public string ErrorMessage { get; private set; } = "";

    public DataServerRequestError ErrorType { get; private set; }

    public bool DidError => ErrorType != DataServerRequestError.Ok;

    /// <summary>The request was sent, and has no answer yet.</summary>
    public bool IsSent { get; internal set; }

    public bool IsCanceled { get; private set; }

    /// <summary>The default until the server sends the player's country.</summary>
    public bool IsGdprComplianceRequired { get; internal set; } = true;

    /// <summary>The answer is kept for the next start.</summary>
    public bool WriteToDisk { get; set; }

    /// <summary>The document was requested before: only a change is of interest.</summary>
    internal bool IsRepeated { get; init; }

    /// <summary>Called once for each request that was sent.</summary>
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

    /// <summary>Passes the request to the server's client.</summary>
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

    /// <summary>No caller waits for the answer any more.</summary>
    public void Cancel() => IsCanceled = true;

    public void RequestComplete()
    {
        _processedJsonFile = null;
        if (RequestCallback is null)
        {
            Cancel();
        }
        else
        {
            RequestCallback(this);
        }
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
