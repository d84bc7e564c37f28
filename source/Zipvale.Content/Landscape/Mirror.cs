using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Landscape;

/// <summary>Level water or ice in which the race cameras see the scene mirrored.</summary>
internal static class Mirror
{
    /// <summary>
    /// How far beyond its edges a mirror is found by the ray from the bottom of a camera's view. From further away only
    /// the sky is seen in it.
    /// </summary>
    private const float Reach = 260;

    /// <summary>
    /// Mirrors show the default layer, and draw it a second time. This moves off it what is scattered or seen only from near.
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

    /// <param name="mesh">Made where it lies, coloured by its vertices.</param>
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
