/*
 * Builds a small scene from code alone: air, sun, camera, a floor and a cube. Build places
 * everything once, and both boxes come from AddBox, which makes a new BoxMesh for each and
 * stretches it by its scale. After that Turner does the work, turning the cube a little in each
 * Update.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>
/// A minimal smoke test of the engine: light, shadow, movement, and touch, which turns the
/// cube the other way.
/// </summary>
[SceneName("Showcase/TurningCube", About = "a cube that turns; a touch turns it round")]
internal sealed class TurningCube : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun");
        sun.AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(46, 28, 0);

        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera => camera.FieldOfView = 40);
        camera.Transform.Position = new Vector3(0, 3, -7);
        camera.Transform.LookAt(Vector3.Zero);

        AddBox("Floor", new Vector3(0, -2, 0), new Vector3(30, 1, 30), "6CC04A");
        AddBox("Cube", Vector3.Zero, new Vector3(1.6f), "F2564B").AddComponent<Turner>();
    }

    /// <summary>
    /// The mesh measures 1 along each axis around its own middle, so the scale is also the size of
    /// the box. The floor, 1 thick at -2, has its top at -1.5, which is 0.7 below the underside of
    /// the cube at -0.8.
    /// </summary>
    private static SceneObject AddBox(string name, Vector3 place, Vector3 size, string color)
    {
        var box = new SceneObject(name);
        box.Transform.LocalPosition = place;
        box.Transform.LocalScale = size;
        box.AddComponent<MeshFilter>(filter => filter.SharedMesh = BoxMesh());
        box.AddComponent<MeshRenderer>(renderer =>
        {
            renderer.SharedMaterial = Material.Lit;
            renderer.Tint = Color.FromHex(color);
        });
        return box;
    }

    /// <summary>Six sides with their own corners, so that the edges stay sharp.</summary>
    private static Mesh BoxMesh()
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        var triangles = new List<int>();
        foreach (var axis in new[] { Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ })
        {
            foreach (var normal in new[] { axis, -axis })
            {
                // Moving the coordinates round by one gives a direction at right angles to the
                // normal, because just one of them is not zero: (1, 0, 0) gives (0, 0, 1). A
                // slanted normal would break this.
                var across = new Vector3(normal.Y, normal.Z, normal.X);
                var along = Vector3.Cross(normal, across);
                var first = vertices.Count;
                vertices.AddRange([
                    (normal - across - along) / 2,
                    (normal - across + along) / 2,
                    (normal + across + along) / 2,
                    (normal + across - along) / 2,
                ]);
                normals.AddRange([normal, normal, normal, normal]);
                // Both triangles go round the side in the same direction, on opposite sides of the
                // cube too, because the corners are derived from the normal. Swapping two indices
                // would make a triangle face inwards.
                triangles.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
            }
        }

        return new Mesh
        {
            Vertices = [.. vertices],
            Normals = [.. normals],
            Triangles = [.. triangles],
        };
    }

    private sealed class Turner : Component
    {
        /// <summary>
        /// Degrees per second, so 60 is a full turn in six seconds. The sign is the direction.
        /// </summary>
        private float _speed = 60;

        protected override void Update()
        {
            if (Input.MouseWentDown())
            {
                _speed = -_speed;
            }

            Transform.Rotate(new Vector3(0, _speed * Time.DeltaTime, 0));
        }
    }
}
