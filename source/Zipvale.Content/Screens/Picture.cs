using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>Flat pictures, each from a file of its own: for screens whose real parts are still to come.</summary>
internal static class Picture
{
    private static readonly Mesh s_plate = new()
    {
        Name = "Plate",
        Vertices = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    /// <param name="density">Pixels of the file to a unit of the layout.</param>
    public static SceneObject Add(
        Transform parent,
        string name,
        float x,
        float y,
        float z = 0,
        float density = 1,
        int layer = GameLayers.Gui
    )
    {
        var texture = Load(name);
        var picture = new SceneObject(name, parent) { Layer = layer };
        picture.Transform.LocalPosition = new Vector3(x, y, z);
        picture.Transform.LocalScale = new Vector3(texture.Width / density, texture.Height / density, 1);
        picture.AddComponent<MeshFilter>(static filter => filter.SharedMesh = s_plate);
        picture.AddComponent<MeshRenderer>(renderer =>
        {
            renderer.SharedMaterial = new Material("Zipvale/SpriteBlendColor") { MainTexture = texture };
            renderer.CastsShadow = false;
        });
        return picture;
    }

    public static Texture2D Load(string name) =>
        Resources.Load<Texture2D>("Textures/Screens/" + name).OrNull() ?? Texture2D.Missing;
}
