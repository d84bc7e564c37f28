/*
 * Lines up trains and wagons in rows on a lawn and sets them in motion without moving them along.
 * Build prepares light, camera and ground, then turns each entry's row and index into a position
 * for Place. Place loads the model, copies it and adds the component that animates it. The table
 * alone decides what is shown and where, so a new model only needs an entry there.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game.Trains;

namespace Zipvale.Content;

/// <summary>All eighteen trains and the four wagons on a lawn, running on the spot: shows what each can move.</summary>
[SceneName("Showcase/Trains")]
public sealed class TrainsShowcase : SceneRecipe
{
    private static readonly string[][] s_rows =
    [
        ["Trains/Voren", "Trains/Dumlo", "Trains/Zibb", "Trains/Quillo", "Trains/Plox", "Trains/Renzu"],
        ["Trains/Peldor", "Trains/Treva", "Trains/Olka", "Trains/Tulka", "Trains/Kroven", "Trains/Winsa"],
        ["Trains/Orlette", "Trains/Roska", "Trains/Brannok", "Trains/Domarino", "Trains/Soraku", "Trains/Haldo"],
        ["Wagons/PeldorWagon", "Wagons/RoskaWagon", "Wagons/BrannokWagon", "Wagons/RenzuWagon"],
    ];

    protected override void Build()
    {
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun");
        sun.AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(42, 20, 0);

        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        // The narrow angle belongs to the great distance of about 81 units. Moving the camera
        // closer needs a wider angle to keep the rows in view.
        camera.AddComponent<Camera>(camera => camera.FieldOfView = 13.5f);
        camera.Transform.Position = new Vector3(0, 32, -74);
        camera.Transform.LookAt(new Vector3(0, 1, 1.2f));

        var lawn = new SceneObject("Lawn");
        lawn.AddComponent<MeshFilter>(filter =>
            filter.SharedMesh = new Mesh
            {
                Vertices = [new(-200, 0, -200), new(-200, 0, 200), new(200, 0, 200), new(200, 0, -200)],
                Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
                Triangles = [0, 1, 2, 0, 2, 3],
            }
        );
        lawn.AddComponent<MeshRenderer>(renderer =>
        {
            renderer.SharedMaterial = Material.Lit;
            renderer.Tint = Color.FromHex("6CC04A");
        });

        for (var row = 0; row < s_rows.Length; row++)
        {
            for (var i = 0; i < s_rows[row].Length; i++)
            {
                // Centres each row on x = 0, whatever its length: six models run from -12.75 to
                // 12.75, four from -7.65 to 7.65. Dividing by 2f matters, since whole-number
                // division would shift rows of even length by half a step. The rows lie at z =
                // -12, -3, 6 and 15, the first nearest to the camera.
                Place(s_rows[row][i], (i - (s_rows[row].Length - 1) / 2f) * 5.1f, -12 + 9 * row);
            }
        }
    }

    private static void Place(string path, float x, float z)
    {
        var template = Resources.Load<SceneObject>("Models/" + path);
        if (template == null)
        {
            return;
        }

        var train = SceneObject.Copy(template);
        train.Transform.Position = new Vector3(x, 0, z);
        train.Transform.EulerAngles = new Vector3(0, 148, 0);
        train.AddComponent<VehicleMotion>(motion =>
        {
            // The name after the folder, so "Trains/Voren" gives "Voren".
            motion._model = path[(path.IndexOf('/') + 1)..];
            (motion.Speed, motion.IsHappy) = (12, true);
        });
        // Hides these two mouths on the copy. Models without such a part are skipped.
        foreach (var hidden in (string[])["Mouth.Laugh", "Mouth.Surprise"])
        {
            train.Transform.Find(hidden)?.SceneObject.SetActive(false);
        }
    }
}
