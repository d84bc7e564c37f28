namespace Zipvale.Engine;

/// <summary>How far a request has come, or how it ended.</summary>
public enum HttpOutcome
{
    InProgress = 0,
    Success = 1,

    /// <summary>No answer, or one that was cut off.</summary>
    ConnectionError = 2,

    /// <summary>The server answered with an error of its own.</summary>
    ProtocolError = 3,

    /// <summary>The answer came, but could not be used.</summary>
    DataProcessingError = 4,
}
