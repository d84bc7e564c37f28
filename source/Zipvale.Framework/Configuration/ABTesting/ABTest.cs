using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Runs A/B tests that the configuration server controls: sends it the player's data with every request,
/// and reads the player's group from its answer.
/// </summary>
public static class ABTest
{
    public const string DetailsSentTelemetry = "ABTest_DetailsSent";

    static ABTest() =>
        Application.WorldEmptied += static () =>
        {
            IsInitialized = false;
            Configuration = null;
        };

    public static bool IsInitialized { get; private set; }

    public static ABTestConfiguration? Configuration { get; private set; }

    public static void Initialize()
    {
        if (IsInitialized)
        {
            return;
        }

        Configuration = DynamicConfiguration.Create<ABTestConfiguration>();
        Configuration.Start();
        IsInitialized = true;
        if (!DataServerClient.IsInstanceNull)
        {
            DataServerClient.Instance.Add(new ABTestParameterProvider());
        }

        DataServerClient.ABTestingInitialized = true;
    }

    public static void SetIsUserEligible(bool isEligible)
    {
        if (Configuration != null)
        {
            Configuration.IsUserEligible = isEligible;
        }
    }

    public static bool IsAbInformationAvailable() => Configuration != null && Configuration.IsAbInformationAvailable();

    /// <summary>Returns the parameters for the server, and reports them to analytics.</summary>
    public static string ParameterJsonContent(bool humanReadable, bool keysAlphabetical)
    {
        if (Configuration == null)
        {
            return "{}";
        }

        var group = Configuration.UserGroups is [var first, ..] ? first : new ABTestUserGroup();
        var facts = Configuration.GetFacts();
        var groups = new ArrayList();
        if (group.IsComplete)
        {
            groups.Add(group.ToTable());
        }

        var json = TavroJson.JSONEncode(
            new Hashtable(facts) { [ABTestConfiguration.Keys.UserGroups] = groups },
            humanReadable,
            keysAlphabetical
        );
        var details = facts.ToDictionary(static fact => fact.Key, static fact => fact.Value?.ToString() ?? "");
        details["UserGroupName"] = group.Name;
        details["UserGroupVariant"] = group.Variant;
        details["ConfigsAffected"] = group.JoinedConfigs;
        TavroTelemetry.LogEvent(DetailsSentTelemetry, details, ignoreWhitelist: true);
        return json!;
    }

    /// <summary>The same parameters, escaped for use in a URL.</summary>
    public static string ParameterUriContent(bool humanReadable, bool keysAlphabetical) =>
        Uri.EscapeDataString(ParameterJsonContent(humanReadable, keysAlphabetical));
}
