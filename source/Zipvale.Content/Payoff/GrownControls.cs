/*
 * Builds the panels that present the go button, the rev meter and the boost button, by handing
 * parts of a newly built control to the fields of a panel component. AddPanel comes first in each
 * of the three builders, because the control is placed under the scaled visual that it creates.
 * SpritesOf comes after the control, since it lists the sprites found at that moment. The go
 * button and rev meter share AddLightning, while the boost button has effects in its lamps'
 * sockets, started by the clips that LampClip makes.
 */
using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Content.Races;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Payoff;

/// <summary>Large copies of the race's three controls, which show off what a cog has brought.</summary>
internal static class GrownControls
{
    /// <summary>The number of zones of the rev meter that are open without any cog.</summary>
    private const int FreeMeterZones = 3;
    /// <summary>
    /// The clip time at which a lamp reaches its seat; the other landing keys are set relative to
    /// it. It must stay above 0.45, because the lamp's scale has a fixed key at 0.25 and the next
    /// one at LampLands - 0.2.
    /// </summary>
    private const float LampLands = 0.55f;

    public static GoButtonPanel AddGoButton(Transform parent)
    {
        var panel = AddPanel<GoButtonPanel>(parent, 1.6f);
        var dial = new GoDial(panel._visual.Transform);
        AddSprite(dial.Center, "Race", "Go_Up");
        (panel._dial, panel._buttonIconSprite) = (dial.Dial, dial.Badge);
        // The first zone is never locked: its notch is there only to be hidden.
        TavroSprite[] notches = [AddSprite(dial.Root, "Race", "GoNotch"), .. dial.Locks];
        // Zip pairs by position, so zone 0 gets the extra notch and zone n gets lock n - 1. It
        // ends with the shorter list, so zones and notches must match in number for every zone to
        // reach the panel.
        foreach (var (zone, notch) in dial.Zones.Zip(notches))
        {
            // Sum times 0.6 is 1.2 times the midpoint, so the notch flies outward past the zone's
            // middle: anchors at (100, 0) and (0, 100) give (60, 60), not (50, 50).
            var away = (zone.ZoneStartAnchor.LocalPosition + zone.ZoneEndAnchor.LocalPosition) * 0.6f;
            panel._goMeterZones.Add(
                new GoButtonPanel.GoButtonPanelZone
                {
                    ZoneStartAnchor = zone.ZoneStartAnchor,
                    ZoneEndAnchor = zone.ZoneEndAnchor,
                    NotchToHide = notch,
                    NotchDisappearToAnchor = AddGroup(dial.Root, "Away", away.X, away.Y, -5).SceneObject,
                }
            );
        }

        // Hangs from the panel and not from its visual, so the visual's scale of 1.6 does not
        // enlarge the stars.
        panel._starBurstParticles = Glitter.AddBurst(
            AddGroup(panel.Transform, "Stars", z: -30),
            "StarBit",
            26,
            380,
            80
        );
        AddLightning(panel, height: 130);
        panel._fadeSprites = SpritesOf(panel);
        return panel;
    }

    public static TachometerUpgradePanel AddRevMeter(Transform parent)
    {
        var panel = AddPanel<TachometerUpgradePanel>(parent, 1.3f, raysY: 90);
        var meter = new RevMeter(panel._visual.Transform);
        // Skips two zones and takes up to five, indexes 2 to 6, so that the free zones together
        // form the panel's first step.
        foreach (var zone in meter.Zones.Skip(FreeMeterZones - 1).Take(5))
        {
            // The count is still 0 while the first entry is built, so that entry runs from the
            // start of zone 0 to the end of zone 2 and takes zone 2's rotation limit. Each later
            // entry covers one zone.
            panel._meterZones.Add(
                new TachometerUpgradePanel.MeterZone
                {
                    ZoneStartAnchor = (panel._meterZones.Count == 0 ? meter.Zones[0] : zone).ZoneStartAnchor,
                    ZoneEndAnchor = zone.ZoneEndAnchor,
                    _maxRotation = zone._maxRotation,
                }
            );
        }

        (panel._needleDial, panel._tachometerAnimation) = (meter.Dial, meter.Animation);
        (panel._tachometerOverlay, panel._tachometerOverlayRenderer) = (
            meter.Overlay.Transform,
            meter.Overlay.MeshRenderer!
        );
        (panel._shaderTopAnchor, panel._shaderBottomAnchor) = (meter.TopAnchor, meter.BottomAnchor);
        panel._tachometerLight = meter.Light.MeshRenderer!;
        AddLightning(panel, height: 170);
        panel._fadeSprites = SpritesOf(panel);
        // Has to follow the filling of the list. The panel holds the overlay through its own
        // transform and renderer, so it is kept out of the shared fade.
        panel._fadeSprites.Remove(meter.Overlay);
        return panel;
    }

