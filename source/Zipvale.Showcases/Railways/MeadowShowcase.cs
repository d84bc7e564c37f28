/*
 * Builds the meadow step by step: air, ground, railway, plants, trains and at last the camera. The
 * order matters, as the terrain is made from the track map, the plants need both, and the camera
 * needs a finished train. Each yield lets the caller continue later, so the work can be spread
 * out. Derived showcases change single stages through the virtual members and leave the order
 * alone.
 */
using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>Two trains roll side by side round a banked loop through a meadow in the sun.</summary>
[SceneName("Showcase/Meadow", About = "two trains side by side round a meadow; touch them, they whistle")]
internal class MeadowShowcase : SceneRecipe
{
    /// <summary>
    /// The sun's pitch in degrees.
    /// </summary>
    private const float Noon = 48;

    /// <summary>
    /// Read separately for the map, the railway and each train, so an override must return the same
    /// course each time, or the trains would leave the rails.
    /// </summary>
    protected virtual TrackPlan Plan => TrackPlans.Meadow;

    protected virtual float TrainStart => 300;

    public override IEnumerator BuildInSteps()
    {
        BuildAir();
        var track = new TrackMap(Plan);
        var terrain = MakeTerrain(track);
        var land = new SceneObject("Land").Transform;
        foreach (var ground in terrain.Build())
        {
            Ground.Show(ground, land);
        }

        yield return null;
        var layer = new TrackLayer(Plan, land);
        // The value of each step is dropped; the loop only passes the railway's pauses on to the
        // caller.
        foreach (var _ in new Railway(layer).Build())
        {
            yield return null;
        }

        Plant(new Planting(track, terrain, new SceneObject("Plants").Transform), layer);
        yield return null;

        // The trains start 10 units apart at nearly equal speeds, so they stay side by side. Only
        // the left one is kept, for the camera.
        var voren = AddTrain("Voren", Lane.Left, TrainStart, 62, "PeldorWagon", "BrannokWagon");
        AddTrain("Dumlo", Lane.Right, TrainStart - 10, 60, "BrannokWagon", "PeldorWagon");
        AddCamera(voren);
    }

    protected virtual Terrain MakeTerrain(TrackMap track) => new(track, new Soil());

    protected virtual void BuildAir()
    {
        // The fog is complete at 4600, before the camera's far limit of 6000, so that limit is
        // hidden.
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (500, 4600);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(Noon, 215, 0);
        sun.ShadowDistance = 620;
    }

    /// <summary>
    /// Sets the fixed pieces first and calls Grow last, so that the scattered plants fill what is
    /// left. An override that skips Grow gets no plants.
    /// </summary>
    protected virtual void Plant(Planting plants, TrackLayer layer)
    {
        for (var i = 0; i < 14; i++)
        {
            Cloud.Add(i, Vector2.Zero);
        }

        // The arch is needed as the parent of its words; the results of the other places are
        // dropped.
        AddWord(plants.Place("StartArch", 260, 0, 90, 1, 20)!.Transform);
        plants.Place("House1", 150, 105, 10, 1.5f, 60);
        plants.Place("House2", 330, -112, -12, 1.5f, 60);
        plants.Place("House3", 420, 130, 18, 1.5f, 60);
        plants.Place("House1", 1500, -120, 0, 1.5f, 60);
        plants.Place("House3", 1660, 110, -20, 1.5f, 60);
        // Gives six lamps, at 40, 115, 190, 265, 340 and 415. The step is odd, so even and odd
        // places alternate and the lamps change sides.
        for (var place = 40; place < 420; place += 75)
        {
            plants.Place("LampPost", place, place % 2 == 0 ? -48 : 48, 0, 1, 8);
        }

        Grow(plants);
    }

