using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Models of the game as toys: of any size, to be looked at and touched.</summary>
internal static class ToyModels
{
    /// <summary>
    /// Adds a model, named by its path below "Models", scaled to the given height and turned towards the camera.
    /// </summary>
    public static Transform Place(string model, Vector3 place, float height, float turn = 0)
    {
        var root = new SceneObject(Path.GetFileName(model)).Transform;
        var body = SceneObject.Copy(Resources.Require<SceneObject>("Models/" + model), root).Transform;
        body.LocalEulerAngles = new Vector3(0, 180 + turn, 0);
        var bounds = BoundsOf(body);
        body.LocalScale = new Vector3(height / MathF.Max(bounds.Size.Y, 0.01f));
        bounds = BoundsOf(body);
        body.LocalPosition = new Vector3(0, -bounds.Min.Y, 0);
        bounds = BoundsOf(body);
        root.AddComponent<BoxCollider>(box => (box.Center, box.Size) = (bounds.Center, bounds.Size));
        root.Position = place;
        return root;
    }

    private static Bounds BoundsOf(Transform body)
    {
        Bounds? all = null;
        foreach (var renderer in body.SceneObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            all = all is { } others ? others.Including(renderer.Bounds) : renderer.Bounds;
        }

        return all ?? default;
    }
}
