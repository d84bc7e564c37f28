/*
 * Checks a typed year against an age range. The inherited Attempt ignores input until it has four
 * characters, then calls IsValidResponse, which takes MinAge as the lower bound for a mixed
 * audience and AdultAge otherwise.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks for the year of birth, typed.</summary>
public sealed class BirthYearChallenge : AgeGateChallenge
{
    public const string Name = "BirthYear";
    public const int YearStringLength = 4;

    public BirthYearChallenge(AgeGateViewUi? ui)
        : base(ui) => AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, Name);

    public int AdultAge { get; set; } = 14;

    public int MaxAge { get; set; } = DefaultMaxAge;

    public int MinAge { get; set; } = DefaultMinAge;

    /// <summary>Whether children pass too; the year of birth is then saved.</summary>
    public bool MixedAudienceChallenge { get; set; }

    public override int MaxInputLength => YearStringLength;

    public override void EnableUI() => AgeGateViewUi.Show(false, UI.OrNull()?.ChallengePromptText);

    public override void DisableUI() => AgeGateViewUi.Show(true, UI.OrNull()?.ChallengePromptText);

    public override void Reset() => Title = AgeGateUtilities.GetLocalizedText("AGEGATE_YOB");

    public override bool IsValidResponse(string input)
    {
        var year = ParseNumber(input);
        // Compares calendar years, not birthdays: in 2024, the input 2010 gives 14 and passes an
        // AdultAge of 14 in any month. Input that is no number makes the age null, which fails
        // both comparisons, so year has a value when it is saved.
        var age = Time.LocalNow.Year - year;
        var isValid = age >= (MixedAudienceChallenge ? MinAge : AdultAge) && age <= MaxAge;
        if (isValid && MixedAudienceChallenge)
        {
            SaveBirthYear(AgeGate.UserInfo, year!.Value);
        }

        return isValid;
    }

    protected override bool IsComplete(string input) => input.Length == YearStringLength;
}
