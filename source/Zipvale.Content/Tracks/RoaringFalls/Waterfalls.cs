/*
 * Builds the track's moving water as meshes in code, and the particles where the falls land.
 * AddFalls and AddSlide each hand Show a function from a position across and along a sheet to a
 * point, and Show samples it as a grid. Valley supplies the falls' places and levels, and in turn
 * shapes the stream beds by the width and length set here, so a change to either class affects the
 * other. The two public methods do not depend on each other's order.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Trains;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>Water that rushes: over the cliff into foam and mist, and down the slide on the giant's nose.</summary>
internal sealed class Waterfalls(TrackLayer track, TrackEffects effects)
{
    /// <summary>
    /// Valley puts a stream's shore 10 inside this, 62 from the middle, so the sheet's edges run in
    /// under the banks.
    /// </summary>
    public const float HalfWidth = 72;

    /// <summary>The length of a stream, from its spring to the cliff's edge.</summary>
    public const float StreamLength = 250;

    private const float SlideFrom = 3200;
    private const float SlideTo = 3800;

    private static readonly Color s_wall = Color.FromHex("8FE3F6");
    private static readonly Color s_rim = Color.FromHex("F2FEFF");

    private readonly Material _rushing = new("Zipvale/Rapids");

    public void AddFalls()
    {
        foreach (var (x, reach) in Valley.Falls)
        {
            // Fall makes six ribs, so 24 columns give each rib four. With 6 columns, each point
            // would land on a zero of the sine and the ribs would vanish.
            Show("Waterfall", 24, 18, (across, along) => Fall(x, reach, across, along));
            AddFoam(new Vector3(x, Valley.WaterLevel + 4, Valley.CliffLine - reach - 14));
        }
    }

    public void AddSlide()
    {
        // Rows 0 to 3 get the heights -1, -0.25, 0.5 and 0.9, so the water rises out of the bed
        // instead of starting with a visible edge.
        Show(
            "Slide",
            2,
            40,
            (across, along) =>
                track
                    .Plan.At(Interpolation.Lerp(SlideFrom, SlideTo, along))
                    .Beside(across * Railway.BedHalf, MathF.Min(along * 30 - 1, 0.9f))
        );
        // The bed is looked up by the slide's start alone, so the whole stretch has to lie on that
        // bed.
        Profile
            .Along(
                Profile.Of(Surface.Gloss, Wall(-1), Wall(1)),
                track.Beds[track.Plan.RowAt(SlideFrom)],
                "Slide walls",
                track.RatioOnBed(SlideFrom),
                track.RatioOnBed(SlideTo)
            )
            .UpdateMesh();
    }

    private static ProfilePoint[] Wall(float side)
    {
        // The inner face lies at BedHalf - 1 and so overlaps the water's edge. `side` only moves
        // the middle; the points run in the same order for both walls.
        var middle = side * (Railway.BedHalf + 2);
        return
        [
            new(middle - 3, -10, s_wall),
            new(middle - 3, 5, s_wall),
            new(middle - 1.5f, 9, s_rim),
            new(middle + 1.5f, 9, s_rim),
            new(middle + 3, 5, s_wall),
            new(middle + 3, -10, s_wall),
        ];
    }

    /// <summary>
    /// Returns a point of a waterfall. The first row of points lies at the spring. Beyond the cliff's edge, the water
    /// falls in an arc.
    /// </summary>
    private static Vector3 Fall(float x, float reach, float across, float along)
    {
        // 247: 3 below the meadow and 4 above the stream's floor, which Valley.TopAt lays at
        // TopLevel - 7.
        var level = Valley.TopLevel - 3;
        if (along == 0)
        {
            return new Vector3(x + across * HalfWidth, level, Valley.CliffLine + StreamLength);
        }

        // Row 1 of 18 gives 0.0589 - 0.06, clamped to 0, so it lies at the cliff's edge and the
        // stream stays flat up to there.
        var time = MathF.Max(along * 1.06f - 0.06f, 0);
        // Ribs grow to their full depth of 7 over the first fifth of the drop, so the water leaves
        // the edge smooth.
        var rib = MathF.Abs(MathF.Sin(across * MathF.PI * 3)) * 7 * MathF.Min(time * 5, 1);
        return new Vector3(
            x + across * HalfWidth,
            level - (level - Valley.WaterLevel + 4) * time * time,
            Valley.CliffLine - 11 - reach * time - rib
        );
    }

    /// <summary>
    /// Shows a sheet. `point` takes the position across it, from -1 to 1, and along it, from 0 to 1. The texture
    /// coordinate v counts track units downstream.
    /// </summary>
    private void Show(string name, int columns, int rows, Func<float, float, Vector3> point)
    {
        var sheet = new MeshBuilder();
        var way = 0f;
        for (var row = 0; row <= rows; row++)
        {
            // Measured down the middle, so a whole row shares one v and the texture keeps its
            // scale where rows lie far apart.
            way += row > 0 ? Vector3.Distance(point(0, (float)row / rows), point(0, (row - 1f) / rows)) : 0;
            for (var column = 0; column <= columns; column++)
            {
                var across = column * 2f / columns - 1;
                var corner = sheet.Add(point(across, (float)row / rows), default, new Vector2(across, way));
                if (row > 0 && column > 0)
                {
                    // A row has columns + 1 points, so corner - columns - 1 is the point just
                    // upstream. This relies on points being added row by row.
                    sheet.AddQuad(corner - columns - 2, corner - 1, corner, corner - columns - 1);
                }
            }
        }

        var water = new SceneObject(name, track.Parent);
        water.AddComponent<MeshFilter>(filter => filter.SharedMesh = sheet.ToMesh(name));
        water.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (_rushing, false)
        );
    }

    private void AddFoam(Vector3 foot)
    {
        // Foam bypasses `effects`, so it does not depend on the device tier. At most 14 * 1.4 =
        // 19.6 puffs live at once, just within the limit of 20.
        Sparks.Add(
            track.Parent,
            "Foam",
            foot,
            static foam =>
            {
                foam.ShowPuff();
                (foam.PlaysOnActivation, foam.Rate, foam.MaxParticles, foam.Lifetime) = (true, 14, 20, (1, 1.4f));
                (foam.Shape, foam.BoxSize, foam.Speed) = (
                    EmitterShape.Box,
                    new Vector3(HalfWidth * 2, 2, 10),
                    (-14, -4)
                );
                (foam.MinSize, foam.MaxSize, foam.Rotation) = (new Vector3(18), new Vector3(30), (0, 360));
                (foam.SizeOverLife, foam.MaxDistance) = (new Curve((0, 0.2f), (0.3f, 1), (0.7f, 1), (1, 0)), 1000);
            }
        );
        // Mist is optional decoration. Its limit of 6 is exactly its rate times its longest life,
        // 2 * 3.
        effects.Particles([
            Sparks.Add(
                track.Parent,
                "Mist",
                foot,
                static mist =>
                {
                    mist.ShowParticle("Puff", light: 0.2f);
                    (mist.Rate, mist.MaxParticles, mist.Lifetime) = (2, 6, (2.4f, 3));
                    (mist.Shape, mist.BoxSize, mist.Speed) = (
                        EmitterShape.Box,
                        new Vector3(HalfWidth * 2, 10, 10),
                        (-18, -8)
                    );
                    (mist.MinSize, mist.MaxSize, mist.Gravity) = (
                        new Vector3(50),
                        new Vector3(75),
                        new Vector3(0, 12, 0)
                    );
                    mist.ColorOverLife = new Gradient(
                        Color.White.WithAlpha(0),
                        Color.White.WithAlpha(0.5f),
                        Color.White.WithAlpha(0)
                    );
                    mist.MaxDistance = 1000;
                }
            ),
        ]);
    }
}
