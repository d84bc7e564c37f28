namespace Zipvale.Framework;

/// <summary>Something that the saving module has to tell analytics.</summary>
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
