/*
 * Builds what the HUD shows at the end of a race and stores the parts in fields of GameUIService.
 * AddCelebration makes the winner's words, balloons and confetti, and AddButtons makes the tray
 * and its buttons. The words, tray and buttons are left inactive, so they appear once other code
 * activates them.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Races.HudParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>The winner's name among balloons and confetti, and the buttons that follow.</summary>
internal static class FinishContent
{
    /// <summary>
    /// Completes the sprite names "Balloon..." and the effect names "Confetti...", so a new colour
    /// needs both pictures.
    /// </summary>
    private static readonly string[] s_colors = ["Red", "Green", "Yellow", "Violet", "Turquoise", "Blue", "Orange"];

    public static void AddCelebration(Transform hud, GameUIService ui)
    {
        var words = AddGroup(hud, "Winner", 0, 262, -24).Turned(-2).Hidden();
        ui._winnerUITextContainer = words.SceneObject;
        ui._winnerNameSprite = AddSprite(words, "TrainNames/VorenName", "VOREN");
        ui._winTextSprite = AddSprite(words, "WinEvolveUpgradeAtlas_en", "WINS_en");
        ui._winnerNameSprite.Wear(ClipShader);
        ui._winTextSprite.Wear(ClipShader);
        words.AddComponent<WinnerBanner>(banner => banner._words = [ui._winnerNameSprite, ui._winTextSprite]);

        ui._balloonsParent = AddBalloons(hud);
        // The screen is 768 high, so 420 lies 36 above its top edge, and the upended emitters
        // throw the confetti down into view.
        var sky = AddGroup(hud, "Confetti", 0, 420, -22).Upended();
        ui._confettiParticles = [.. s_colors.Select(color => AddConfetti(sky, color))];
    }

    public static void AddButtons(Transform hud, GameUIService ui)
    {
        // Row steps back by the same Edge, so x positions inside it count from the middle of a
        // 16:9 screen although the group is held to the side.
        var row = AddGroup(AddGroup(hud, "EndOfRace", Edge, 0, -30).HeldToSide(), "Row", -Edge);
        var tray = AddSprite(row, "Panels", "EndTray", 120, -214);
        tray.Transform.LocalScale = new Vector3(0.92f, 1, 1);
        ui._endRaceButtonsTray = Rising(tray).SceneObject;
        ui._endRaceQuitOrMapSelectionButton = Rising(AddRaceButton(row, "Map", -190, -214, 176f / 206));
        ui._endRaceQuitOrMapSelectionButtonSprite = ui._endRaceQuitOrMapSelectionButton.Sprite;
        ui._endRaceCharacterSelectButton = Rising(AddRaceButton(row, "OtherTrain", 36, -214, 176f / 206));
        ui._endRaceRestartButton = Rising(AddRaceButton(row, "AgainRound", 478, -186));
        AddHalo(ui._endRaceRestartButton.Transform, 262);

        // Hides the part before adding the slide, so that it is inactive until the HUD shows it.
        // The offset of 380 takes the tray from -214 to -594, below the screen's lower edge at
        // -384.
        static T Rising<T>(T part)
            where T : Component
        {
            part.Hidden().AddComponent<SlideInOnActivation>(static slide => slide._offset = new Vector3(0, -380, 0));
            return part;
        }
    }

    /// <summary>
    /// Adds two streams of balloons below the screen. They are at its sides, so that they do not cover the winner's
    /// face.
    /// </summary>
    private static Transform AddBalloons(Transform hud)
    {
        const int Rows = 11;
        var balloons = AddGroup(hud, "Balloons", 0, -600, -20);
        float[] inset = [80, 215, 50, 170, 260, 110];
        foreach (var side in (int[])[-1, 1])
        {
            var stream = AddGroup(balloons, "Stream", side * Edge, side * 45).HeldToSide();
            for (var row = 0; row < Rows; row++)
            {
                // Shifts the right stream by four so that the sides differ. Row 0 is red, 80 from
                // the edge and tilted -8 degrees on the left, but turquoise, 260 from the edge and
                // tilted 8 on the right.
                var turn = row + (side + 1) * 2;
                var name = "Balloon" + s_colors[turn % s_colors.Length];
                var (x, scale) = (-side * inset[turn % inset.Length], 0.85f + 0.15f * (turn % 3));
                AddSprite(stream, "Effects", name, x, -170 * row, -0.1f * row, scale)
                    .Transform.Turned(turn % 5 * 4 - 8);
            }
        }

        return balloons;
    }

    private static ParticleEmitter AddConfetti(Transform sky, string color) =>
        Sparks.Add(
            sky,
            "Confetti" + color,
            Vector3.Zero,
            confetti =>
            {
                // Each colour has its own emitter: 8 pieces at once, then 7 a second for 5
                // seconds. With a life of 3.6, about 33 exist together, within the limit of 40.
                confetti.ShowEffect("Confetti" + color);
                (confetti.Shape, confetti.BoxSize) = (EmitterShape.Box, new Vector3(1700, 0, 40));
                (confetti.Duration, confetti.IsLooping, confetti.Bursts) = (5, false, [(0, 8)]);
                (confetti.Rate, confetti.MaxParticles, confetti.Lifetime) = (7, 40, 3.6f);
                (confetti.Speed, confetti.Gravity, confetti.Drag) = ((120, 620), new Vector3(0, -260, 0), 1.1f);
                (confetti.MinSize, confetti.MaxSize) = (new Vector3(20), new Vector3(36));
                (confetti.Rotation, confetti.Spin) = ((0, 360), (-320, 320));
                confetti.SizeOverLife = new Curve((0, 1), (0.85f, 1), (1, 0));
            }
        );
}
