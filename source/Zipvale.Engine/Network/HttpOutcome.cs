namespace Zipvale.Engine;

/// <summary>The progress or result of a request.</summary>
public enum HttpOutcome
{
    InProgress = 0,
    Success = 1,

    /// <summary>No response, or an incomplete one.</summary>
    ConnectionError = 2,

    /// <summary>The server responded with an error status.</summary>
    ProtocolError = 3,

    /// <summary>The response was received, but could not be processed.</summary>
    DataProcessingError = 4,
}
