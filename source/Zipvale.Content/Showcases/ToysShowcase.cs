/*
 * Arranges a fixed set of models on a lawn under one light. Build creates the atmosphere, the sun,
 * the camera and the lawn, then calls Place for each model with its position on the ground and its
 * turn about the vertical axis. The camera looks from negative z towards the origin, so models
 * with a lower z stand nearer to it.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content;

/// <summary>Every scenery model on a lawn in the sun: shows how paint, brass and shadows look.</summary>
[SceneName("Showcase/Toys")]
public sealed class ToysShowcase : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun");
        sun.AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(40, 38, 0);

        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera => camera.FieldOfView = 40);
        camera.Transform.Position = new Vector3(2.2f, 4.4f, -11);
        camera.Transform.LookAt(new Vector3(0.6f, 2.2f, 0));

        var lawn = new SceneObject("Lawn");
        // A flat square, 400 wide at height zero, made of two triangles that share the diagonal
        // from corner 0 to corner 2. The order of the corners decides which side is the front, so
        // keep it when changing them.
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

        Place("../Trains/Voren", -1.5f, -3, 150);
        Place("House1", -7, 4, 160);
        Place("TreeGreen1", -3, 5, 0);
        Place("TreeMint2", -11, 2, 0);
        Place("TreeAmber1", 7, 6, 0);
        Place("StartArch", 2, 12, 180);
        Place("Cog", -1, -8, 180);
        Place("Cog", 1.5f, -7, 150);
        Place("FlowersRed", -4, -6, 0);
        Place("FlowersWhite", -5, -4, 0);
        Place("BalloonRed", 6, 0, 0);
        Place("Barrel", 4, -5, 0);
        Place("SteamPuff", 0, -1, 0);
        Place("LampPost", 9, -2, 200);
    }

    private static void Place(string model, float x, float z, float angle)
    {
        // A name without a slash is looked up among the scenery: "Cog" gives "Models/Scenery/Cog".
        // Otherwise the two leading dots are cut off, so "../Trains/Voren" gives
        // "Models/Trains/Voren". A path with a slash must therefore start with "..".
        var template = Resources.Load<SceneObject>(
            model.Contains("/") ? "Models" + model[2..] : "Models/Scenery/" + model
        );
        // A model that can't be loaded is left out, and the rest of the scene still appears.
        if (template != null)
        {
            var copy = SceneObject.Copy(template);
            copy.Transform.Position = new Vector3(x, 0, z);
            copy.Transform.EulerAngles = new Vector3(0, angle, 0);
        }
    }
}
