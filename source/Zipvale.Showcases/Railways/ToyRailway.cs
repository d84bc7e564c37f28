/*
 * Turns the places of the knobs into a closed Bezier path and a flat mesh of the track. Start
 * subscribes to the knobs and bends once; from then on a moved knob runs Bend, which rewrites the
 * points of the shared BezierPath, refreshes its length and precalculated points, and redraws. The
 * drawing samples the path, so it must come last. The knobs have to be set before Start, and there
 * must be at least one.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Bends its path into a round loop through some knobs, and draws sleepers and rails along it.</summary>
internal sealed class ToyRailway : Component
{
    private const float SleeperDistance = 26;

    private static readonly Color32 s_bed = Color.FromHex("E9B872");
    private static readonly Color32 s_edge = Color.FromHex("4A1A2E");
    private static readonly Color32 s_wood = Color.FromHex("B0613A");
    private static readonly Color32 s_rail = Color.FromHex("D9EAF7");

    internal DraggedKnob[] _knobs = [];

    private readonly MeshBuilder _builder = new();
    /// <summary>
    /// The same mesh is refilled by every Draw, so the filter keeps its reference.
    /// </summary>
    private readonly Mesh _mesh = new() { Name = nameof(ToyRailway) };
    private BezierPath _path = null!;

    protected override void Start()
    {
        base.Start();
        _path = GetComponent<BezierPath>()!;
        SceneObject.AddComponent<MeshFilter>(filter => filter.SharedMesh = _mesh);
        SceneObject.AddComponent<MeshRenderer>(static renderer =>
            renderer.SharedMaterial = new Material("Zipvale/SpriteBlendColor")
        );
        foreach (var knob in _knobs)
        {
            knob.Moved += Bend;
        }

        Bend();
    }

    /// <summary>Bends the loop. Handles parallel to the line between a corner's neighbours avoid kinks.</summary>
    private void Bend()
    {
        var points = _path.Points;
        points.Clear();
        // The last round visits corner 0 again to close the loop, and the first and last corners
        // leave out the handle that would lie outside it. Five knobs give 3 * 5 + 1 = 16 points.
        for (var i = 0; i <= _knobs.Length; i++)
        {
            var place = PlaceOf(i);
            // For a corner with neighbours at (-400, -60) and (60, 30), the difference (460, 90)
            // gives a handle of about (84, 16). A smaller divisor makes rounder bends.
            var along = (PlaceOf(i + 1) - PlaceOf(i - 1)) / 5.5f;
            if (i > 0)
            {
                points.Add(new Vector3(place - along, 0));
            }

            points.Add(new Vector3(place, 0));
            if (i < _knobs.Length)
            {
                points.Add(new Vector3(place + along, 0));
            }
        }

        _path.UpdateLength();
        _path.PreCalculatePoints();
        Draw();
    }

    /// <summary>
    /// Wraps the index round the loop: with five knobs, -1 gives knob 4, and 5 gives knob 0.
    /// </summary>
    private Vector2 PlaceOf(int corner) => _knobs[(corner + _knobs.Length) % _knobs.Length].Place;

    /// <summary>
    /// All quads lie at z 0, so the order of drawing decides what covers what: dark edge, bed,
    /// sleepers, then rails.
    /// </summary>
    private void Draw()
    {
        _builder.Clear();
        DrawBand(0, 37, s_edge);
        DrawBand(0, 31, s_bed);
        // Rounds down and spreads the sleepers evenly, so no odd gap is left where the loop
        // closes. A length of 1500 gives 57 sleepers, about 26.3 apart.
        var sleepers = (int)(_path.Length / SleeperDistance);
        for (var i = 0; i < sleepers; i++)
        {
            var (place, aside) = At((float)i / sleepers);
            // Turns the sideways direction back into the direction of travel; 6 is half a
            // sleeper's thickness.
            var along = new Vector2(aside.Y, -aside.X) * 6;
            DrawQuad(
                place - aside * 25 - along,
                place + aside * 25 - along,
                place + aside * 25 + along,
                place - aside * 25 + along,
                s_wood
            );
        }

        foreach (var rail in (ReadOnlySpan<float>)[-14, 14])
        {
            DrawBand(rail, 5, s_edge);
            DrawBand(rail, 3, s_rail);
        }

        _builder.WriteTo(_mesh);
    }

    private void DrawBand(float offset, float halfWidth, Color32 color)
    {
        const int Steps = 200;

        var (place, aside) = At(0);
        for (var i = 1; i <= Steps; i++)
        {
            // The remainder brings the last step back to ratio 0, so the band ends exactly where
            // it began.
            var (next, nextAside) = At(i % Steps / (float)Steps);
            DrawQuad(
                place + aside * (offset - halfWidth),
                place + aside * (offset + halfWidth),
                next + nextAside * (offset + halfWidth),
                next + nextAside * (offset - halfWidth),
                color
            );
            (place, aside) = (next, nextAside);
        }
    }

    private void DrawQuad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color32 color) =>
        _builder.AddQuad(Corner(a, color), Corner(b, color), Corner(c, color), Corner(d, color));

    private int Corner(Vector2 place, Color32 color) =>
        _builder.Add(new Vector3(place, 0), -Vector3.UnitZ, default, color);

    /// <summary>
    /// Takes the direction from two points just before and after the ratio, then turns it a quarter
    /// to get the unit vector across the track. Both wrap round the loop: at ratio 0 they lie at
    /// 0.002 and 0.998. Adding 1 before subtracting keeps the remainder from going negative.
    /// </summary>
    private (Vector2 Place, Vector2 Aside) At(float ratio)
    {
        const float Near = 0.002f;

        var along =
            _path.GetPointOnPath((ratio + Near) % 1, Space.Self)
            - _path.GetPointOnPath((ratio + 1 - Near) % 1, Space.Self);
        return (_path.GetPointOnPath(ratio, Space.Self).XY(), Vector2.Normalize(new Vector2(-along.Y, along.X)));
    }
}
