/*
 * Draws a row of random digits, shows them as words, and expects them typed as digits. `Reset`
 * must create the answer before the prompt, which is derived from it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Spells out digits, which are to be typed: this requires reading.</summary>
public sealed class SequenceChallenge : TypedChallenge
{
    public const string Name = "Sequence";

    public SequenceChallenge(AgeGateViewUi? ui, Dictionary<string, object?>? parameters)
        : base(ui)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, Name);
        ApplyLayer(parameters);
    }

    /// <summary>
    /// Read when `Reset` draws an answer, so a change takes effect at the next question.
    /// </summary>
    public int Length { get; set; } = 4;

    public override void Reset()
    {
        Answer = CreateAnswer();
        Prompt = CreatePrompt(Answer);
        Title = AgeGateUtilities.GetLocalizedText("AGEGATE_NUMBERS");
    }

    /// <summary>
    /// For "407" this joins the words for 4, 0 and 7. Digits without a text are left out.
    /// </summary>
    public static string CreatePrompt(string answer) =>
        string.Join(
                AgeGateUtilities.GetLocalizedText("AGEGATE_SEPARATOR", ", "),
                answer
                    .Select(static digit => AgeGateUtilities.GetLocalizedText($"AGEGATE_{digit}"))
                    .Where(static word => word.Length > 0)
            )
            .Trim(' ', ',');

    /// <summary>
    /// Digits may repeat, and a leading zero survives because the answer is text.
    /// </summary>
    private string CreateAnswer() => string.Concat(Enumerable.Range(0, Length).Select(static _ => Dice.Range(0, 10)));
}