    private static void AddWord(Transform arch)
    {
        // One word for each face of the arch. The one on the positive side is turned by 180
        // degrees, so that both can be read from outside.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var word = new SceneObject("Word", arch);
            word.Transform.LocalPosition = new Vector3(0, 8.4f, 0.62f * side);
            word.Transform.LocalRotation = Rotations.FromEuler(0, side > 0 ? 180 : 0, 0);
            word.AddComponent<TextMesh>(static text =>
            {
                (text.Text, text.CharacterSize) = ("GO!", 1.5f);
                (text.OutlineColor, text.OutlineWidth) = (Color.FromHex("1C3F8F"), 0.06f);
            });
        }
    }

    /// <summary>Trees, bushes, flowers and grass, wherever there is room.</summary>
    protected static void Grow(Planting plants)
    {
        // Noise makes groves, with 0.95 above the threshold and 0.2 elsewhere. The second factor
        // thins the trees from a distance of 250 to none at 900: at 575 it is 0.5, so a grove has
        // 0.475.
        plants.Scatter(
            new Crop("TreeGreen1", "TreeGreen2", "TreeMint1", "TreeMint2", "TreeAmber1", "TreeGreen3", "TreeAmber2")
            {
                Spacing = 62,
                Radius = 17,
                Scale = 1.25f,
            },
            static (at, distance) =>
                (Noise.Soft(at / 190, 31) > 0.42f ? 0.95f : 0.2f) * (1 - Interpolation.InverseLerp(250, 900, distance))
        );
        // Pines start at 120 and do not thin out with distance, so they carry the wood on where
        // the other trees end. Their own salt and noise number keep their groves from matching
        // those trees.
        plants.Scatter(
            new Crop("Pine1", "Pine2", "Pine3")
            {
                Spacing = 75,
                From = 120,
                Reach = 1100,
                Scale = 1.4f,
                Salt = 40,
            },
            static (at, _) => Noise.Soft(at / 260, 41) > 0.6f ? 0.8f : 0.05f
        );
        // Noise is read at a finer scale than for the trees, 80 against 190, so the bushes stand
        // in smaller groups.
        plants.Scatter(
            new Crop("BushGreen", "BushMint", "BushAmber")
            {
                Spacing = 44,
                From = 52,
                Reach = 420,
                Radius = 7,
                Salt = 50,
            },
            static (at, _) => Noise.Soft(at / 80, 51) > 0.55f ? 0.5f : 0.08f
        );
        plants.Scatter(RoadsidePlants.Flowers(RoadsidePlants.AllFlowers));
        plants.Scatter(RoadsidePlants.Grass);
        // Running through the sequence does the work. The empty body takes all steps at once,
        // without a pause for the caller.
        foreach (var _ in plants.Show()) { }
    }

    /// <summary>
    /// Builds the engine first and then hangs each wagon on the vehicle before it. The rider's list
    /// must keep this order, because its first entry is treated as the engine.
    /// </summary>
    private MeadowRider AddTrain(string engine, Lane lane, float place, float speed, params string[] wagons)
    {
        var rider = new SceneObject(engine).AddComponent<MeadowRider>();
        (rider._plan, rider._lane, rider._place, rider._speed) = (Plan, lane, place, speed);
        // Grows from wagon to wagon, and is measured from the engine's middle.
        var behind = 0f;
        var last = AddVehicle(rider, "Models/Trains/" + engine, engine, 0);
        Bring(last, rider, engine);
        foreach (var wagon in wagons)
        {
            // The wagon's front coupling hangs on the back coupling of the vehicle before it.
            var next = AddVehicle(rider, "Models/Wagons/" + wagon, wagon, 0);
            // Distance between two middles when the couplings meet. With a front coupling at 2 and
            // the earlier vehicle's back coupling at -3, it is 5 model units, times the model
            // scale.
            behind += (Reach(next, "FRONT") - Reach(last, "BACK")) * Planting.ModelScale;
            // Replaces the entry that AddVehicle made with distance 0, since the couplings can be
            // read only once the model is there.
            rider._vehicles[^1] = (next, behind);
            last = next;
        }

        return rider;
    }

    /// <summary>Adds steam, a face, and the whistle with which the train answers a touch.</summary>
    private static void Bring(VehicleMotion vehicle, MeadowRider rider, string engine)
    {
        var chimney = vehicle.Transform.Find("CHIMNEY");
        // A model without a chimney steams from its own origin.
        var steam = new SceneObject("Steam", chimney == null ? vehicle.Transform : chimney);
        steam.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        steam.AddComponent<SteamStrokes>(strokes =>
        {
            strokes._vehicle = vehicle;
            strokes._puff = Resources.Load<Mesh>("Models/Scenery/SteamPuff");
            // OfType leaves out sounds that were not found, so the list may be shorter than four
            // but holds no null.
            strokes._chuffs = [.. Enumerable.Range(1, 4).Select(Chuff).OfType<AudioClip>()];
        });
        rider._face = vehicle.AddComponent<TrainFace>();
        rider._whistle = Resources.Load<AudioClip>("Audio/SFX/Whistle_" + engine);
        // Gives a touch something to hit. Only the engine gets a box here. Its size is in model
        // units, as the vehicle is scaled.
        vehicle.AddComponent<BoxCollider>(box =>
            (box.Center, box.Size) = (new Vector3(0, 1.5f, 0), new Vector3(2.4f, 3.2f, 3.6f))
        );

        static AudioClip? Chuff(int number) => Resources.Load<AudioClip>($"Audio/SFX/Chuff_Medium_{number}");
    }

    /// <summary>
    /// Measured along the vehicle in unscaled model units. A missing anchor counts as the middle.
    /// </summary>
    private static float Reach(VehicleMotion vehicle, string anchor) =>
        vehicle.Transform.Find(anchor) is { } found ? found.LocalPosition.Z : 0;

    private static VehicleMotion AddVehicle(MeadowRider rider, string path, string model, float behind)
    {
        var template = Resources.Load<SceneObject>(path);
        // Without a model, an empty object takes its place, so that the train still has all its
        // entries and can run.
        var vehicle =
            template == null ? new SceneObject(model, rider.Transform) : SceneObject.Copy(template, rider.Transform);
        vehicle.Transform.LocalScale = new Vector3(Planting.ModelScale);
        var motion = vehicle.AddComponent<VehicleMotion>(motion => motion._model = model);
        // Appends, so the order of the calls is the order of the train.
        rider._vehicles.Add((motion, behind));
        return motion;
    }

    /// <summary>Films a train.</summary>
    protected virtual void AddCamera(MeadowRider rider)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera =>
        {
            camera.FieldOfView = 42;
            (camera.Near, camera.Far) = (4, 6000);
        });
        camera.AddComponent<AudioListener>();
        // The rider is set while the component is being added; until it is set, the camera stands
        // still.
        camera.AddComponent<MeadowCamera>(follower => follower._rider = rider);
    }
}
