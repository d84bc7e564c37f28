using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>The blob shadow below a vehicle, for devices without real shadows. It uses the model's units.</summary>
internal sealed class BlobShadow : Renderer
{
    private const float HalfWidth = 1.9f;
    private const float Overhang = 0.8f;

    /// <summary>Height relative to the top of the rails: just above the sleepers.</summary>
    private const float Height = -0.07f;

    private static readonly Color s_shade = Color.FromHex("3A1F4D");

    internal float _back;
    internal float _front;

    /// <summary>Excludes the soft rim, so that the shadow adds nothing to the size of its vehicle.</summary>
    public override Bounds LocalBounds => Bounds.FromMinMax(new Vector3(-1, 0, _back), new Vector3(1, 0, _front));

    private static Mesh Patch => field = field.OrNull() ?? MakePatch();

    private static Material Shade => field = field.OrNull() ?? new Material("Zipvale/Glow") { Queue = 2900 };

    protected override void Draw(DrawList list)
    {
        if (Quality.HasShadows || Light.Sun == null)
        {
            return;
        }

        var placement = Matrix4x4.CreateScale(HalfWidth, 1, (_front - _back) / 2 + Overhang);
        placement.Translation = new Vector3(0, Height, (_front + _back) / 2);
        list.Add(
            Patch,
            Shade,
            placement * Transform.LocalToWorld,
            s_shade.WithAlpha(0.55f * TrackGap.GroundAt(Transform.Position))
        );
    }

    /// <summary>A rounded square from -1 to 1 that fades out towards its rim.</summary>
    private static Mesh MakePatch()
    {
        const int Sides = 20;
        var patch = new MeshBuilder();
        var middle = patch.Add(Vector3.Zero, Vector3.UnitY, default, Color.White, default);
        (float Radius, float Alpha)[] rings = [(0.55f, 0.95f), (0.82f, 0.25f), (1, 0)];
        for (var side = 0; side < Sides; side++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * side / Sides);
            var outwards = new Vector3(sine, 0, cosine) / MathF.Pow(MathF.Pow(sine, 4) + MathF.Pow(cosine, 4), 0.25f);
            foreach (var (radius, alpha) in rings)
            {
                patch.Add(outwards * radius, Vector3.UnitY, default, Color.White.WithAlpha(alpha), default);
            }
        }

        for (var side = 0; side < Sides; side++)
        {
            var (one, next) = (1 + side * rings.Length, 1 + (side + 1) % Sides * rings.Length);
            patch.AddTriangle(middle, one, next);
            for (var ring = 1; ring < rings.Length; ring++)
            {
                patch.AddQuad(one + ring - 1, one + ring, next + ring, next + ring - 1);
            }
        }

        return patch.ToMesh("Blob");
    }
}
