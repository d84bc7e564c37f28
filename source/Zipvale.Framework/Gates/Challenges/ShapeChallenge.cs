/*
 * Puts a coloured shape on each button and asks for one of them by name. `Reset` works on the
 * buttons that `SetupButtons` collected, so those must be there first. It labels each button with
 * its colour and shape, and stores the name of the chosen one as the answer, which the base class
 * compares with the input.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Names a colour and a shape to tap.</summary>
public class ShapeChallenge : PictureChallenge, IAnswerableChallenge
{
    public const string ChallengeName = "Shape";

    public ShapeChallenge(AgeGateViewUi? ui, Dictionary<string, object?>? parameters)
        : base(ui)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, ChallengeName);
        ApplyLayer(parameters);
    }

    public enum Colours
    {
        Black = 0,
        Grey = 1,
        White = 2,
    }

    public enum Shapes
    {
        Triangle = 0,
        Square = 1,
        Circle = 2,
        Heart = 3,
    }

    public string Answer => RightPicture;

    /// <summary>
    /// A value outside the enum falls back to the triangle, so the path always names a listed
    /// shape.
    /// </summary>
    public static string GetPath(Shapes shape) => "Sprites/" + (Enum.IsDefined(shape) ? shape : Shapes.Triangle);

    /// <summary>Chooses a new question. No shape is repeated, and no colour before all have been used.</summary>
    public override void Reset()
    {
        var (shapes, colours) = (Enum.GetValues<Shapes>().ToList(), Enum.GetValues<Colours>().ToList());
        // The position of the answer is fixed before the pictures are drawn; the loop picks up the
        // name when it gets there.
        var answerAt = Dice.Range(0, ChallengeButtons.Count);
        var (colour, shape) = (GenerateRandomColour(), GenerateRandomShape());
        foreach (var (index, button) in ChallengeButtons.Index())
        {
            var name = $"{colour}{shape}";
            if (index == answerAt)
            {
                RightPicture = name;
                SetLocalizedShapeQuestion(name);
            }

            // The label carries the same string as `RightPicture`, such as "GreyHeart"; changing
            // one format without the other would make every tap wrong.
            button.Text.OrNull()?.SetValue(name);
            if (button.TargetGraphic is TUIImage image)
            {
                image.SetTexture(Resources.Load<Texture2D>(GetPath(shape)));
                image.Color = colour switch
                {
                    Colours.Black => Color.Black,
                    Colours.Grey => new Color(0.6f, 0.6f, 0.6f, 1),
                    _ => Color.White,
                };
            }

            shapes.Remove(shape);
            // With four buttons, the first three use up the three colours, so the fourth draws
            // from the full set again, while its shape is the last one left.
            colours.Remove(colour);
            if (shapes.Count > 0)
            {
                (colour, shape) = (colours.Count > 0 ? Dice.Pick(colours) : GenerateRandomColour(), Dice.Pick(shapes));
            }
        }
    }

    protected override void SetCommonUIActive(bool isActive)
    {
        base.SetCommonUIActive(isActive);
        // The shape keys show exactly when the base class hides the number keys.
        AgeGateViewUi.Show(isActive, UI.OrNull()?.KeypadShapes);
    }

    protected virtual void SetLocalizedShapeQuestion(string name) =>
        Title = AgeGateUtilities.GetLocalizedText("AGEGATE_SHAPE_" + name);

    private static Shapes GenerateRandomShape() => Dice.Pick(Enum.GetValues<Shapes>());

    private static Colours GenerateRandomColour() => Dice.Pick(Enum.GetValues<Colours>());
}
