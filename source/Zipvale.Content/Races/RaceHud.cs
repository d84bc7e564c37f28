/*
 * Builds the race display for one player on a HudBuilder and exposes the components that the race
 * needs to reach. The constructor runs through the widgets one after another; each helper makes
 * its pictures first and then adds the component that drives them. Since the builder brings each
 * new picture a little nearer, the order of the calls is also the order of the layers. Widgets
 * under Left or Right keep to their edge, and those under Root stay in the middle.
 */
using System.Numerics;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Races;

/// <summary>The display of a race for one player. Places are units from the middle, of which the height has 768.</summary>
internal sealed class RaceHud
{
    /// <summary>
    /// Shared by the zones of the dial, the lamps and the cells of the boost meter, so these keep
    /// the same number of steps. The dial's sprite names and the arc of the lamps are laid out for
    /// five.
    /// </summary>
    private const int Levels = 5;
    private const float FaceSize = 92;
    private const float ZoneHeight = 60;

    private readonly HudBuilder _screen = new();

    public RaceHud(GameEnums.eTrainIDs train)
    {
        // Controls and tachometer are made before the player's component, while the boost meter
        // and the speed lines are made inside its callback. Changing this order changes which
        // pictures cover which.
        var controls = AddControls();
        var tachometer = AddTachometer();
        Player = _screen.Root.AddComponent<PlayerRaceUI>(player =>
        {
            player._playerControls = controls;
            player._tachometer = tachometer;
            player._boostMeter = AddBoostMeter();
            player._speedLines = AddSpeedLines();
        });
        Countdown = AddCountdown();
        Meter = AddRaceMeter(train);
        LapTime = AddLapTime();
        OtherTrain = _screen.Button(
            "OtherTrain",
            _screen.Place("OtherTrain", _screen.Left, -588, 296),
            70,
            Key.T,
            "Buttons"
        );
        // Halves the whole button after it was built at full size, including the picture on its
        // plate.
        OtherTrain.Transform.LocalScale = new Vector3(0.5f, 0.5f, 1);
    }

    public PlayerRaceUI Player { get; }

    public RaceCountdown Countdown { get; }

    public RaceMeter Meter { get; }

    public TextMesh LapTime { get; }

    public HudButton OtherTrain { get; }

    private PlayerControls AddControls()
    {
        // Rests at (520, -212) and hides 420 units to the right, outside the screen.
        var go = _screen.Panel("Go", _screen.Right, 520, -212, new Vector3(420, 0, 0));
        // The dial comes before the button, so the button's plate lies over it, and the level sign
        // and the hint follow on top.
        var dial = AddGoDial(go.Transform);
        var tap = _screen.Button("Go", go.Transform, 160, Key.Space);
        dial._buttonIconSprite = _screen.Show("LV1", go.Transform, 0, -122);
        var hint = AddHint(go.Transform);

        var boost = _screen.Panel("Boost", _screen.Right, 548, 62, new Vector3(340, 0, 0));
        _screen.Show("BoostScreen", boost.Transform);
        var band = _screen.Show("BoostBand", boost.Transform);
        var fire = _screen.Button("BoostButton", boost.Transform, 118, Key.Up);
        // The builder has derived "BoostButton_Press", but this picture goes by another name, so
        // the field is replaced here.
        fire._pressSprite = "BoostButton_Down";
        var icon = _screen.Show("ShootingStarIcon", boost.Transform);
        // Shown after the icon, so the ring lies over its rim.
        _screen.Show("BoostRing", boost.Transform);
        var lamps = AddLamps(boost.Transform);

        // Shares its place and the space key with the "Go" panel. The two are separate panels, so
        // one can slide out as the other slides in.
        var jump = _screen.Panel("Jump", _screen.Right, 520, -212, new Vector3(420, 0, 0));
        var trick = _screen.Button("Jump", jump.Transform, 170, Key.Space);
        return _screen.Root.AddComponent<PlayerControls>(controls =>
        {
            (controls._tapButton, controls._boostButton, controls._eventButton) = (tap, fire, trick);
            (controls._tapButtonPanel, controls._boostButtonPanel, controls._eventButtonPanel) = (go, boost, jump);
            (controls._goButton, controls._tapPulseHint, controls._boostIconSprite) = (dial, hint, icon);
            // The boost sequence sits on the panel and not on the root. It needs the plate that
            // the builder stored in the button, so the button has to be complete by now.
            controls._boostSequenceManager = boost.AddComponent<BoostSequenceManager>(sequence =>
            {
                (sequence._boostButtonIcon, sequence._band, sequence._levels) = (fire._plate!, band, lamps);
            });
        });
    }

