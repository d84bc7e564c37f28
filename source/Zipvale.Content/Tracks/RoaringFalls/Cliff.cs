/*
 * Generates the cliff as a grid of coloured points and cuts it into meshes. Foot walks along the
 * cliff's base and yields points with the direction in which the rock faces. Column turns each of
 * them into a stack of points from the foot over the mossy lip to the meadow, and Piece joins
 * neighbouring columns with quads. This works because all columns have the same number of points
 * in the same order.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>The cliff's face: fat layers of red rock under a lip of moss. A worker thread can build it.</summary>
internal static class Cliff
{
    private const float Step = 16;
    private const float HalfLength = 3600;
    private const int Layers = 6;
    private const int RingsPerLayer = 4;

    /// <summary>
    /// The number of columns in a mesh. The cliff has several meshes, so that meshes out of sight are not drawn.
    /// </summary>
    private const int PieceLength = 70;

    private static readonly Color s_dark = Color.FromHex("C9745C");
    private static readonly Color s_light = Color.FromHex("F6C09A");
    private static readonly Color s_mossShade = Color.FromHex("3E9E58");
    private static readonly Color s_moss = Color.FromHex("86CC5E");

    public static Mesh[] Build()
    {
        var columns = Foot().Select(static (at, index) => Column(at.Point, at.Outwards, index)).ToList();
        var pieces = new List<Mesh>();
        // Pieces share their border column, so no gap opens between them. With 150 columns they
        // cover 0 to 70, 70 to 140 and 140 to 149. Stopping before the last column avoids a piece
        // without any quads.
        for (var first = 0; first < columns.Count - 1; first += PieceLength)
        {
            pieces.Add(Piece(columns.GetRange(first, Math.Min(PieceLength + 1, columns.Count - first))));
        }

        return [.. pieces];
    }

    /// <summary>The cliff's foot, from left to right and round the bay, in longer steps far from the track.</summary>
    private static IEnumerable<(Vector2 Point, Vector2 Outwards)> Foot()
    {
        // The angle at which the bay's circle meets the straight cliff line, measured from its
        // centre. The line must not lie further from the centre than the radius, or Asin gives
        // NaN.
        var mouth = MathF.Asin((Valley.Bay.Y - Valley.CliffLine) / Valley.BayRadius);
        var halfMouth = MathF.Cos(mouth) * Valley.BayRadius;
        for (var x = -HalfLength; x < Valley.Bay.X - halfMouth - Step; x += x < -700 ? Step * 3 : Step)
        {
            yield return (new Vector2(x, Valley.CliffLine), -Vector2.UnitY);
        }

        // Runs from the left end of the mouth round the back of the bay to the right end. Dividing
        // the step by the radius gives the angle for an arc of 16, and the rock faces the bay's
        // centre.
        for (var angle = MathF.PI + mouth; angle > -mouth; angle -= Step / Valley.BayRadius)
        {
            var ray = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            yield return (Valley.Bay + ray * Valley.BayRadius, -ray);
        }

        for (var x = Valley.Bay.X + halfMouth + Step; x < Valley.Bay.X + HalfLength; x += x > 1900 ? Step * 3 : Step)
        {
            yield return (new Vector2(x, Valley.CliffLine), -Vector2.UnitY);
        }
    }

    /// <summary>The points of a column, from the foot up over the lip, and on into the meadow.</summary>
    private static List<(Vector3 At, Color Color)> Column(Vector2 foot, Vector2 outwards, int index)
    {
        var top = Valley.TopAt(foot - outwards * 20);
        var points = new List<(Vector3, Color)>();
        for (var ring = 0; ring < Layers * RingsPerLayer; ring++)
        {
            // Ring 6, for example, is in layer 1 at 0.5 of its height, which is a share of 1.5 / 6
            // = 0.25 of the whole face.
            var (layer, within) = (ring / RingsPerLayer, ring % RingsPerLayer / (float)RingsPerLayer);
            var share = (layer + within) / Layers;
            // Fades out towards foot and lip, so that the layers wave in between without moving
            // the ends.
            var sag = (Noise.Soft(new Vector2(index / 9f, share * 3), 3) - 0.5f) * 44 * MathF.Sin(share * MathF.PI);
            var boulder = MathF.Abs(
                MathF.Sin(index * 0.5f + layer * 2.1f + Noise.Soft(new Vector2(index / 5f, layer), 4) * 3)
            );
            // Zero at the seams between layers and greatest halfway up, so rock stands between 6
            // behind the foot line and 11 before it. The absolute value above keeps the root's
            // argument from going negative.
            var bulge = MathF.Sqrt(MathF.Sin(within * MathF.PI) * boulder);
            var rock = Color.Lerp(s_dark, s_light, (layer % 2 == 0 ? 0.15f : 0.55f) + bulge * 0.4f);
            Add(bulge * 17 - 6, share * (top - 14) + sag - 4, (rock * (0.8f + bulge * 0.2f)).WithAlpha(1));
        }

        // Lowers just the hem of the moss, by a varying amount, while the upper edge of the lip
        // stays in place.
        var drip = MathF.Abs(MathF.Sin(index * 0.7f)) * 16 * Noise.Soft(new Vector2(index / 4f, 0), 8);
        Add(-4, top - 22 - drip, s_dark);
        Add(7, top - 20 - drip, s_mossShade);
        Add(10, top - 9, s_mossShade);
        Add(2, top, s_moss);
        Add(-20, top + 1, s_moss);
        // Ends 1 below the meadow's height, so that the sheet's edge disappears under the grass.
        Add(-52, Valley.TopAt(foot - outwards * 52) - 1, s_moss);
        return points;

        void Add(float forwards, float height, Color color)
        {
            var at = foot + outwards * forwards;
            points.Add((new Vector3(at.X, height, at.Y), color));
        }
    }

    private static Mesh Piece(List<List<(Vector3 At, Color Color)>> columns)
    {
        var face = new MeshBuilder();
        var rings = columns[0].Count;
        for (var column = 0; column < columns.Count; column++)
        {
            for (var ring = 0; ring < rings; ring++)
            {
                var corner = face.Add(
                    columns[column][ring].At,
                    default,
                    default,
                    columns[column][ring].Color,
                    Surface.Chalk
                );
                if (column > 0 && ring > 0)
                {
                    // Points are numbered column by column, so the same ring in the previous
                    // column lies `rings` back. With 30 rings, corner 31 joins 0, 1, 31 and 30.
                    face.AddQuad(corner - rings - 1, corner - rings, corner, corner - 1);
                }
            }
        }

        return face.ToMesh("Cliff");
    }
}
