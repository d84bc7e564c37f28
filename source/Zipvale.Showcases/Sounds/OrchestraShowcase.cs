/*
 * Lays out an oval track with a tunnel on its far side and two bands in the middle, and puts a
 * Conductor on the camera to let the bands take turns. The tunnel's bounds are distances along the
 * track, shared by the hill, the tunnel's walls and the Conductor's muffling, so they must come
 * from the same constants. Plant fills _bands, and the Conductor receives that very list. Each
 * Band gets its tune, tempo and musicians from AddBand.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Content.Tracks.FunnelTunnel;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// Two bands take turns while trains run round them, near and far; from within the tunnel the music sounds as through a
/// wall.
/// </summary>
[SceneName(
    "Showcase/Orchestra",
    About = "two bands that take turns, trains near and far, music through a tunnel's wall"
)]
internal sealed class OrchestraShowcase : MeadowShowcase
{
    private const float Straight = 330;
    /// <summary>
    /// Half a circle of radius 140, about 440 long; it has to agree with the radius and turn of
    /// both bends in Plan.
    /// </summary>
    private const float Bend = 140 * MathF.PI;
    /// <summary>
    /// The far straight begins at 330 + 440 = 770, so the tunnel reaches from about 845 to 1025 and
    /// ends before the last bend at 1100.
    /// </summary>
    private const float TunnelFrom = Straight + Bend + 75;
    private const float TunnelTo = TunnelFrom + 180;

    private readonly List<Band> _bands = [];

    /// <summary>
    /// Two equal straights and two half turns in the same direction close the loop, so a change to
    /// one straight or bend needs the same change to its partner.
    /// </summary>
    protected override TrackPlan Plan { get; } =
        new(
            new Stretch("Before the bands") { Straight = Straight, Height = 14 },
            new Stretch("First bend")
            {
                Turn = -180,
                Radius = (140, 140),
                Height = 20,
                Lean = 9,
            },
            new Stretch("Behind the bands") { Straight = Straight, Height = 26 },
            new Stretch("Last bend")
            {
                Turn = -180,
                Radius = (140, 140),
                Height = 14,
                Lean = 9,
            }
        );

    protected override float TrainStart => 40;

    protected override Terrain MakeTerrain(TrackMap track) =>
        new(track, new Soil()) { Tunnel = new TunnelHill(TunnelFrom, TunnelTo, 92) };

    protected override void Plant(Planting plants, TrackLayer layer)
    {
        for (var i = 0; i < 10; i++)
        {
            Cloud.Add(i, Vector2.Zero);
        }

        new MoleTunnel(layer, plants, TunnelFrom, TunnelTo).Build();
        // Places run from -40 to 365 and are clamped to the straight, so the first and last
        // circles lie at its ends, 0 and 330.
        for (var place = -40f; place < Straight + 60; place += 45)
        {
            // Keeps the view from the camera to the bands free of tall plants.
            var front = Plan.At(Math.Clamp(place, 0, Straight)).Beside(95);
            plants.Reserve(new Vector2(front.X, front.Z), 42);
        }

        var middle = Plan.At(Straight / 2).Beside(-125);
        plants.Reserve(new Vector2(middle.X, middle.Z), 80);
        // The order of the two calls matters: the Conductor starts with the first band, and a
        // touch on empty ground picks the first for the left half of the screen and the second for
        // the right.
        _bands.Add(
            AddBand(
                plants,
                70,
                "ZVL2_Music_MainMenu",
                106,
                "Bandstand",
                ("HedgehogDrum", "FunnelTunnel_MoleDrum"),
                ("HedgehogTuba", "DaringDocks_Foghorn"),
                ("HedgehogAccordion", "ZVL2_PO_ButtonSparkles"),
                ("RabbitWhite", "FunnelTunnel_SheepJump")
            )
        );
        _bands.Add(
            AddBand(
                plants,
                260,
                "ZVL2_Music_RaceDocks",
                204,
                "ConfettiCannon",
                ("CrabDrummer", "DaringDocks_Crabs"),
                ("Otter", "RoaringFalls_Otters"),
                ("Seal", "DaringDocks_Seals"),
                ("RubberDuck", "DaringDocks_RubberDuck")
            )
        );
        // Comes after all reservations and placed musicians, which use the same Planting.
        Grow(plants);
    }

    protected override void AddCamera(MeadowRider rider)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera => (camera.FieldOfView, camera.Near, camera.Far) = (40, 4, 6000));
        camera.AddComponent<AudioListener>();
        var middle = Plan.At(Straight / 2);
        // The camera stands on the positive side of the track and looks across it to the bands on
        // the negative side.
        camera.Transform.Position = middle.Beside(236, 112);
        camera.Transform.LookAt(middle.Beside(-120, 26));
        camera.AddComponent<Conductor>(conductor =>
            (conductor._bands, conductor._rider, conductor._tunnel) = (_bands, rider, (TunnelFrom, TunnelTo))
        );
    }

    private static Band AddBand(
        Planting plants,
        float place,
        string tune,
        float tempo,
        string stage,
        params (string Model, string Sound)[] musicians
    )
    {
        plants.Place(stage, place, -168, 0, 1.1f, 34);
        var band = new SceneObject(tune).AddComponent<Band>();
        (band._tune, band._tempo) = (Resources.Load<AudioClip>("Audio/Music/" + tune), tempo);
        for (var i = 0; i < musicians.Length; i++)
        {
            var (model, sound) = musicians[i];
            // Centres the row on the band's place: four musicians stand at -51, -17, 17 and 51.
            var along = (i - (musicians.Length - 1) / 2f) * 34;
            // The outer musicians stand farther back, which bends the row into an arc: 114.2 from
            // the track for the outer two, 107.4 for the inner two.
            var body = plants.Place(model, place + along, -104 - MathF.Abs(along) * 0.2f, 0, 1.5f, 30);
            // A musician who could not be placed is left out, and the band plays without them.
            if (body != null)
            {
                // The collider sits on the body itself, because Band.Answer compares the touched
                // object with the body's object.
                body.AddComponent<BoxCollider>(box =>
                    (box.Center, box.Size) = (new Vector3(0, 1.2f, 0), new Vector3(2.2f, 2.8f, 2))
                );
                band._musicians.Add((body.Transform, Resources.Load<AudioClip>("Audio/SFX/" + sound)));
            }
        }

        return band;
    }
}
