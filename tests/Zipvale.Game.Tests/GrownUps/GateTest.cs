/*
 * Supplies the steps that the gate tests share: opening a showcase screen, typing digits, and
 * answering rightly or wrongly. The answers are worked out from the challenge of the gate on
 * screen, so the view that holds the gate must be the current one when a helper runs.
 */
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

/// <summary>Plays the grown-ups' screens as a parent does.</summary>
public abstract class GateTest : PlayTest
{
    protected static AgeGate Gate => Flow.CurrentView!.GetComponent<AgeGate>()!;

    protected void OpenShowcase(string choice, string view)
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        Play(0.1f);
        Tap("Open" + choice);
        WaitForView(view);
        Play(0.5f);
    }

    protected void Type(string digits)
    {
        foreach (var digit in digits)
        {
            Tap($"Key{digit}");
        }
    }

    /// <summary>
    /// Works for challenges that have a typed answer. For any other kind the cast throws, which
    /// also makes this a check of the kind.
    /// </summary>
    protected void PassGate()
    {
        WaitForView("AGE_GATE");
        Play(0.5f);
        Type(((IAnswerableChallenge)Gate.Challenge!).Answer);
    }

    /// <summary>Taps the shape or T-shirt that the gate asks for.</summary>
    protected static void TapRightPicture()
    {
        // The wording of the question and the button may differ: "aeroplane" becomes "airplane"
        // before the comparison. Single fails the test when no active button matches, or more than
        // one.
        var question = Gate.Challenge is ExitGateImageChallenge ? TextOf("Sentence/End") : TextOf("Heading/Title");
        Tap(
            Gate._ageGateViewUI!.Keypad!.Buttons.Single(button =>
                button.SceneObject.IsActive
                && question
                    .Replace(" ", "")
                    .Replace("aero", "air")
                    .Contains(button.Text!.Value, StringComparison.OrdinalIgnoreCase)
            ).SceneObject
        );
    }

    /// <summary>
    /// Changes every digit but keeps the length, so the answer is complete and surely wrong: 314
    /// becomes 121.
    /// </summary>
    protected void TypeWrongAnswer() =>
        Type(
            string.Concat(
                ((IAnswerableChallenge)Gate.Challenge!).Answer.Select(static digit => digit == '1' ? '2' : '1')
            )
        );

    protected static string TextOf(string path) => Find(path)!.GetComponentInChildren<TUIText>()!.Value;
}
