/*
 * Lays out buttons in four centred rows on one board, with a toggle and a slider to their right.
 * Build creates the touch and camera managers, then the board, and calls AddRow with a height and
 * the names for each row. AddRow creates its buttons first and places them afterwards, because the
 * spacing depends on their measured widths.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Showcases;

/// <summary>Every button of the game, at work: pressed, held, left and released, with its sounds.</summary>
[SceneName("Showcase/Buttons", About = "every button of the game, live: press them with one finger or with ten")]
internal sealed class ButtonsShowcase : SceneRecipe
{
    private const float Scale = 0.6f;
    private const float Middle = -50;

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var board = SpriteKit.AddGroup(null, "Board").Transform;
        SpriteKit.AddBackdrop(board);

        AddRow(board, 244, "OnePlayer", "TwoPlayers", "Play", "AgainRound", "Confirm", "Skip");
        AddRow(board, 26, "Race/Jump", "Race/Go", "Home", "Again", "OtherTrain", "Lefty", "Righty");
        AddRow(board, -136, "Map", "Collection", "Whistle", "MoveCogs", "TakeBack", "Back", "Close", "Pause", "Hub");
        AddRow(board, -250, "Settings", "Left", "Right", "Above", "Below", "AboveRed", "BelowRed", "AboveViolet", "BelowViolet");
        SpriteKit.AddToggle(board, "TurnRound", "TurnRoundOn", 470, -250, scale: Scale);
        AddSlider(board, 610, -60);
    }

    /// <summary>Side by side.</summary>
    private static void AddRow(Transform board, float y, params string[] names)
    {
        const float Gap = 18;

        // All buttons start at x = 0 and are moved below. The prefix "Race/" selects the other
        // atlas and is cut off by its five characters, so "Race/Jump" becomes "Jump" from the
        // atlas "Race".
        var buttons = Array.ConvertAll(
            names,
            name =>
                name.StartsWith("Race/", StringComparison.Ordinal)
                    ? SpriteKit.AddButton<UIButton>(board, name[5..], 0, y, atlas: "Race", scale: Scale)
                    : SpriteKit.AddButton<UIButton>(board, name, 0, y, scale: Scale)
        );
        // The collider's size doesn't include the scale, so it is multiplied in here to get the
        // width on the board.
        var widths = Array.ConvertAll(buttons, static button => button.GetComponent<BoxCollider>()!.Size.X * Scale);
        // The left edge of the row. Two colliders 200 wide give widths of 120 and a total of 258,
        // so the row starts at -50 - 129 = -179, with the button centres at -119 and 19.
        var left = Middle - (widths.Sum() + Gap * (buttons.Length - 1)) / 2;
        for (var i = 0; i < buttons.Length; i++)
        {
            buttons[i].Transform.LocalPosition = new Vector3(left + widths[i] / 2, y, 0);
            left += widths[i] + Gap;
        }
    }

    private static void AddSlider(Transform board, float x, float y)
    {
        var holder = SpriteKit.AddGroup(board, "Slider", x, y);
        holder.AddComponent<BoxCollider>(static box => box.Size = new Vector3(120, 500, 0));
        SpriteKit.AddSprite(holder.Transform, "Panels", "SliderTrack");
        var knob = SpriteKit.AddSprite(holder.Transform, "Panels", "SliderKnob_Up", z: -1).Transform;
        holder.AddComponent<UISlider>(slider =>
        {
            (slider.Slider, slider.IsHorizontal) = (knob, false);
            // The knob's end points lie 190 from the centre, while the collider reaches 250, so
            // touches up to 60 beyond either end still hit it.
            slider.MinBound = SpriteKit.AddGroup(holder.Transform, "Min", 0, -190).Transform;
            slider.MaxBound = SpriteKit.AddGroup(holder.Transform, "Max", 0, 190).Transform;
        });
    }
}
