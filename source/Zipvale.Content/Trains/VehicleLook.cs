using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Trains;

/// <summary>Makes an engine's or wagon's model the brightest, clearest thing in the frame, on every device.</summary>
internal static class VehicleLook
{
    /// <summary>
    /// Faces are simplified less than bodies, because they have fine lines, and everybody looks at them.
    /// </summary>
    private const float FacePrecision = 6;
    private const float BodyPrecision = 2;

    private static readonly string[] s_face = ["Eye", "Lid", "Brow", "Mouth"];

    /// <summary>Gives a model its material and its shadow, and returns its renderers.</summary>
    /// <param name="rails">The parent of the shadow. It stays on the rails whatever the model does.</param>
    public static List<Renderer> Dress(SceneObject model, Transform rails)
    {
        var renderers = model.GetComponentsInChildren<Renderer>(includeInactive: true);
        foreach (var renderer in renderers)
        {
            var isFace = s_face.Any(renderer.Name.StartsWith);
            renderer.SharedMaterial = Material.Bright;
            // The face's shadow would lie within that of the body.
            renderer.CastsShadow = !isFace;
            renderer.GetComponent<MeshFilter>()!.SharedMesh!.Precision = isFace ? FacePrecision : BodyPrecision;
        }

        if (model.Transform.Find("FRONT") is { } front && model.Transform.Find("BACK") is { } back)
        {
            var shadow = new SceneObject("Shadow", rails);
            shadow.Transform.LocalScale = model.Transform.WorldScale / rails.WorldScale;
            shadow.AddComponent<BlobShadow>(blob =>
                (blob._back, blob._front) = (back.LocalPosition.Z, front.LocalPosition.Z)
            );
        }

        return renderers;
    }
}
