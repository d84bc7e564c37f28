/*
 * Deals pictures to the answer buttons and asks for one of them by name. Reset builds the
 * candidates from the configuration, draws a picture for each button and makes the one at a random
 * position the answer. IsValidResponse leaves the comparison to the base class, then adds the
 * feedback. The pictures and answers of the first two questions are also recorded for telemetry,
 * based on AttemptsCount.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Names a picture; the player has to tap the T-shirt that shows it.</summary>
public class ExitGateChallenge(AgeGateViewUi? ui, IReadOnlyList<string> images) : PictureChallenge(ui)
{
    public const string Name = "ExitGate";

    private const string NoAttempt = "NoAttempt";

    /// <summary>
    /// The member names are used as data: they match the configured names, complete the sprite
    /// paths and form the text keys. Renaming one means changing those too.
    /// </summary>
    public enum ChallengeGraphic
    {
        Apple = 0,
        Cloud = 1,
        Flower = 2,
        Heart = 3,
        House = 4,
        Leaf = 5,
        Airplane = 6,
        Star = 7,
        Sun = 8,
    }

    /// <summary>
    /// The names of the pictures to choose from. Names that are no <see cref="ChallengeGraphic"/> are skipped; if none
    /// is left, all pictures are used, because nobody could pass a gate without any.
    /// </summary>
    public IReadOnlyList<string> ConfiguredExitGateImages { get; } = images;

    /// <summary>Always 2, which allows one retry, whatever the request says.</summary>
    public override int MaxRetryCount
    {
        get => 2;
        set { }
    }

    private IEnumerable<ExitGateShirtGraphic> ChallengeGraphics =>
        ChallengeButtons
            .Select(static button => button.GetComponent<ExitGateShirtGraphic>())
            .OfType<ExitGateShirtGraphic>();

    public static string GetPath(ChallengeGraphic graphic) => "Sprites/ExitGate/" + graphic;

    public override void Reset()
    {
        // Matches names without regard to case. Distinct keeps a name that is configured twice
        // from being drawn twice as a separate candidate.
        var candidates = ConfiguredExitGateImages
            .SelectMany(static name =>
                Enum.GetValues<ChallengeGraphic>()
                    .Where(graphic => graphic.ToString().Equals(name, StringComparison.OrdinalIgnoreCase))
            )
            .Distinct()
            .ToList();
        if (ChallengeButtons.Count == 0)
        {
            // Without buttons there is nothing to ask, so the previous question and its telemetry
            // stay as they are.
            return;
        }

        if (candidates.Count == 0)
        {
            candidates.AddRange(Enum.GetValues<ChallengeGraphic>());
        }

        var shown = new List<ChallengeGraphic>();
        var answerAt = Dice.Range(0, ChallengeButtons.Count);
        foreach (var (index, button) in ChallengeButtons.Index())
        {
            // Draws without replacement, and repeats the last picture once the candidates run out:
            // Apple and Sun on three buttons can give Sun, Apple, Apple. The list is not empty at
            // the first button, so shown has an entry by the time it is needed.
            var graphic = candidates.Count > 0 ? Dice.Pick(candidates) : shown[^1];
            candidates.Remove(graphic);
            shown.Add(graphic);
            if (index == answerAt)
            {
                RightPicture = graphic.ToString();
                SetLocalizedChallengeGraphicQuestion(RightPicture);
            }

            button.Text.OrNull()?.SetValue(graphic.ToString());
            button.GetComponent<ExitGateShirtGraphic>()?.SetSprite(Resources.Load<Texture2D>(GetPath(graphic)));
        }

        // Has to follow the loop, which completes the list of pictures and sets RightPicture.
        NoteQuestion(string.Join(',', shown));
    }

    public override bool IsValidResponse(string input)
    {
        var isRight = base.IsValidResponse(input);
        if (!isRight)
        {
            UI.OrNull()?.DoFailFeedback();
        }

        // Fades the shirts after a right answer as well as a wrong one.
        foreach (var graphic in ChallengeGraphics)
        {
            graphic.SetAlpha(0.3f);
        }

        return isRight;
    }

    protected override void SetCommonUIActive(bool isActive)
    {
        // The close button and the grayscale background are switched opposite to the shirts: they
        // are hidden while this challenge is active.
        base.SetCommonUIActive(isActive);
        AgeGateViewUi.Show(!isActive, UI.OrNull()?.BackgroundGrayscaleImage);
        UI.OrNull()?.ShowCloseButton = !isActive;
        AgeGateViewUi.Show(isActive, UI.OrNull()?.KeypadTShirt, UI.OrNull()?.ExitGateContent);
    }

    protected virtual void SetLocalizedChallengeGraphicQuestion(string name) =>
        Title = AgeGateUtilities.GetLocalizedText($"AGEGATE_TSHIRT_{name}");

    /// <summary>
    /// At 0 attempts it records the first question and marks the second as NoAttempt; at 1 it
    /// overwrites that mark with the second question. Later questions change nothing.
    /// </summary>
    private void NoteQuestion(string shownImages)
    {
        if (AttemptsCount == 0)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.FirstAttemptCorrectAnswer, RightPicture);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.FirstAttemptImagesShown, shownImages);
        }

        if (AttemptsCount <= 1)
        {
            AgeGateTelemetry.AddProperty(
                AgeGateTelemetry.SecondAttemptCorrectAnswer,
                AttemptsCount == 0 ? NoAttempt : RightPicture
            );
            AgeGateTelemetry.AddProperty(
                AgeGateTelemetry.SecondAttemptImagesShown,
                AttemptsCount == 0 ? NoAttempt : shownImages
            );
        }
    }
}
