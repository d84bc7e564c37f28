namespace Zipvale.Framework;

/// <summary>How a list of promoted apps advances from app to app.</summary>
public static class TavroNetworkHubCycle
{
    /// <summary>Never, within a run, or across runs.</summary>
    public enum eType
    {
        NoCycle = 0,
        SessionCycle = 1,
        ResumeCycle = 2,
    }

    /// <summary>No text means no cycle; a text that names no type means <see cref="eType.ResumeCycle"/>.</summary>
    public static eType CycleType(string? text) =>
        text?.Trim().ToUpperInvariant() switch
        {
            null or "" or "NOCYCLE" or "0" => eType.NoCycle,
            "SESSIONCYCLE" or "1" => eType.SessionCycle,
            _ => eType.ResumeCycle,
        };
}
