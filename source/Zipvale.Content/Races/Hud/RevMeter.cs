/*
 * Builds the look of the rev meter and connects it to the game's Tachometer component. The
 * constructor makes the pictures, marks and cog animation and exposes them as properties;
 * AddTachometer then copies these into the fields of a Tachometer on the holder. Angles run from
 * -90 to 90 degrees across the semicircle, and AngleAt is the one source for zone edges,
 * highlights and the needle's start, so these agree with each other.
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

/// <summary>The rev meter for the start, a semicircle 455 wide: eight zones, two cogs and a light.</summary>
internal sealed class RevMeter
{
    /// <summary>
    /// Distance of the zone marks from the centre. The needle's point uses the same value, so the
    /// point travels along the arc on which the marks lie.
    /// </summary>
    private const float Radius = 170;
    private const float CogTurnSeconds = 8;

    public RevMeter(Transform parent)
    {
        Root = AddGroup(parent, "RevMeter");
        Stack(Root, "Tachometer");
        Overlay = Stack(Root, "TachometerOverlay");
        Overlay.Wear(ClipShader);
        for (var zone = 0; zone < Tachometer.ZoneCount; zone++)
        {
            // With eight zones each spans 22.5 degrees. Zone 0 goes from -90 to -67.5, its
            // highlight is turned to the middle at -78.75, and its _maxRotation is -22.5. For zone
            // 7 that last value is -180, the whole sweep. It is negative because it is measured
            // from the start angle.
            Zones.Add(
                new Tachometer.MeterZone
                {
                    ZoneStartAnchor = AddMark(Root, "ZoneStart", AngleAt(zone), Radius),
                    ZoneEndAnchor = AddMark(Root, "ZoneEnd", AngleAt(zone + 1), Radius),
                    Highlight = Stack(Root, "TachometerHighlight")
                        .Transform.Turned(AngleAt(zone + 0.5f))
                        .Hidden()
                        .SceneObject,
                    _maxRotation = AngleAt(0) - AngleAt(zone + 1),
                }
            );
        }

        // Both cogs show the same sprite, so they are given names by which the clip below can tell
        // them apart. A changed name has to be changed there as well.
        Stack(Root, "TachometerCog", -62, 24).Name = "LeftCog";
        Stack(Root, "TachometerCog", 62, 24).Name = "RightCog";
        Light = Stack(Root, "TachometerLight", 158, -17);
        (Dial, Needle) = AddNeedle(Root, "TachometerNeedle", AngleAt(0));
        (TopAnchor, BottomAnchor) = (AddGroup(Root, "Top", 0, 240), AddGroup(Root, "Bottom", 0, 0));
        // The cogs turn against each other, one full turn in eight seconds. A turn ends at the
        // angle where it began, so the loop has no visible jump.
        var cogs = new AnimationClip(Tachometer.TACHOMETER_ANIMATION_NAME, CogTurnSeconds, isLooping: true)
            .Turn("LeftCog", (0, Vector3.Zero), (CogTurnSeconds, new Vector3(0, 0, 360)))
            .Turn("RightCog", (0, Vector3.Zero), (CogTurnSeconds, new Vector3(0, 0, -360)));
        // The player sits on the root, since the names in the clip are those of the root's
        // children.
        Animation = Root.AddComponent<ClipPlayer>(player => player.Clips.Add(cogs));
    }

    public Transform Root { get; }

    public List<Tachometer.MeterZone> Zones { get; } = [];

    /// <summary>
    /// Covers the locked zones. Its user clips it between <see cref="TopAnchor"/> and <see cref="BottomAnchor"/>.
    /// </summary>
    public TavroSprite Overlay { get; }

    public Transform TopAnchor { get; }

    public Transform BottomAnchor { get; }

    public TavroSprite Light { get; }

    public TavroSprite Needle { get; }

    public DialController Dial { get; }

    public ClipPlayer Animation { get; }

    /// <summary>Adds a working rev meter, hidden until the countdown.</summary>
    public static Tachometer AddTachometer(Transform holder)
    {
        var meter = new RevMeter(holder);
        return holder.AddComponent<Tachometer>(tachometer =>
        {
            // Just the visual root is hidden. The component itself is on the holder, so it is not
            // switched off with the pictures.
            tachometer._tachometerVisualContainer = meter.Root.Hidden().SceneObject;
            tachometer._meterZones = meter.Zones;
            (tachometer._needleSprite, tachometer._needleAnchor) = (meter.Needle, meter.Needle.Transform);
            // A child of the needle, so it turns with it and marks where the tip is at the moment.
            tachometer._needlePointAnchor = AddGroup(meter.Needle.Transform, "Point", 0, Radius);
            tachometer._needleDial = meter.Dial;
            tachometer._tachometerOverlay = meter.Overlay.Transform;
            tachometer._tachometerOverlayRenderer = meter.Overlay.MeshRenderer!;
            (tachometer._tachometerAnimation, tachometer._tachometerLight) = (
                meter.Animation,
                meter.Light.MeshRenderer!
            );
            (tachometer._shaderTopAnchor, tachometer._shaderBottomAnchor) = (meter.TopAnchor, meter.BottomAnchor);
        });
    }

    /// <summary>
    /// Turns a zone's number into degrees; halves give the middle of a zone. With eight zones, 0
    /// gives -90, 4 gives 0 and 8 gives 90. The parameter is a float, which keeps the division from
    /// dropping the fraction.
    /// </summary>
    private static float AngleAt(float zone) => 180 * (zone / Tachometer.ZoneCount - 0.5f);
}
