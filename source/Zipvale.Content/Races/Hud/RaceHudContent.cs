/*
 * Assembles the whole race HUD below one group and stores each widget in the GameUIService, which
 * gets variants for a single player and for the left and right player side by side. Build is the
 * entry: it makes small widgets with the private helpers and leaves the larger ones to the other
 * content classes. Anchors have to exist before the widgets that hang on them. The z values decide
 * what covers what, and a smaller one is nearer.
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

/// <summary>The HUD of a race, for one player and for two. It lies between the depths 0 and -100.</summary>
internal static class RaceHudContent
{
    /// <summary>Builds every widget below the root, and passes them to the service.</summary>
    public static void Build(SceneObject root, GameUIService ui)
    {
        var hud = AddGroup(root.Transform, "Hud");
        // Three separate effects, since the two for the half screens need clip settings of their
        // own.
        ui._singlePlayerSpeedLinesUI = AddSpeedLines(hud, side: 0);
        ui._leftPlayerSpeedLinesUI = AddSpeedLines(hud, side: -1);
        ui._rightPlayerSpeedLinesUI = AddSpeedLines(hud, side: 1);
        AddSprite(hud, "Panels", "Divider", z: -1).AddComponent<ScreenDivider>();
        ui._raceMeter = MetersContent.AddRaceMeter(hud);

        ui._centerTachometer = AddTachometer(hud, "CenterTachometer", 0, 1, narrowX: 0, narrowScale: 0.8f);
        // The rev meter is 455 wide, so at a scale of 0.76 it reaches 173 to each side of its
        // centre. At 214 from the middle, the two meters stay about 41 units clear of the centre
        // line.
        ui._leftTachometer = AddTachometer(hud, "LeftTachometer", -214, 0.76f, narrowX: -132, narrowScale: 0.52f);
        ui._rightTachometer = AddTachometer(hud, "RightTachometer", 214, 0.76f, narrowX: 132, narrowScale: 0.52f);

        // The anchors come first, because each boost meter is built as a child of the one it is
        // given.
        var left = AddGroup(hud, "BoostMeterLeft", -548, 190, -14).HeldToSide();
        var right = AddGroup(hud, "BoostMeterRight", 548, 190, -14).HeldToSide();
        (ui._singlePlayerBoostMeterDefaultAnchor, ui._singlePlayerBoostMeterSideSwitchAnchor) = (right, left);
        // The single player's meter starts on the right, the default side, and shares that anchor
        // with the right player's meter. The two would overlap if both were shown, but a boost
        // meter starts with its sprites hidden.
        ui._singlePlayerBoostMeter = MetersContent.AddBoostMeter(right);
        ui._leftPlayerBoostMeter = MetersContent.AddBoostMeter(left);
        ui._rightPlayerBoostMeter = MetersContent.AddBoostMeter(right);

        ui._leftPlayerControls = ControlsContent.Add(hud, side: -1);
        ui._rightPlayerControls = ControlsContent.Add(hud, side: 1);

        // The skip button's panel rests at x = 520 and has an offset of 400 to the right, which
        // carries it towards the edge of the screen.
        ui._racePreviewSkipPanel = AddSlidingPanel(
            AddGroup(hud, "Preview", z: -18),
            "SkipPanel",
            520,
            -212,
            new Vector2(400, 0)
        );
        ui._racePreviewSkipButton = AddRaceButton(ui._racePreviewSkipPanel.Transform, "Skip");
        ui._racePreviewSkipPanel.Carrying(ui._racePreviewSkipButton);

        var recording = AddGroup(hud, "VideoRecording", 250, 330, -18);
        // The three buttons of this group start hidden, so they take no part in a race unless
        // something shows them.
        ui._cycleCamVideoRecordinButton = AddRaceButton(recording, "TurnRound", 0, 0, 0.5f).Hidden();
        ui._autopilotToggle = AddRaceButton(recording, "Play", 70, 0, 0.2f).Hidden();
        ui._toggleP2Visual = AddRaceButton(recording, "OtherTrain", 140, 0, 0.28f).Hidden();

        FinishContent.AddCelebration(hud, ui);
        FinishContent.AddButtons(hud, ui);
        ui._raceCountdown = AddCountdown(hud);
        PauseContent.AddPauseButton(hud, ui);
        ui._pauseMenuController = PauseContent.AddPauseMenu(hud);
        // At -100 this is the nearest depth of the HUD, in front of the pause menu at -50 and its
        // preview at -60, so the white screen can cover them too.
        ui._whiteScreenController = HintParts.AddWhiteScreen(hud, -100);
    }

    /// <summary>
    /// The given x and scale hold for wide screens; on narrow ones the narrow pair takes over and
    /// the meter sits 8 units lower, at -320. The placement is done on the holder, so the meter
    /// built inside it needs to know nothing of the screen's shape.
    /// </summary>
    private static Tachometer AddTachometer(
        Transform hud,
        string name,
        float x,
        float scale,
        float narrowX,
        float narrowScale
    ) =>
        RevMeter.AddTachometer(
            AddGroup(hud, name, x, -312, -2).Scaled(scale).OnNarrowScreens(narrowScale, narrowX, -320)
        );

    private static RaceCountdown AddCountdown(Transform hud)
    {
        var root = AddGroup(hud, "Countdown", z: -40);
        // A scale of 0 keeps the sign unseen until the countdown enlarges it. The sprite named
        // here is just the first picture.
        var sign = AddSprite(root, "Countdown", "Number_3", 0, 72, scale: 0);
        return root.AddComponent<RaceCountdown>(countdown =>
            (countdown._countdownSprite, countdown._countdownAudio) = (sign, Sound("Countdown"))
        );
    }

    /// <param name="side">
    /// -1 keeps the lines on the left half of the screen, 1 on the right half; 0 uses the whole screen.
    /// </param>
    private static UISpeedLinesVFX AddSpeedLines(Transform hud, int side)
    {
        var lines = Sparks.Add(
            hud,
            "SpeedLines",
            Vector3.Zero,
            lines =>
            {
                // Has to run before the material is replaced below, which takes its texture from
                // the material already in place.
                lines.ShowSpeedLine();
                (lines.Shape, lines.Radius, lines.Speed) = (EmitterShape.Rim, 0.46f, (500, 1000));
                (lines.Rate, lines.MaxParticles, lines.Lifetime) = (side == 0 ? 70 : 40, 40, (0.2f, 0.4f));
                (lines.MinSize, lines.MaxSize, lines.Stretch) = (new Vector3(5, 90, 1), new Vector3(11, 220, 1), 0.05f);
                // The lines fade in and out again over their life, so none appears or vanishes at
                // full strength.
                lines.ColorOverLife = new Gradient(
                    Color.White.WithAlpha(0),
                    Color.White.WithAlpha(0.8f),
                    Color.White.WithAlpha(0)
                );
                // The right side is evaluated first, so the new material takes the texture of the
                // old one. Each effect gets a material of its own, because a clip limit set on a
                // shared one would cut the other effects as well.
                var material = lines.SharedMaterial = new Material(ClipShader)
                {
                    MainTexture = lines.SharedMaterial!.MainTexture,
                };
                // With 0 as the limit, the cut runs along the middle of the screen: the left half
                // gets an upper limit and the right half a lower one. For side 0 neither is set,
                // and the shader's defaults stay.
                if (side != 0)
                {
                    material.SetFloat(
                        side < 0
                            ? GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_TOP_HORIZONTAL
                            : GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_BOTTOM_HORIZONTAL,
                        0
                    );
                }
            }
        );
        // Invisible until `UISpeedLinesVFX.Init` sets the scale, which it does not do on weak devices.
        lines.Transform.Upended().LocalScale = Vector3.Zero;
        return lines.AddComponent<UISpeedLinesVFX>(effect => effect._particleSystem = lines);
    }
}
