using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Why a request to the account server failed.</summary>
/// <param name="ResponseCode">The HTTP status; 0 for an error that the client has found itself.</param>
/// <param name="TableKeyUsed">The table that a read or an update was made with.</param>
public sealed record CloudRequestError(
    string ErrorMessage = "",
    HttpOutcome Result = HttpOutcome.InProgress,
    long ResponseCode = -1,
    TableKey? TableKeyUsed = null
)
{
    public CloudRequestError(HttpRequest request, TableKey? table)
        : this(request.Error, request.Outcome, request.StatusCode, table) { }

    /// <summary>
    /// The HTTP status, or null without a complete answer: after a lost connection, <see cref="ResponseCode"/> means
    /// nothing.
    /// </summary>
    internal long? Status =>
        Result is HttpOutcome.ProtocolError or HttpOutcome.DataProcessingError ? ResponseCode : null;

    internal bool IsServerFailure => Status is >= 500 and <= 599;

    internal bool IsTooLarge => Status is 413 or 414 or 431;
}
