/*
 * Sets up small trackside scenes for passing trains, by fixing models to marks beside the track
 * and tying clips, bursts and sounds to places on the lap. Add runs the routines one by one, and
 * they all write to the shared stage. A burst waits for the moment in a clip that it belongs to,
 * so the times of both must change together. The gates differ: they hand their parts to a crossing
 * component that works over a stretch of track.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>What trains set off: the snail's hiccup, hay and hens, diving frogs and the level crossing.</summary>
internal sealed class FunnelTunnelJokes(Stage stage)
{
    /// <summary>
    /// Names each model that the routines pass to stage.Add. The track scene includes this list in
    /// its MoreModels, so a model newly used here must be named too.
    /// </summary>
    public static readonly string[] Models = ["Bubble", "HenWhite", "HenBrown", "Frog", "LevelCrossing"];

    public void Add()
    {
        AddHiccup();
        AddHay();
        AddFrogs();
        AddGate(Lane.Left);
        AddGate(Lane.Right);
        // Set once for both gates, since AddGate runs for each lane. Both places lie within the
        // gates' stretch, 6620 to 7070.
        stage.Events.Sound("Crossing_Bell", 6700).Sound("Crossing_Arm", 6800);
    }

    /// <summary>The snail hiccups a bubble, which pops.</summary>
    private void AddHiccup()
    {
        // The bubble's last growth, its arrival at the top and the delayed splash share this time,
        // so the splash replaces the bubble. The size then falls to 0 at 3.25 seconds, just inside
        // the clip's 3.3.
        const float Pop = 3.2f;
        var mouth = stage.Mark("Hiccup", 1372, 112, -4);
        var top = new Vector3(-45, 50, 45);
        stage.Add("Bubble", mouth, scale: 0);
        var hiccup = new AnimationClip("Hiccup", Pop + 0.1f)
            .Scale(
                "Bubble",
                Keys.Sizes((0.2f, 0), (0.5f, 2.6f), (0.8f, 2), (1.2f, 2.6f), (Pop, 3.2f), (Pop + 0.05f, 0))
            )
            .Move("Bubble", Keys.Times(top, (0.5f, 0), (1.5f, 0.6f), (Pop, 1)));
        stage.Act(mouth, hiccup, 1390);
        stage.Burst(1390, Bursts.Splash(mouth, 24, 5, 50).From(top + Vector3.UnitY * 24, Vector3.UnitY).After(Pop));
        stage.Events.Sound("FunnelTunnel_SnailHiccup", 1390);
    }

    private void AddHay()
    {
        stage.Obstacles(
            "Haystack",
            2430,
            0.6f,
            "FunnelTunnel_Haystack",
            static at =>
                [
                    Bursts.Pieces(at, "HayBit1", 18, 9, 130).From(new Vector3(0, 12, 0), new Vector3(0, 1, 0.8f)),
                    Bursts.Pieces(at, "HayBit2", 18, 9).From(new Vector3(0, 12, 0), Vector3.UnitY),
                ]
        );
        AddHen("HenWhite", 2378, 56);
        AddHen("HenBrown", 2396, 60);
        AddHen("HenWhite", 2458, -56);
        AddHen("HenBrown", 2476, -60);
        stage.Events.Sound("FunnelTunnel_Hens", 2420);
    }

    /// <summary>A hen flutters up in fright, spins round, and settles where she sat.</summary>
    private void AddHen(string model, float place, float side)
    {
        var nest = stage.Mark("Nest", place, side);
        nest.Rotate(new Vector3(0, -MathF.Sign(side) * 60, 0));
        stage.Cheer(stage.Add(model, nest, scale: 1.5f), 2380, 2700);
        // Ends at height 0 and after a full turn of 360 degrees, so the hen rests exactly as she
        // began and the clip can play again without a jump.
        var flight = new AnimationClip("Flight", 2.6f)
            .Move(model, Keys.Times(Vector3.UnitY, (0, 0), (0.4f, 34), (0.8f, 26), (1.2f, 42), (1.7f, 28), (2.6f, 0)))
            .Turn(model, Keys.Times(Vector3.UnitY, (0, 0), (1.2f, 250), (2.4f, 360)));
        stage.Act(nest, flight, place + 10);
    }

    /// <summary>One after the other, frogs dive into the pond. They are back on the bank by the next lap.</summary>
    private void AddFrogs()
    {
        const float Dive = 0.9f;
        var water = new Vector3(-52, -16, 14);
        for (var i = 0; i < 4; i++)
        {
            var place = 6400 + i * 40;
            var bank = stage.Mark("Bank", place, -60, -4);
            stage.Add("Frog", bank, scale: 1.5f);
            // The frog meets the water at 0.9 seconds, then sinks 20 further and shrinks to
            // nothing by 1.2. It is back at the bank by 5 seconds while its size is still 0, and
            // grows there from 5.5 to 6. The last turn of 720 degrees is two whole rounds, so it
            // sits as before.
            var dive = new AnimationClip("Dive", 6)
                .Move(
                    "Frog",
                    [.. Keys.Arc(0, Dive, default, water, 38), (Dive + 0.3f, water - Vector3.UnitY * 20), (5, default)]
                )
                .Turn(
                    "Frog",
                    (0, default),
                    (0.15f, new Vector3(0, -75, 0)),
                    (Dive, new Vector3(480, -75, 0)),
                    (5, new Vector3(720, 0, 0))
                )
                .Scale("Frog", Keys.Sizes((Dive, 1.5f), (Dive + 0.3f, 0), (5.5f, 0), (6, 1.5f)));
            stage.Act(bank, dive, place + 10);
            stage.Burst(place + 10, Bursts.Splash(bank, 20, 5, 60).From(water, Vector3.UnitY).After(Dive));
            stage.Events.Sound($"FunnelTunnel_FrogDive_{i + 1}", place + 10, Dive / 2);
        }
    }

    /// <summary>Each lane has its own gate, so that none closes on the train behind.</summary>
    private void AddGate(Lane lane)
    {
        const float Place = 6960;
        // The lane's number serves as a sign here and in the scale below, so it must be negative
        // for the left and positive for the right.
        var post = stage.Mark("Crossing", Place, (int)lane * 44, -2);
        var gate = stage.Add("LevelCrossing", post).Transform;
        // Both gates face the trains that have passed; the left one is the mirror image of the right one.
        gate.LocalScale *= new Vector3((int)lane, 1.2f, 1);
        var arm = gate.Find("Arm")!;
        arm.LocalScale = new Vector3(0.58f, 1, 1);
        TrackEvents.Add<RoadCrossingTrackAttachedEventComponent>(
            stage.Events.On(lane, "Crossing", Place - 340, Place + 110),
            crossing =>
            {
                (crossing._gateAnchor, crossing._raisedGateRotation) = (arm, new Vector3(0, 0, -85));
                crossing._defaultTimeToRaiseGate = 0.8f;
                (crossing._leftLight, crossing._rightLight) = (Lamp("Light.L"), Lamp("Light.R"));
                crossing._lightOff = Color.FromHex("4A2A3A");
                (crossing._redLightOn, crossing._greenLightOn) = (Color.FromHex("FF3B30"), Color.FromHex("3BE05A"));
            }
        );

        Renderer Lamp(string node) => Lamps.Whiten(gate.Find(node)!);
    }
}
