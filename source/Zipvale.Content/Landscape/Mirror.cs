using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Landscape;

/// <summary>Level water or ice in which the race cameras see the scene mirrored.</summary>
internal static class Mirror
{
    /// <summary>
    /// How far the collider reaches beyond the water or ice. <see cref="ReflectionService"/> finds the collider with a
    /// ray through the bottom of a camera's view; if the ray misses, only the sky is mirrored.
    /// </summary>
    private const float Reach = 260;

    /// <summary>
    /// Keeps details out of reflections: only meshes without a maximum distance stay on the default layer, the layer
    /// that mirrors draw.
    /// </summary>
    public static void LeaveOutDetails(Transform land)
    {
        foreach (var renderer in land.SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (renderer.OrNull() is not MeshRenderer { MaxDistance: float.PositiveInfinity })
            {
                renderer.SceneObject.Layer = GameLayers.Landscape;
            }
        }
    }

    /// <param name="mesh">Its vertices are already in place, and have colours.</param>
    /// <param name="ripple">0 is ice.</param>
    /// <param name="flow">Units a second, along x and z.</param>
    public static MeshRenderer Show(Mesh mesh, Transform parent, float ripple = 1, Vector2 flow = default)
    {
        var material = new Material("Zipvale/Water");
        material.SetFloat("_Ripple", ripple);
        material.SetVector("_Flow", new Vector4(flow, 0, 0));

        var layer = GameConstants.LayerRelated.REFLECTION_REBOUND_LAYER;
        var water = new SceneObject(mesh.Name, parent) { Layer = layer };
        water.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh);

        var plane = new SceneObject("Mirror", water.Transform) { Layer = layer };
        plane.Transform.Position = mesh.Bounds.Center;
        plane.AddComponent<BoxCollider>(box => box.Size = (mesh.Bounds.Size + new Vector3(2 * Reach)) with { Y = 1 });
        return water.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (material, false)
        );
    }
}
