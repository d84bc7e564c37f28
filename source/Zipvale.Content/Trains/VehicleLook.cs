using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Trains;

/// <summary>Makes the model of an engine or wagon the brightest, clearest thing in the picture, on every device.</summary>
internal static class VehicleLook
{
    /// <summary>A face is drawn in fine lines, and everybody looks at it.</summary>
    private const float FacePrecision = 6;
    private const float BodyPrecision = 2;

    private static readonly string[] s_face = ["Eye", "Lid", "Brow", "Mouth"];

    /// <summary>Returns the model's renderers.</summary>
    /// <param name="rails">Stays on the rails whatever the model does.</param>
    public static List<Renderer> Dress(SceneObject model, Transform rails)
    {
        var renderers = model.GetComponentsInChildren<Renderer>(includeInactive: true);
        foreach (var renderer in renderers)
        {
            var isFace = s_face.Any(renderer.Name.StartsWith);
            renderer.SharedMaterial = Material.Bright;
            // The face lies in the shadow of the body.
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
