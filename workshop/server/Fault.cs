namespace Zipvale.Workshop.Server;

/// <summary>A way in which the server misbehaves on purpose.</summary>
public enum Fault
{
    None,

    /// <summary>Answers trickle.</summary>
    Slow,

    /// <summary>The work is done, but the connection ends in the middle of the answer.</summary>
    Cut,

    /// <summary>The work is done, but the second half of the answer never comes.</summary>
    Stall,

    /// <summary>The right headers come with the wrong bytes.</summary>
    Lie,

    /// <summary>Nothing is done, and the status is 503.</summary>
    Error,
}
