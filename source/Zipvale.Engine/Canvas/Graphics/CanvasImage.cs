/*
 * Supplies a canvas with the quads for a sprite or a plain colour, and layouts with the size to
 * request for it. Property changes go through SetForShape, which discards the built quads and
 * requests a layout pass. Graphic later calls BuildQuads when the quads are needed, and that picks
 * a plain fill, one quad or nine slices.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Fills its rectangle with a sprite, or with its colour if it has no sprite. A sprite with a border is nine-sliced, so
/// that its corners keep their size.
/// </summary>
public class CanvasImage : Graphic, ILayoutSource
{
    public Sprite? Sprite
    {
        get;
        set => SetForShape(ref field, value);
    }

    /// <summary>Shown in place of the sprite while set.</summary>
    public Sprite? OverrideSprite
    {
        get;
        set => SetForShape(ref field, value);
    }

    /// <summary>Shows the sprite as large as fits without stretching it.</summary>
    public bool PreservesAspect
    {
        get;
        set => SetForShape(ref field, value);
    }

    private Sprite? Shown => OverrideSprite.OrNull() ?? Sprite.OrNull();

    public LayoutSize Measure(Axis axis)
    {
        if (Shown is not { } sprite)
        {
            return default;
        }

        // A bordered sprite requests only its borders, since its middle can shrink to nothing.
        var size = sprite.Border == default ? sprite.Size : sprite.Border.Total / sprite.PixelsPerUnit;
        // Widths are assigned before heights are measured, so the width is final here: a 200 by
        // 100 sprite in a width of 100 requests a height of 50.
        if (PreservesAspect && size.X > RectTransform.Size.X && axis == Axis.Vertical)
        {
            size *= RectTransform.Size.X / size.X;
        }

        return new LayoutSize(0, size[(int)axis]);
    }

    protected override void BuildQuads(List<Quad> quads)
    {
        var rect = RectTransform.Rect;
        if (rect.Width <= 0 || rect.Height <= 0)
        {
            return;
        }

        if (Shown is not { } sprite)
        {
            quads.Add(new Quad(rect.Min, rect.Max, UvMax: Vector2.One));
        }
        else if (sprite.Border != default)
        {
            AddSlices(quads, rect, sprite);
        }
        else
        {
            var room = rect.Size / sprite.Size;
            // The smaller factor fits both axes: a 200 by 100 sprite in a 100 by 100 rectangle
            // becomes 100 by 50, centred.
            var size = PreservesAspect ? sprite.Size * MathF.Min(room.X, room.Y) : rect.Size;
            quads.Add(
                new Quad(
                    rect.Center - size / 2,
                    rect.Center + size / 2,
                    sprite.Texture,
                    sprite.TextureArea.Min,
                    sprite.TextureArea.Max
                )
            );
        }
    }

    private static void AddSlices(List<Quad> quads, Rect rect, Sprite sprite)
    {
        var (border, uv) = (sprite.Border, sprite.TextureArea);
        var (low, high) = (new Vector2(border.Left, border.Bottom), new Vector2(border.Right, border.Top));
        var texels = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        // In a small rectangle the corners shrink, and keep their aspect ratio.
        var room = rect.Size / border.Total;
        // With a total border of 40 by 40 in a 20 by 100 rectangle, the scale is at most 0.5. An
        // axis without borders gives infinity, which Min passes over.
        var scale = MathF.Min(1 / sprite.PixelsPerUnit, MathF.Min(room.X, room.Y));
        ReadOnlySpan<Vector2> cuts = [rect.Min, rect.Min + low * scale, rect.Max - high * scale, rect.Max];
        // The borders stay unscaled here, so shrunken corners still show their whole part of the
        // texture.
        ReadOnlySpan<Vector2> uvCuts = [uv.Min, uv.Min + low / texels, uv.Max - high / texels, uv.Max];
        for (var y = 0; y < 3; y++)
        {
            for (var x = 0; x < 3; x++)
            {
                quads.Add(
                    new Quad(
                        At(cuts, x, y),
                        At(cuts, x + 1, y + 1),
                        sprite.Texture,
                        At(uvCuts, x, y),
                        At(uvCuts, x + 1, y + 1)
                    )
                );
            }
        }

        // Takes X and Y from different cuts, so four diagonal points yield all 16 grid corners.
        static Vector2 At(ReadOnlySpan<Vector2> cuts, int x, int y) => new(cuts[x].X, cuts[y].Y);
    }
}
