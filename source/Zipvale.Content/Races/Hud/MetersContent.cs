/*
 * Builds the race meter and the boost meter as small trees of scene objects, and hands their
 * pieces to the game components that drive them. Both public methods work in the same order: they
 * make the root and its main parts, then add the component to the root and fill its fields in the
 * callback. Faces and medals come from private helpers that return what they made. No state is
 * held here, so each call gives an independent meter, and the race HUD asks for three boost meters
 * this way.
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

/// <summary>The race meter with its medals, and the boost meters.</summary>
internal static class MetersContent
{
    public static RaceMeter AddRaceMeter(Transform hud)
    {
        const float Depth = -5;
        var root = AddGroup(hud, "RaceMeter", z: Depth);
        var bar = AddSprite(root, "Race", "RaceMeter");
        // The bar starts transparent, as do the faces and frames from AddFace, so the meter shows
        // nothing of them until their transparency is raised.
        bar.Alpha = 0;
        var (leftFace, leftFrame) = AddFace(bar.Transform, -36, -3);
        // The two faces differ by half a unit in depth. A smaller z is nearer, so the left face
        // with its frame covers the right one where they meet on the bar.
        var (rightFace, rightFrame) = AddFace(bar.Transform, 36, -2.5f);
        return root.AddComponent<RaceMeter>(meter =>
        {
            meter._meterSprite = bar;
            (meter._leftFaceSprite, meter._leftFaceFrame) = (leftFace, leftFrame);
            (meter._rightFaceSprite, meter._rightFaceFrame) = (rightFace, rightFrame);
            (meter._leftTrainPositionText, meter._rightTrainPositionText) = (AddMedal(root, -1), AddMedal(root, 1));
            // Both ends hang below the bar and so follow it. The run between them is 352 units,
            // from -176 at the bottom to 176 at the top.
            meter._meterStartAnchor = AddGroup(bar.Transform, "Start", 0, -176);
            meter._meterEndAnchor = AddGroup(bar.Transform, "End", 0, 176);
            meter._singlePlayerLeftAnchor = AddGroup(root, "Left", -578, -70).HeldToSide();
            meter._singlePlayerRightAnchor = AddGroup(root, "Right", 578, -70).HeldToSide();
            meter._multiPlayerAnchor = AddGroup(root, "Middle", 0, -74);
        });
    }

    /// <summary>Adds a column of cells that stands on its anchor, with the boost's icon on top.</summary>
    public static BoostMeter AddBoostMeter(Transform anchor)
    {
        const int Levels = 5;
        // Height of one cell before the column is squeezed. Five cells make 300 units, which the
        // column's scale of 0.45 turns into 135.
        const float Cell = 60;
        var root = AddGroup(anchor, "BoostMeter");
        var column = AddGroup(root, "Column");
        // Flat cells, so that five of them and the icon fit between the boost button and the top of the screen.
        column.LocalScale = new Vector3(0.8f, 0.45f, 1);
        // The end is a sibling of the column, not a child, so the head and the icon escape the
        // column's uneven scale.
        var end = AddGroup(root, "End");
        return root.AddComponent<BoostMeter>(meter =>
        {
            meter._sprites.Add(Stack(column, "BoostMeterEnd", 0, -21));
            for (var level = 0; level < Levels; level++)
            {
                // The half cell puts the centre of level 0 at 30 and that of level 4 at 270, so
                // the zones join without gaps from 0 to 300.
                var zone = StackGroup(column, "Zone", 0, (level + 0.5f) * Cell);
                var (cell, fill) = (Stack(zone, "BoostMeterZone"), Stack(zone, "BoostMeterFill"));
                cell.Transform.LocalScale = new Vector3(1, 1.06f, 1);
                fill.Transform.LocalScale = new Vector3(1, 1.2f, 1);
                fill.Wear(ClipShader);
                // The fill goes into two lists: the general one that is hidden below, and the one
                // for sprites that take a colour. The cell goes into the first alone.
                meter._sprites.AddRange(cell, fill);
                meter._colorSprites.Add(fill);
                // The limit is the upper edge of the zone, half a cell above its centre: 60 for
                // level 0 and 300 for level 4.
                meter._meterZones.Add(
                    new() { _containerSprite = zone, _zoneLimit = AddGroup(zone, "Limit", 0, Cell / 2) }
                );
            }

            meter._boostIcon = AddSprite(end, "Race", "ShootingStarIcon", 0, 27, -2.1f, 0.38f);
            meter._sprites.AddRange(AddSprite(end, "Race", "BoostMeterHead", 0, 27, -2, 0.68f), meter._boostIcon);
            // Has to follow the last addition to the list, because a sprite added later would stay
            // visible from the start.
            meter._sprites.ForEach(static sprite => sprite.Hidden());
            (meter._meterEndContainer, meter._meterEdgeContainer) = (end, AddGroup(root, "Edge"));
            // The limits lie beyond the screen, because the meter can change sides while it drains.
            meter._meterLeftWidthAnchor = AddGroup(root, "LeftLimit", -4 * Edge);
            meter._meterRightWidthAnchor = AddGroup(root, "RightLimit", 4 * Edge);
        });
    }

    private static (TavroSprite Face, Renderer Frame) AddFace(Transform bar, float x, float z)
    {
        var face = AddSprite(bar, "Markers", "RaceTrackerIcon_Voren", x, 0, z, 0.86f);
        var frame = AddSprite(face.Transform, "Markers", "RaceTrackerFrame", z: -0.1f);
        face.Alpha = 0;
        // The frame's transparency is set through the colour of its ramp shader and not through
        // Alpha as for the face, so the caller gets the renderer of the frame.
        frame.Wear("Zipvale/SpriteRamp").Color = Color.White.WithAlpha(0);
        return (face, frame.MeshRenderer!);
    }

    private static RacePositionText AddMedal(Transform meter, int side)
    {
        // The holder is tied to the side of the screen and the medal is its child, so the medal
        // can move without disturbing that tie. A side of -1 gives x = -440 here and -128 for the
        // two-player place; 1 mirrors both.
        var medal = AddGroup(AddGroup(meter, "MedalHolder", side * 440, -262, -4).HeldToSide(), "Medal").Hidden();
        var pulse = AddGroup(medal, "Pulse");
        return medal.AddComponent<RacePositionText>(text =>
        {
            text._pulseAnchor = pulse;
            text._firstPositionTextLocalizedSprite = AddPlace("First_");
            text._secondPositionTextLocalizedSprite = AddPlace("Second_");
            text._particleBurst = HintParts.AddStarBurst(AddGroup(medal, "Burst", 0, -26, 0.5f), 220, 10);
            text._multiPlayerAnchor = AddGroup(meter, "MedalForTwo", side * 128, 296, -4);
        });

        // The base name and the language together make the sprite's name: "First_" and "EN" give
        // "First_EN", which is also the picture shown at first.
        LocalizedSprite AddPlace(string name) =>
            AddSprite(pulse, "Race", name + "EN", scale: 0.62f)
                .AddComponent<LocalizedSprite>(sprite =>
                    (sprite._spriteBaseName, sprite._fallbackLanguage) = (name, "EN")
                );
    }
}