    public static BoostButtonPanel AddBoostButton(Transform parent)
    {
        var panel = AddPanel<BoostButtonPanel>(parent, 2.1f);
        var dial = new BoostDial(panel._visual.Transform);
        (panel._boostIcon, panel._boostRenderer) = (dial.Icon, dial.Rays.MeshRenderer!);
        (panel._partsToHideByLevel, panel._animation) = (dial.PartsToHide, dial.Animation);

        // In a race, a level's default clip only resets the button; here it brings in the level's lamp.
        for (var level = 1; level < dial.Pieces.Count; level++)
        {
            var socket = dial.Pieces[level].Transform.Parent!;
            // Clips address their targets by path, so each socket needs a name of its own. The
            // level must be appended before LampClip receives the name.
            socket.Name += level;
            var burst = Glitter.AddBurst(AddGroup(socket, "Landing", z: -10), "StarBit", 18, 380, 64);
            var flash = Glitter.AddFlash(burst.Transform, "Flash", 340, 0.4f);
            var twinkles = Glitter.AddTwinkles(burst.Transform, new Vector2(130, 130), rate: 8);
            // Switching on the Landing group is enough to start all three effects. It is switched
            // off below, so they wait until the clip activates it.
            burst.PlaysOnActivation = flash.PlaysOnActivation = twinkles.PlaysOnActivation = true;
            socket.Find("Landing")!.SceneObject.SetActive(false);

            var name = string.Format(BoostButtonPanel.BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE, level);
            // Leaves the name to the new clip alone, so that playing the level's default state
            // cannot find the old one.
            dial.Animation.Clips.RemoveAll(clip => clip.Name == name);
            dial.Animation.Clips.Add(LampClip(name, socket.Name));
        }

        panel._fadeSprites = SpritesOf(panel);
        return panel;
    }

    /// <summary>
    /// Lasts until 1.05, the time of the icon's last key. The lamp swells to 3.2 while hovering,
    /// shrinks to 1 as it lands at 0.55, bounces to 1.7 and rests at 1.25; the icon dips and
    /// bounces with the impact.
    /// </summary>
    private static AnimationClip LampClip(string name, string socket)
    {
        var (lamp, seat) = (socket + "/BoostPiece", new Vector3(0, 0, -0.5f));
        // Relative to the seat, so the lamp hovers at (0, -70, -4.5) until 0.35 and then takes 0.2
        // to reach its place.
        var hover = seat + new Vector3(0, -70, -4);
        return new AnimationClip(name, LampLands + 0.5f)
            .Move(lamp, (0, hover), (LampLands - 0.2f, hover), (LampLands, seat))
            .Scale(
                lamp,
                (0, Vector3.Zero),
                (0.25f, new Vector3(3.2f)),
                (LampLands - 0.2f, new Vector3(2.9f)),
                (LampLands, Vector3.One),
                (LampLands + 0.12f, new Vector3(1.7f)),
                (LampLands + 0.3f, new Vector3(1.25f))
            )
            .Scale(
                "Icon",
                (LampLands, new Vector3(0.8f)),
                (LampLands + 0.15f, new Vector3(1.3f)),
                (LampLands + 0.5f, Vector3.One)
            )
            .Float(
                socket + "/Landing",
                static (stars, landed) => stars.SetActive(landed > 0.5f),
                (LampLands - 0.02f, 0),
                (LampLands, 1)
            );
    }

    private static T AddPanel<T>(Transform parent, float scale, float raysY = 0)
        where T : StatUpgradePanel, new()
    {
        var panel = AddGroup(parent, typeof(T).Name).AddComponent<T>();
        var visual = AddGroup(panel.Transform, "Visual");
        visual.LocalScale = new Vector3(scale, scale, 1);
        panel._visual = visual.SceneObject;
        // Dividing by the visual's scale cancels it, so the rays appear at 1.35 whatever the size
        // of the control. Their height is not corrected: 90 under a scale of 1.3 ends up at 117.
        AddSprite(visual, "Effects", "Rays", 0, raysY, 10, 1.35f / scale)
            .AddComponent<Turning>(static turning => turning._degreesASecond = -14);
        return panel;
    }

    /// <summary>Adds bolts round the control, sparkles that fly to it, and a ring that bursts from it.</summary>
    private static void AddLightning(DialUpgradePanel panel, float height)
    {
        // Serves both as the point where the sparkles arrive and as the parent of the effects, so
        // the height moves them all together.
        var target = panel._lightningWaveEndPosition = AddGroup(panel.Transform, "Struck", 0, height, -30);
        panel._lightningBoltParticleSystem = Sparks.Add(
            target,
            "Bolts",
            new Vector3(0, -40, 0),
            static bolts =>
            {
                bolts.ShowParticle("Bolt");
                (bolts.Rate, bolts.Duration, bolts.IsLooping, bolts.Lifetime) = (14, 1.4f, false, (0.15f, 0.3f));
                (bolts.Shape, bolts.BoxSize, bolts.Speed) = (EmitterShape.Box, new Vector3(520, 260, 0), 0);
                (bolts.MinSize, bolts.MaxSize, bolts.Rotation) = (new Vector3(110), new Vector3(210), (-40, 40));
                bolts.Colors = new Gradient(Color.FromHex("FFE65A"), Color.White);
                bolts.SizeOverLife = new Curve((0, 0.5f), (0.2f, 1), (1, 0.7f));
            }
        );
        var wave = panel._lightningWaveParticleSystem = Glitter.AddTwinkles(target, new Vector2(70, 70), rate: 70);
        // Starts to the lower left of the target, leaving the sparkles a way to travel to the end
        // position stored above.
        wave.Transform.LocalPosition = new Vector3(-560, -160, 0);
        (wave.Duration, wave.IsLooping) = (1, false);
        panel._lightningNovaParticleSystem = Glitter.AddFlash(target, "Ring", 900, 0.7f);
        Glitter.AddFlash(panel._lightningNovaParticleSystem.Transform, "Flash", 620, 0.5f);
        panel._sparksParticleSystem = Glitter.AddSpray(target, "SparkleGold", rate: 90);
    }

    /// <summary>
    /// Searches below the visual only, so effects attached directly to the panel are left out.
    /// Inactive objects count too, or parts hidden at this moment would be missing from the fade.
    /// </summary>
    private static List<TavroSprite> SpritesOf(StatUpgradePanel panel) =>
        panel._visual.GetComponentsInChildren<TavroSprite>(includeInactive: true);
}
