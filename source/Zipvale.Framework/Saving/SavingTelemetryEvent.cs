namespace Zipvale.Framework;

/// <summary>An analytics event of the saving module.</summary>
public sealed record SavingTelemetryEvent(string Name, Dictionary<string, string> Parameters, bool IsWhitelistIgnored);

public enum SavingTelemetryEventType
{
    MismatchedHash,
    MismatchedLegacyHash,
    HashWriteException,
    SaveFileWriteException,
    HashReadException,
    SaveFileReadException,
    ModuleUpdateSuccess,
    ModuleUpdateFailure,
    LegacyLoadingFailure,
}
