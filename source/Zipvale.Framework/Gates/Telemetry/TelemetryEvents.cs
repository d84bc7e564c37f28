/*
 * Turns the outcome of a gate into analytics events. LogResult is the step that filters and
 * translates the result; LogResultEvent then sends two events that share one set of parameters.
 * After an age question, LogResult also has LogMixedGateEvents report whether the player is under
 * age, and a key in the save data keeps it from doing so again.
 */
namespace Zipvale.Framework;

/// <summary>Analytics events for the result of a gate.</summary>
public static class TelemetryEvents
{
    private const string MixedGateSentKey = "MixedGateTelemetrySent";

    public static void LogResult(
        string contextName,
        string? location,
        AgeGateChallengeType type,
        AgeGateChallengeResult result,
        int failedAttempts,
        string? telemetryLocation
    )
    {
        // A number outside the enum sends no result event, but the age step below still runs for
        // it.
        if (Enum.IsDefined(result))
        {
            LogResultEvent(
                contextName,
                location,
                type,
                result == AgeGateChallengeResult.Cancelled ? "Closed" : result.ToString(),
                failedAttempts,
                telemetryLocation
            );
        }

        if (type == AgeGateChallengeType.Age && !SaveManager.Instance.ContainsKey(MixedGateSentKey))
        {
            // Only the presence of the key is checked, so the value does not matter. It is saved
            // before the events go out, so a failure while sending does not cause a repeat.
            SaveManager.Instance.Save(MixedGateSentKey, true);
            LogMixedGateEvents();
        }
    }

    public static void LogResultEvent(
        string contextName,
        string? location,
        AgeGateChallengeType type,
        string? result,
        int failedAttempts,
        string? telemetryLocation
    )
    {
        var parameters = new Dictionary<string, string>();
        if (!string.IsNullOrEmpty(location))
        {
            parameters["Location"] = location;
        }

        if (!string.IsNullOrEmpty(result))
        {
            parameters["Age Gate Result"] = result;
        }

        parameters["Failed Attempts"] = $"{failedAttempts}";
        parameters["Challenge Type"] = type.ToString();
        // With the location "Shop", the type Age and the result "Closed", the name is
        // "Shop.AgeGate.Age.Closed"; without a location it starts at "AgeGate".
        TavroTelemetry.LogEvent(
            $"{Prefix(telemetryLocation)}AgeGate.{type}.{result}",
            parameters,
            ignoreWhitelist: true
        );
        TavroTelemetry.LogEvent(
            contextName.Contains("AgeGate") ? "AgeGate" : contextName,
            parameters,
            ignoreWhitelist: true
        );
    }

    public static void LogMixedGateEvents()
    {
        // Depends on the year of birth and the adulthood age held at this moment, so both must be
        // set before the call.
        var isUnderage = AgeGate.UserInfo.IsUnderage;
        TavroTelemetry.LogEvent("MixedGate." + (isUnderage ? "UnderAge" : "OverAge"), ignoreWhitelist: true);
        TavroTelemetry.LogEvent(
            "MixedGate",
            new Dictionary<string, string> { ["IsUnderage"] = isUnderage.ToString() },
            ignoreWhitelist: true
        );
    }

    internal static string Prefix(string? location) => string.IsNullOrEmpty(location) ? "" : location + ".";
}
