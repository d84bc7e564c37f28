/*
 * Builds six touchable biscuits, each made of three filled polygons of one outline at different
 * scales. An outline is a function from an angle to a point of roughly unit size; AddShape samples
 * it all the way round and scales the points. AddBiscuit stacks a dark rim, the dough and the
 * icing, and only the icing gets the colour ramp, the touch handler and the Icing component that
 * joins them.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Biscuits: outlines that fill themselves with triangles, and wear ramps of colours as their icing.</summary>
[SceneName("Showcase/Shapes", About = "biscuits of every shape: touch one for another icing")]
internal sealed class ShapesShowcase : SceneRecipe
{
    private const int CornerCount = 90;
    private const float Size = 140;

    private static readonly Color s_line = Color.FromHex("4A1A2E");
    private static readonly Color s_dough = Color.FromHex("F2B56B");

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        new SceneObject("Frame rate", typeof(FPSDisplay));
        var board = ScreenParts.AddGroup(null, "Board");
        ScreenParts.AddMenuGround(board, "MenuViolet");

        AddBiscuit(board, -420, 170, Round(static angle => 0.76f + 0.24f * MathF.Sin(5 * angle)));
        AddBiscuit(board, 0, 170, Heart);
        AddBiscuit(board, 420, 170, Round(static angle => 0.8f + 0.2f * MathF.Abs(MathF.Sin(3 * angle))));
        // Tanh flattens the wave into nearly square steps between 0.76 and 1, which makes nine
        // blunt teeth.
        AddBiscuit(board, -420, -170, Round(static angle => 0.88f + 0.12f * MathF.Tanh(4 * MathF.Sin(9 * angle))));
        AddBiscuit(board, 0, -170, Drop);
        // The absolute value turns each dip into another bulge, so cos(2 * angle) gives four
        // petals, not two.
        AddBiscuit(board, 420, -170, Round(static angle => 0.62f + 0.38f * MathF.Abs(MathF.Cos(2 * angle))));
    }

    private static void AddBiscuit(Transform board, float x, float y, Func<float, Vector2> outline)
    {
        var biscuit = ScreenParts.AddGroup(board, "Biscuit", x, y);
        // The rim is the same outline at 1.08 behind the dough at 1, so only its border shows.
        AddShape(biscuit, outline, 1.08f, 3).GetComponent<Renderer>()!.Tint = s_line;
        AddShape(biscuit, outline, 1, 2).GetComponent<Renderer>()!.Tint = s_dough;
        var icing = AddShape(biscuit, outline, 0.84f, 1);
        icing.AddComponent<DynamicColorRamp>(static ramp =>
        {
            ramp._resource = DataAsset.Create<ColorRampResource>();
            ramp._texturePropertyName = "_MainTexture";
        });
        // Icing.Start looks for the ramp and this handler on its own object, so all three must sit
        // on the icing shape.
        icing.AddComponent<TouchHandlerBehaviour>();
        // The count rises with each biscuit added, so successive ones start with different
        // palettes.
        icing.AddComponent<Icing>(icing => icing._colors = board.ChildCount);
    }

    private static SceneObject AddShape(Transform biscuit, Func<float, Vector2> outline, float scale, float z)
    {
        var shape = ScreenParts.AddGroup(biscuit, "Shape", z: z).SceneObject;
        shape.AddComponent<MeshFilter>();
        shape.AddComponent<MeshRenderer>(static renderer => renderer.SharedMaterial = new Material(Icing.Plain));
        shape.AddComponent<Polygon>(polygon =>
        {
            // The 90 corners are 4 degrees apart and stop at 356, so the first is not repeated at
            // the end.
            polygon.Vertices =
            [
                .. Enumerable
                    .Range(0, CornerCount)
                    .Select(i => new Vector3(outline(i * MathF.Tau / CornerCount) * Size * scale, 0)),
            ];
            (polygon._render, polygon.UseColliderDepth) = (true, true);
        });
        return shape;
    }

    /// <param name="edge">How far the edge lies from the middle in a direction.</param>
    private static Func<float, Vector2> Round(Func<float, float> edge) =>
        angle => new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * edge(angle);

    /// <summary>
    /// Starts in the notch at the top, (0, 7/16), and reaches the tip at half a turn, (0, -15/16).
    /// </summary>
    private static Vector2 Heart(float angle) =>
        new Vector2(
            16 * MathF.Pow(MathF.Sin(angle), 3),
            13 * MathF.Cos(angle) - 5 * MathF.Cos(2 * angle) - 2 * MathF.Cos(3 * angle) - MathF.Cos(4 * angle) + 2
        ) / 16;

    /// <summary>
    /// Angles must stay between 0 and a full turn: beyond it sin(angle / 2) is negative, and a
    /// fractional power of that is NaN.
    /// </summary>
    private static Vector2 Drop(float angle) =>
        new(1.25f * MathF.Sin(angle) * MathF.Pow(MathF.Sin(angle / 2), 1.6f), 0.95f * MathF.Cos(angle));
}
