namespace Zipvale.Framework;

/// <summary>How a campaign moves on from app to app: never, within a run, or across runs.</summary>
public enum TavroNetworkHubCycle
{
    NoCycle = 0,
    SessionCycle = 1,
    ResumeCycle = 2,
}