    private AccelerationButton AddGoDial(Transform panel)
    {
        _screen.Show("GoDial", panel);
        var zones = new List<SceneObject>();
        // Counts from 1 because the sprites do: "GoZone1" to "GoZone5". In the list the zones
        // start at 0, so "GoZone1" is entry 0.
        for (var zone = 1; zone <= Levels; zone++)
        {
            zones.Add(_screen.Show($"GoZone{zone}", panel).SceneObject);
        }

        // Made after the zones, so that the needle lies over them.
        var needle = _screen.Show("GoNeedle", panel).Transform;
        return panel.AddComponent<AccelerationButton>(dial => (dial._needleAnchor, dial._zones) = (needle, zones));
    }

    private TapPulseHint AddHint(Transform panel)
    {
        var hint = _screen.Place("Hint", panel);
        hint.LocalScale = new Vector3(2.2f, 2.2f, 1);
        return hint.AddComponent<TapPulseHint>(pulse =>
        {
            for (var i = 0; i < 3; i++)
            {
                // The ring is a sibling of the object with the PulseHintCircle and not its child.
                // The circle therefore animates another object than its own, and the scale of 2.2
                // on the hint applies to the ring on top of that.
                var ring = _screen.Show("Ring", hint, atlas: "Effects");
                pulse._pulseHintCircles.Add(
                    _screen
                        .Place("Pulse", hint)
                        .AddComponent<PulseHintCircle>(circle =>
                            (circle._pulseSprite, circle._pulseAnimationAnchor) = (ring, ring.Transform)
                        )
                );
            }
        });
    }

    /// <summary>One lamp for each level of the boost, in an arc over the button.</summary>
    private List<SceneObject> AddLamps(Transform panel)
    {
        var lamps = new List<SceneObject>();
        for (var i = 0; i < Levels; i++)
        {
            // The steps of 28 degrees are centred on the third lamp: -56, -28, 0, 28 and 56. Sine
            // serves for x and cosine for y, so 0 points straight up. The first lamp lands at
            // about (-78, 53) and the third at (0, 94).
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians((i - 2) * 28));
            var (x, y) = (sine * 94, cosine * 94);
            // The dark piece stays in place beneath the lit one. Only the lit piece goes into the
            // list, so hiding it uncovers the dark one.
            _screen.Show("BoostPieceOff", panel, x, y);
            lamps.Add(_screen.Show("BoostPiece", panel, x, y).SceneObject);
        }

