namespace Zipvale.Framework;

/// <summary>Which challenge the gates show where, and the limits of the challenges.</summary>
public sealed class AgeGateConfiguration : FilterableConfiguration
{
    private static readonly string[] s_defaultImages =
    [
        "APPLE",
        "CLOUD",
        "FLOWER",
        "HEART",
        "HOUSE",
        "LEAF",
        "AIRPLANE",
        "STAR",
        "SUN",
    ];

    private Dictionary<string, AgeGateChallengeType> _overridenChallengeLocations = [];

    public override string Key => "AgeGate";

    public int MaximumAge { get; private set; } = AgeGateChallenge.DefaultMaxAge;

    public int MinimumAge { get; private set; } = AgeGateChallenge.DefaultMinAge;

    public bool ShowCloseButton { get; private set; } = true;

    /// <summary>Seconds without another key press after which a typed age counts as complete.</summary>
    public float AgeEnteredDelay { get; private set; }

    public bool FullScreenCloseButtonEnabled { get; private set; } = true;

    /// <summary>
    /// The challenge type at locations without an override. Unless it is the default, it replaces the type in every
    /// request that does not force its own.
    /// </summary>
    public AgeGateChallengeType AgeGateChallengeType { get; private set; }

    public bool ShowESRBLogoInExitGate { get; private set; } = true;

    public IReadOnlyList<string> ExitGateImages { get; private set; } = s_defaultImages;

    public AgeGateChallengeType GetLocationOverride(string location) =>
        _overridenChallengeLocations.GetValueOrDefault(location, AgeGateChallengeType);

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file == null)
        {
            return;
        }

        var values = file.Values;
        MaximumAge = values.GetValue("MaximumAge", AgeGateChallenge.DefaultMaxAge);
        MinimumAge = values.GetValue("MinimumAge", AgeGateChallenge.DefaultMinAge);
        ShowCloseButton = values.GetValue("ShowCloseButton", true);
        AgeEnteredDelay = values.GetValue("AgeEnteredDelay", 0f);
        FullScreenCloseButtonEnabled = values.GetValue("FullScreenCloseButtonEnabled", true);
        AgeGateChallengeType = AgeGate.GetChallengeType(
            values.GetValue("DefaultAgeGateChallengeType", AgeGateChallengeType.Default).ToString()
        );
        ShowESRBLogoInExitGate = values.GetValue("ShowESRBLogoInExitGate", true);
        ExitGateImages = values["ExitGateImages"] is ArrayList images ? [.. images.OfType<string>()] : s_defaultImages;
        if (values["AgeGateOverrides"] is Hashtable overrides)
        {
            _overridenChallengeLocations = overrides.ToDictionary(
                static location => location,
                static name => AgeGate.GetChallengeType(name as string)
            );
        }
    }
}
