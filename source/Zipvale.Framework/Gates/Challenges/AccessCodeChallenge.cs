using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks for the code of <see cref="AccessCodeAgeGate"/>.</summary>
public sealed class AccessCodeChallenge(AgeGateViewUi? ui) : TypedChallenge(ui)
{
    public const string Name = "AccessCode";

    public override void EnableUI() => ShowNumbers(true);

    public override void DisableUI() => ShowNumbers(false);

    /// <summary>
    /// The first wrong code fails the gate, unless <see cref="AgeGateChallenge.MaxRetryCount"/> is raised after this
    /// call.
    /// </summary>
    public override void Reset()
    {
        Answer = AccessCodeAgeGate.Instance.OrNull()?.AccessCode ?? "";
        (AttemptsCount, MaxRetryCount) = (1, 0);
        (Prompt, Title) = ("", "Please Enter Access Code");
    }

    private void ShowNumbers(bool isShown)
    {
        AgeGateViewUi.Show(isShown, UI.OrNull()?.UserInputField, UI.OrNull()?.KeypadNumbers, UI.OrNull()?.InputLayout);
        AgeGateViewUi.Show(!isShown, UI.OrNull()?.KeypadShapes);
    }
}