        return lamps;
    }

    private Tachometer AddTachometer()
    {
        var meter = _screen.Place("Tachometer", _screen.Root, 0, -292);
        // The pictures hang one level below the component, so hiding them does not switch the
        // tachometer off.
        var visual = _screen.Place("Visual", meter);
        _screen.Show("Tachometer", visual);
        // The overlay is cut at the meter's own height, -292 in the world, which is read here
        // once. If the meter were moved later, the cut would stay where it is.
        var overlay = HudBuilder.ClipBelow(_screen.Show("TachometerOverlay", visual), meter.Position.Y);
        // A single highlight serves the whole dial here, unlike in RevMeter, which makes one for
        // each zone.
        var highlight = _screen.Show("TachometerHighlight", visual);
        Transform[] cogs =
        [
            _screen.Show("TachometerCog", visual, -62, 24).Transform,
            _screen.Show("TachometerCog", visual, 62, 24).Transform,
        ];
        var needle = _screen.Show("TachometerNeedle", visual);
        return meter.AddComponent<Tachometer>(tachometer =>
        {
            tachometer._tachometerVisualContainer = visual.SceneObject;
            (tachometer._needleAnchor, tachometer._needleSprite) = (needle.Transform, needle);
            (tachometer._tachometerOverlay, tachometer._highlight) = (overlay.Transform, highlight);
            tachometer._cogs = [.. cogs];
        });
    }

    private BoostMeter AddBoostMeter()
    {
        var meter = _screen.Place("BoostMeter", _screen.Right, 548, 226);
        var visual = _screen.Place("Visual", meter);
        // Applies to the whole column: cells 60 apart stand 36 apart on the screen.
        visual.LocalScale = new Vector3(0.6f, 0.6f, 1);
        return meter.AddComponent<BoostMeter>(boost =>
        {
            boost._visual = visual.SceneObject;
            _screen.Show("BoostMeterEnd", visual, 0, -52);
            for (var i = 0; i < Levels; i++)
            {
                // The plate is shown before the fill and so lies behind it. Both lists grow
                // together, which means that the same index in each belongs to the same level, 0
                // at the bottom.
                boost._zonePlates.Add(_screen.Show("BoostMeterZone", visual, 0, i * ZoneHeight).SceneObject);
                boost._meterZones.Add(_screen.Show("BoostMeterFill", visual, 0, i * ZoneHeight));
            }

            // The head is made last, over the cells, and the icon is its child, so moving the head
            // takes the icon along. Its scale of 0.6 multiplies with that of the visual to 0.36.
            boost._head = _screen.Show("BoostMeterHead", visual).Transform;
            boost._boostIcon = _screen.Show("ShootingStarIcon", boost._head);
            boost._boostIcon.Transform.LocalScale = new Vector3(0.6f, 0.6f, 1);
        });
    }

    private UISpeedLinesVFX AddSpeedLines()
    {
        // A z of 100 lies behind the pictures of the display, whose depths are below 0, so the
        // lines pass behind the controls.
        var rays = Sparks.Add(
            _screen.Root,
            "SpeedLines",
            new Vector3(0, 0, 100),
            static rays =>
            {
                rays.ShowSpeedLine();
                (rays.Shape, rays.Radius, rays.Speed) = (EmitterShape.Sphere, 430, (500, 900));
                (rays.Rate, rays.MaxParticles, rays.Lifetime) = (70, 60, (0.25f, 0.45f));
                (rays.MinSize, rays.MaxSize) = (new Vector3(4, 60, 1), new Vector3(9, 160, 1));
                rays.Stretch = 0.05f;
                // Each line starts and ends fully transparent and is strongest halfway, at 0.6.
                rays.ColorOverLife = new Gradient(
                    new Color(1, 1, 1, 0),
                    new Color(1, 1, 1, 0.6f),
                    new Color(1, 1, 1, 0)
                );
            }
        );
        return rays.AddComponent<UISpeedLinesVFX>(speed => speed._lines = [rays]);
    }

    private RaceCountdown AddCountdown()
    {
        // The sign hangs on the display's root and not on the object with the countdown, so hiding
        // that object would leave the sign on the screen.
        var sign = _screen.Show("Number_3", _screen.Root, 0, 72, "Countdown");
        return _screen
            .Place("Countdown", _screen.Root)
            .AddComponent<RaceCountdown>(countdown => countdown._countdownSprite = sign);
    }

    private RaceMeter AddRaceMeter(GameEnums.eTrainIDs train)
    {
        var column = _screen.Show("RaceMeter", _screen.Left, -570, -70).Transform;
        var rider = _screen.Place("Rider", column);
        // The train's id gives the character's name, and the name completes the path of the face.
        // The table needs an entry for each train that can be driven here, or the lookup fails.
        _screen.ShowFile(
            "Textures/CharacterFaces/" + GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[train],
            rider,
            FaceSize
        );
        // Shown after the face, so the ring lies around and over its edge. Both hang on the rider,
        // which the meter moves as one piece.
        _screen.Show("PlayerRingRed", rider);
        return column.AddComponent<RaceMeter>(meter => meter._leftIcon = rider);
    }

    /// <summary>
    /// Stands 64 units below the upper edge, which is at 384. It is only placed and not shown
    /// through the builder, so it stays at depth 0 and takes no step of the running depth.
    /// </summary>
    private TextMesh AddLapTime() =>
        _screen
            .Place("LapTime", _screen.Root, 0, 320)
            .AddComponent<TextMesh>(text =>
            {
                (text.CharacterSize, text.Anchor) = (64, TextAnchor.MiddleCenter);
                (text.Color, text.OutlineColor, text.OutlineWidth) = (Color.White, Color.FromHex("26345E"), 0.12f);
            });
}
