/*
 * Closes off the two edges of a jump and records where the gap lies. Add builds one end piece from
 * a striped roll, two posts and two lamps, and copies it to both edges in a single mesh. It then
 * creates a TrackGap that holds the two edge points. Both ratios are shares of the same bed's
 * length.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>Ends the track on both sides of a jump with a fat striped roll between two posts with lamps.</summary>
internal static class JumpEnds
{
    private const float Radius = 6.6f;
    private const int Stripes = 9;

    private static readonly Color s_red = Color.FromHex("E8303A");
    private static readonly Color s_cream = Color.FromHex("FFF8EC");
    private static readonly Color s_blue = Color.FromHex("2F7DEB");
    private static readonly Color s_brass = Color.FromHex("FFB52E");

    /// <param name="from">Where the bed ends, as a share of its length.</param>
    /// <param name="to">Where it begins again.</param>
    public static void Add(TrackPath bed, float from, float to, Transform parent)
    {
        // One end piece serves both edges without being turned round, so it must look right from
        // front and back.
        var (end, ends) = (End(), new MeshBuilder());
        foreach (var ratio in (float[])[from, to])
        {
            // The matrix made from the rotation has no translation yet, so setting it puts the
            // piece's origin on the middle of the bed.
            var placement = Matrix4x4.CreateFromQuaternion(bed.GetRotation(ratio));
            ends.Add(end, placement with { Translation = bed.GetPointOnPath(ratio) });
        }

        Ground.Show(ends.ToMesh("JumpEnds"), parent);
        new SceneObject("Gap", parent).AddComponent<TrackGap>(gap =>
            (gap._from, gap._to) = (bed.GetPointOnPath(from), bed.GetPointOnPath(to))
        );
    }

    private static Mesh End()
    {
        var end = new MeshBuilder();
        // The roll is turned about the upright axis, so it is first laid across the track and then
        // lowered. In the other order the shift would be rotated too and push it sideways. Its top
        // ends at 6.6 - 3.8 = 2.8, below the rails' top at 3.4.
        end.Add(Roll(), Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, -3.8f, 0));
        // The point at height -8 occurs twice, so that blue changes to brass sharply instead of
        // blending.
        var post = Lathe.Turn(
            Surface.Gloss,
            new(0, -17, s_blue),
            new(5, -16, s_blue),
            new(7.6f, -13, s_blue),
            new(7.6f, -10, s_blue),
            new(6.4f, -8, s_blue),
            new(6.4f, -8, s_brass),
            new(4.4f, -6, s_brass)
        );
        // Low enough not to hide the train's face from the camera that films the jump from below.
        var lamp = Lathe.Ball(5.4f, Color.FromHex("FFE066"), Surface.Gloss with { Glow = 90 });
        foreach (var x in (float[])[-Railway.BedHalf - 1, Railway.BedHalf + 1])
        {
            end.Add(post, Matrix4x4.CreateTranslation(x, 0, 0));
            end.Add(lamp, Matrix4x4.CreateTranslation(x, -3, 0));
        }

        return end.ToMesh();
    }

    private static Mesh Roll()
    {
        // 74 / 9 gives stripes about 8.2 wide. This must stay above 2.4, twice the shoulder of
        // 1.2, or the outline would run backwards. With an odd number of stripes both ends are
        // red.
        const float Width = 2 * Railway.BedHalf / Stripes;
        var outline = new List<ProfilePoint>();
        for (var i = 0; i < Stripes; i++)
        {
            var (start, color) = (i * Width - Railway.BedHalf, i % 2 == 0 ? s_red : s_cream);
            // Neighbouring stripes meet at the same place with a point each, which keeps their
            // colours apart, and the smaller radius there forms a groove.
            outline.Add(new(Radius - 0.7f, start, color));
            outline.Add(new(Radius, start + 1.2f, color));
            outline.Add(new(Radius, start + Width - 1.2f, color));
            outline.Add(new(Radius - 0.7f, start + Width, color));
        }

        return Lathe.Turn(Surface.Gloss, [.. outline]);
    }
}
