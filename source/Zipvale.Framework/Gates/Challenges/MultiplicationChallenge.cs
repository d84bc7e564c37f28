/*
 * Makes a multiplication question by drawing one factor from each of two lists, and keeps the
 * product as text for the base class to compare with the typed input.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks for a product from the times tables.</summary>
public sealed class MultiplicationChallenge(AgeGateViewUi? ui) : TypedChallenge(ui)
{
    public const string Name = "Multiplication";

    private const int MaxDraws = 200;

    private static readonly int[] s_equationPart1 = [2, 3, 4, 6, 7, 8, 9];
    private static readonly int[] s_equationPart2 = [2, 10];

    public override void Reset()
    {
        var (first, second, draws) = (0, 0, 0);
        // Draws again while the product equals the previous answer, so that a new question
        // differs; `MaxDraws` bounds the loop.
        do
        {
            (first, second) = (Dice.Pick(s_equationPart1), Dice.Pick(s_equationPart2));
        } while ($"{first * second}" == Answer && ++draws < MaxDraws);

        // Swaps the factors about half the time: 7 x 2 may appear as 2 x 7, with the same answer.
        if (Dice.Range(0, 2) == 0)
        {
            (first, second) = (second, first);
        }

        Answer = $"{first * second}";
        Prompt = $"{LocalizeNumber(first)} x {LocalizeNumber(second)} = ?";
        Title = AgeGateUtilities.GetLocalizedText("AGEGATE_MULTIPLICATION");
    }

    /// <summary>
    /// Looks up each digit separately, so 10 joins the texts of 1 and 0. If nothing is found, the
    /// plain number is used.
    /// </summary>
    public static string LocalizeNumber(int number) =>
        string.Concat($"{number}".Select(static digit => TUIText.GetLocalizedText($"AGEGATE_DIGIT_{digit}", null)))
            is { Length: > 0 } text
            ? text
            : $"{number}";
}
