namespace Zipvale.Framework;

/// <summary>How a list of promoted apps advances from app to app.</summary>
public static class TavroNetworkHubCycle
{
    /// <summary>Whether the list starts over each time, advances within a run, or continues in the next run.</summary>
    public enum eType
    {
        NoCycle = 0,
        SessionCycle = 1,
        ResumeCycle = 2,
    }

    /// <summary>
    /// Parses a type. An empty text means <see cref="eType.NoCycle"/>, an unknown one <see cref="eType.ResumeCycle"/>.
    /// </summary>
    public static eType CycleType(string? text) =>
        text?.Trim().ToUpperInvariant() switch
        {
            null or "" or "NOCYCLE" or "0" => eType.NoCycle,
            "SESSIONCYCLE" or "1" => eType.SessionCycle,
            _ => eType.ResumeCycle,
        };
}
