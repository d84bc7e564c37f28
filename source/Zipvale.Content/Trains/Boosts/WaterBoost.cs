/*
 * Builds the water boost as a sheet whose shape comes from a grid of control points. The table
 * s_rows describes the wave; from it Grid makes the mesh, AddRow the control points and AddWagon
 * one wagon per row, all in the same order, front to back. SkewPlane gets the mesh filter and the
 * rows, and WaterBoostVFX gets the plane, the wagons and the foam and spray. Rows and columns must
 * match between the mesh and the control points, as vertices pair with points by position in the
 * order.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains.Boosts;

/// <summary>The train surfs down a wave that rears up behind it, with foam on its crest and spray at the bow.</summary>
[Resource("Prefabs/Trains/Boosts/WaterBoostVFX")]
internal sealed class WaterBoost : Template
{
    /// <summary>
    /// Grid and AddRow both count with this, so the mesh and the control points keep the same
    /// number of vertices per row. An odd number puts a column exactly in the middle.
    /// </summary>
    private const int Columns = 11;
    /// <summary>
    /// An index into s_rows for the crest's foam; adjust it when rows are added or removed before
    /// it.
    /// </summary>
    private const int CrestRow = 9;

    /// <summary>
    /// The rows of the wave, from front to back: the place of the wagon that carries a row, the row's height, how far
    /// it curls ahead of the wagon, and half its width.
    /// </summary>
    private static readonly (float Place, float Height, float Curl, float Half)[] s_rows =
    [
        (34, -2, 0, 7),
        (25, -1, 0, 12),
        (16, -1, 0, 14),
        (7, -1, 0, 15),
        (-2, -1, 0, 16),
        (-11, 0, 0, 18),
        (-20, 4, 0, 20),
        (-28, 13, 0, 23),
        (-35, 27, 3, 25),
        (-42, 39, 15, 24),
        (-49, 40, 31, 21),
    ];

    public override void Build(SceneObject root)
    {
        var sheet = new SceneObject("Sheet", root.Transform);
        var filter = sheet.AddComponent<MeshFilter>(static filter => filter.SharedMesh = Grid());
        var renderer = sheet.AddComponent<MeshRenderer>(static renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (new Material("Zipvale/Surf"), false)
        );
        // The list must be built once, here. Left as a lazy query, each use of rows would run
        // AddRow again and create a second set of objects.
        var rows = s_rows.Select(row => AddRow(root.Transform, row)).ToList();
        var front = new SceneObject("Wave front", root.Transform).Transform;
        // The holder sits at the foremost row, z 34. The front foam, 8 behind it, starts at 26,
        // and the spray, 18 behind it, at 16.
        front.LocalPosition = new Vector3(0, 0, s_rows[0].Place);
        var crest = s_rows[CrestRow];

        root.AddComponent<WaterBoostVFX>(surf =>
        {
            surf._waterPlane = sheet.AddComponent<SkewPlane>(plane =>
                (plane._meshFilter, plane._controlPoints) = (filter, rows)
            );
            surf._waterPlaneRenderer = renderer;
            // Each wagon stands at the place of its row, so the wagon with index 3 goes with the
            // row at z 7.
            surf._wagons = [.. s_rows.Select(row => AddWagon(root.Transform, row.Place))];
            surf._particleHolder = front;
            // The first three hang on the front holder. The crest's foam hangs on its row instead
            // and so moves with it: it sits at height 39 - 3 = 36, 15 + 2 = 17 ahead, and is 24 ×
            // 1.7 = 41 wide.
            surf._waveFrontParticles =
            [
                Foam(front, new Vector3(0, 0, -8), 22, 20, 4.5f),
                Spray(front, -1),
                Spray(front, 1),
                Foam(
                    rows[CrestRow].Transform,
                    new Vector3(0, crest.Height - 3, crest.Curl + 2),
                    crest.Half * 1.7f,
                    44,
                    9
                ),
            ];
            surf._overrideTiltInCurves = true;
            surf._overrideSpeedLinesGradient = true;
            surf._boostSpeedLinesGradient = Streaks.Fading("F2FEFF", "4FCBE6");
        });
    }

    /// <summary>Creates the wave's grid. The rows place its vertices; u runs across, v from back to front.</summary>
    private static Mesh Grid()
    {
        var grid = new MeshBuilder();
        for (var row = 0; row < s_rows.Length; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                // Positions are left at zero, as the control points supply them. With 11 rows and
                // 11 columns, u runs from 0 to 1 in steps of 0.1, and v falls from 1 in the front
                // row to 0 in the last.
                var corner = grid.Add(
                    Vector3.Zero,
                    Vector3.UnitY,
                    new Vector2(column / (Columns - 1f), 1 - row / (s_rows.Length - 1f))
                );
                // A quad reaches back to the previous row and column, so the first of each only
                // adds vertices. The vertex in row 1, column 1 is number 12 and closes the quad
                // 11, 0, 1, 12. In all that makes 10 × 10 quads.
                if (row > 0 && column > 0)
                {
                    grid.AddQuad(corner - 1, corner - Columns - 1, corner - Columns, corner);
                }
            }
        }

        return grid.ToMesh("Surf");
    }

    private static SkewPlaneControlPoint AddRow(
        Transform parent,
        (float Place, float Height, float Curl, float Half) shape
    )
    {
        var row = new SceneObject("Row", parent);
        // The row's object is raised by 3, so a table height of -1 ends up 2 above the root.
        // Height and curl go to the vertices, not to this object.
        row.Transform.LocalPosition = new Vector3(0, 3, shape.Place);
        return row.AddComponent<SkewPlaneControlPoint>(point =>
        {
            point._mainControlPoint = row.Transform;
            for (var column = 0; column < Columns; column++)
            {
                // The flat rows curl up at their edges; the high ones fall away there.
                var across = column * 2f / (Columns - 1) - 1;
                // Across runs from -1 through 0 to 1, and the cube keeps the middle level: at 0.4
                // it is only 0.064. The edge term changes sign at height 10. A row at -2 rises to
                // -2 + 3.6 = 1.6 at its edges, while the crest at 39 drops to 39 - 8.7 = 30.3.
                var edge = MathF.Pow(MathF.Abs(across), 3);
                var vertex = new SceneObject("Vertex", row.Transform).Transform;
                vertex.LocalPosition = new Vector3(
                    across * shape.Half,
                    shape.Height + edge * (3 - shape.Height * 0.3f),
                    shape.Curl
                );
                // Points are added from column 0 upwards, in the order in which Grid adds its
                // vertices.
                point._subControlPoints.Add(vertex);
            }
        });
    }

    private static Wagon AddWagon(Transform parent, float place)
    {
        var wagon = new SceneObject("Water wagon", parent);
        wagon.Transform.LocalPosition = new Vector3(0, 0, place);
        return wagon.AddComponent<Wagon>(static wagon => wagon._lookAtDistance = BasicTrain.LookAhead);
    }

    private static ParticleEmitter Foam(Transform parent, Vector3 at, float width, float rate, float size) =>
        Sparks.Add(
            parent,
            "Foam",
            at,
            foam =>
            {
                // The puffs ride with the train. At a mean life of 0.5 the crest's rate of 44
                // gives 22 of them, near the limit of 26, while the front needs about 10.
                foam.ShowPuff();
                (foam.Rate, foam.MaxParticles, foam.Lifetime, foam.IsInWorld) = (rate, 26, (0.4f, 0.6f), false);
                (foam.Shape, foam.BoxSize, foam.Speed) = (EmitterShape.Box, new Vector3(width, 3, 4), (-6, 8));
                (foam.MinSize, foam.MaxSize, foam.Rotation) = (new Vector3(size * 0.6f), new Vector3(size), (0, 360));
                foam.Colors = new Gradient(Color.White, Color.FromHex("D5F6FF"));
                foam.SizeOverLife = new Curve((0, 0.3f), (0.3f, 1), (0.7f, 1), (1, 0));
            }
        );

    /// <summary>Adds spray that flies out to the side and back, so that no drop passes the face.</summary>
    private static ParticleEmitter Spray(Transform parent, float side) =>
        Sparks.Add(
            parent,
            "Spray",
            new Vector3(side * 11, 3, -18),
            spray =>
            {
                // A side of -1 or 1 mirrors both the place and the turn. The turn of 125 goes 35
                // past straight sideways, which sends the drops backwards. The limit of 36 is
                // exactly 45 × 0.8.
                spray.ShowParticle("Drop");
                (spray.Rate, spray.MaxParticles, spray.Lifetime) = (45, 36, (0.5f, 0.8f));
                (spray.Radius, spray.Angle, spray.Speed) = (3, 20, (45, 75));
                (spray.Gravity, spray.Inheritance) = (new Vector3(0, -130, 0), 0.92f);
                (spray.MinSize, spray.MaxSize, spray.Rotation) = (new Vector3(3), new Vector3(6.5f), (-30, 30));
                spray.Colors = new Gradient(Color.White, Color.FromHex("6FD3F5"), Color.FromHex("2FA8F0"));
            },
            angles: new Vector3(-55, side * 125, 0)
        );
}
