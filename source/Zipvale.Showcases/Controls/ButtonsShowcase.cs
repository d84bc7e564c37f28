/*
 * Lays out the game's buttons in rows on one board, with a sliding tray below and a vertical
 * slider beside them. Build creates the touch and camera managers, then the ground, then the board
 * with its rows. AddRow makes the buttons of a row, measures their colliders and centres the row
 * by those widths. AddTray looks up the pause button by name, so the row that holds it must be
 * added first.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Every button of the game, at work: pressed, held, left and released, with its sounds.</summary>
[SceneName("Showcase/Buttons", About = "every button of the game, live: press them with one finger or with ten")]
internal sealed class ButtonsShowcase : SceneRecipe
{
    /// <summary>
    /// Passed to the buttons as their scale and applied again to the collider widths in AddRow. The
    /// two must agree, or the buttons of a row overlap or drift apart.
    /// </summary>
    private const float Scale = 0.6f;

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        ScreenParts.AddMenuGround(ScreenParts.AddGroup(null, "Ground"));
        var board = ScreenParts.AddGroup(null, "Board").OnNarrowScreens(0.75f, 0, 0);

        var rows = ScreenParts.AddGroup(board, "Rows", -50);
        AddRow(rows, 244, "OnePlayer", "TwoPlayers", "Play", "AgainRound", "Confirm", "Skip");
        AddRow(rows, 26, "Race/Jump", "Race/Go", "Home", "Again", "OtherTrain", "Lefty", "Righty");
        AddRow(rows, -136, "Map", "Collection", "Whistle", "MoveCogs", "TakeBack", "Back", "Close", "Pause", "Hub");
        var tray = AddTray(rows);
        AddRow(
            tray.Transform,
            44,
            "Settings",
            "Left",
            "Right",
            "Above",
            "Below",
            "AboveRed",
            "BelowRed",
            "AboveViolet",
            "BelowViolet"
        );
        ScreenParts.AddToggle(rows, "TurnRound", "TurnRoundOn", 510, -136, scale: Scale);
        AddSlider(board, 610, -60);
    }

    /// <summary>Adds a tray that the pause button slides out and in.</summary>
    private static UIPanel AddTray(Transform rows)
    {
        var holder = ScreenParts.AddGroup(rows, "Tray", 0, -332, -10);
        ScreenParts.AddSprite(holder, "Panels", "EndTray", z: 1);
        var tray = holder.AddComponent<UIPanel>(static panel =>
        {
            panel.HiddenPositionDiff = new Vector3(0, -180, 0);
            (panel.SfxShow, panel.SfxHide) = (ScreenParts.Sound("Panel_SlideIn"), ScreenParts.Sound("Panel_SlideOut"));
        });
        // The tray is asked for its state at each press, so one handler serves both directions: a
        // hidden tray is shown, a shown one hidden.
        rows.Find("Pause")!.GetComponent<UIButton>()!.ButtonFiredResponse += () => tray.Toggle(tray.IsHidden);
        return tray;
    }

    private static void AddRow(Transform parent, float y, params string[] names)
    {
        const float Gap = 2;

        // "Race/Jump" becomes the button "Jump" from the Race atlas; a name without the prefix
        // uses the default atlas. X is 0 for now, because the row can be centred only when all
        // widths are known.
        var buttons = Array.ConvertAll(
            names,
            name =>
                name.StartsWith("Race/", StringComparison.Ordinal)
                    ? ScreenParts.AddButton<UIButton>(parent, name[5..], 0, y, atlas: "Race", scale: Scale)
                    : ScreenParts.AddButton<UIButton>(parent, name, 0, y, scale: Scale)
        );
        var widths = Array.ConvertAll(buttons, static button => button.GetComponent<BoxCollider>()!.Size.X * Scale);
        // Widths of 100, 80 and 60 with two gaps of 2 make 244, so the left edge is at -122 and
        // the centres come to -72, 20 and 92.
        var left = -(widths.Sum() + Gap * (buttons.Length - 1)) / 2;
        for (var i = 0; i < buttons.Length; i++)
        {
            buttons[i].Transform.LocalPosition = new Vector3(left + widths[i] / 2, y, 0);
            left += widths[i] + Gap;
        }
    }

    private static void AddSlider(Transform board, float x, float y)
    {
        var holder = ScreenParts.AddGroup(board, "Slider", x, y);
        // The touch area is 500 high while the bounds of the knob lie 380 apart, which leaves a
        // finger 60 units beyond each of them.
        holder.AddComponent<BoxCollider>(static box => box.Size = new Vector3(120, 500, 0));
        ScreenParts.AddSprite(holder, "Panels", "SliderTrack");
        var knob = ScreenParts.AddSprite(holder, "Panels", "SliderKnob_Up", z: -1).Transform;
        holder.AddComponent<UISlider>(slider =>
        {
            (slider.Slider, slider.IsHorizontal) = (knob, false);
            slider.MinBound = ScreenParts.AddGroup(holder, "Min", 0, -190);
            slider.MaxBound = ScreenParts.AddGroup(holder, "Max", 0, 190);
        });
    }
}
