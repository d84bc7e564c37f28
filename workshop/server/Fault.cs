namespace Zipvale.Workshop.Server;

/// <summary>A way in which the server misbehaves on purpose.</summary>
public enum Fault
{
    None,

    /// <summary>Responses are slow.</summary>
    Slow,

    /// <summary>The request is processed, but the connection ends in the middle of the response.</summary>
    Cut,

    /// <summary>The request is processed, but the second half of the response is never sent.</summary>
    Stall,

    /// <summary>The right headers are sent with the wrong body.</summary>
    Lie,

    /// <summary>The request is ignored, and the status is 503.</summary>
    Error,
}
