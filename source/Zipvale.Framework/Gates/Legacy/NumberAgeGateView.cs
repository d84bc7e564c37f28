/*
 * Builds sprite gates with a number pad. The base view creates the keypad and labels before the
 * gate, and each subclass only names its challenge type and, where needed, adjusts the challenge
 * in `ConfigureChallenge`.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A gate of sprites at which a number is typed.</summary>
public abstract class NumberAgeGateView : LegacyAgeGateView
{
    internal TextMesh? CodeText;
    internal TextMesh? InputText;
    internal UIButton[] NumberPadButtons = [];

    protected override void OnCreate()
    {
        // These must exist before the base class adds the `AgeGate`, which looks for them when it is created.
        AddComponent<LegacyAgeGateKeypad>().SetButtons(NumberPadButtons);
        // Only the prompt and the input have a mesh here; the title and the detailed message stay
        // null.
        AddComponent<LegacyAgeGateLabels>(labels =>
            (labels._challengePromptText, labels._userInputText) = (CodeText, InputText)
        );
        base.OnCreate();
    }
}

public class BirthYearAgeGateView : NumberAgeGateView
{
    protected override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.BirthYear;
}

/// <summary>Kept for other games.</summary>
public class MultiplicationAgeGateView : NumberAgeGateView
{
    protected override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.Multiplication;
}

public class SequenceAgeGateView : NumberAgeGateView
{
    internal int InputLength = 4;

    protected override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.Sequence;

    protected override void ConfigureChallenge()
    {
        // The base call sets the number of wrong answers allowed, so overrides must keep it.
        base.ConfigureChallenge();
        (AgeGate.Challenge as SequenceChallenge)?.Length = InputLength;
    }
}

public class YearsAgeOldGateView : NumberAgeGateView
{
    /// <summary>
    /// Serves as the lowest accepted age and also sets how many digits trigger a submission. With
    /// 13 that is two digits, so a lone "9" gets no response until another digit follows.
    /// </summary>
    internal int _minimumAge = 13;

    protected override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.Age;

    protected override void ConfigureChallenge()
    {
        base.ConfigureChallenge();
        if (AgeGate.Challenge is MixedAudienceChallenge challenge)
        {
            (challenge.MinAge, challenge.SubmittedLength) = (_minimumAge, $"{_minimumAge}".Length);
        }
    }
}
