using SkiaSharp;

namespace Zipvale.Workshop.Packer;

/// <summary>
/// Packs rectangles into a page by the skyline algorithm: each is placed as low as possible on those before.
/// </summary>
internal sealed class Skyline(int width, int maxHeight)
{
    private readonly List<Step> _steps = [new Step(0, 0, width)];

    private readonly record struct Step(int X, int Y, int Width);

    public int Width { get; } = width;

    /// <summary>How far the page is filled.</summary>
    public int Height { get; private set; }

    /// <summary>Places a rectangle and returns its position, or null when it does not fit.</summary>
    public SKPointI? Place(SKSizeI size)
    {
        var (best, bestY) = (-1, int.MaxValue);
        for (var i = 0; i < _steps.Count; i++)
        {
            var y = HeightOver(i, size.Width);
            if (y + size.Height <= maxHeight && y < bestY)
            {
                (best, bestY) = (i, y);
            }
        }

        if (best < 0)
        {
            return null;
        }

        var place = new SKPointI(_steps[best].X, bestY);
        Cover(best, new Step(place.X, place.Y + size.Height, size.Width));
        Height = Math.Max(Height, place.Y + size.Height);
        return place;
    }

    /// <summary>Returns the lowest y for a rectangle of this width whose left edge is at the given step.</summary>
    private int HeightOver(int first, int width)
    {
        if (_steps[first].X + width > Width)
        {
            return maxHeight;
        }

        var y = 0;
        for (var i = first; width > 0; i++)
        {
            y = Math.Max(y, _steps[i].Y);
            width -= _steps[i].Width;
        }

        return y;
    }

    private void Cover(int index, Step added)
    {
        _steps.Insert(index, added);
        var end = added.X + added.Width;
        for (var next = index + 1; next < _steps.Count && _steps[next].X < end; )
        {
            var covered = _steps[next];
            if (covered.X + covered.Width <= end)
            {
                _steps.RemoveAt(next);
                continue;
            }

            _steps[next] = new Step(end, covered.Y, covered.X + covered.Width - end);
            break;
        }
    }
}
