using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks for the age and saves the year of birth. There is one attempt, and it is not counted.</summary>
public sealed class MixedAudienceChallenge(AgeGateViewUi? ui) : AgeGateChallenge(ui)
{
    public const int MaxAgeStringLength = 3;

    public int MaxAge { get; set; }

    public int MinAge { get; set; }

    /// <summary>
    /// For a keypad without an OK button: the number of digits at which an age is submitted; 0 to wait for the button.
    /// </summary>
    public int SubmittedLength { get; set; }

    public override bool EnableOkButton => true;

    public override bool EnableResetInputButton => true;

    public override bool ChallengeOnButtonPress => SubmittedLength > 0;

    public override int MaxInputLength => MaxAgeStringLength;

    public override void Reset()
    {
        Title = AgeGateUtilities.GetLocalizedText("AGEGATE_DISABLE_ADS");
        Prompt = AgeGateUtilities.GetLocalizedText("AGEGATE_AGE");
    }

    public override bool IsValidResponse(string input) => input.Length is > 0 and <= MaxAgeStringLength;

    public override void Attempt(string input, Action<AgeGateChallengeResponse>? onResponse)
    {
        if (!IsValidResponse(input) || input.Length < SubmittedLength)
        {
            return;
        }

        if (ParseNumber(input) is { } age && age >= MinAge && age <= MaxAge)
        {
            SaveBirthYear(AgeGate.UserInfo, Time.LocalNow.Year - age);
            onResponse?.Invoke(AgeGateChallengeResponse.Success);
        }
        else
        {
            onResponse?.Invoke(AgeGateChallengeResponse.Fail);
        }
    }
}
