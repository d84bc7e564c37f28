using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A window, a group or a scrolling list while it is being filled, one element below the other.</summary>
/// <param name="Name">Path from the window to the part.</param>
/// <param name="Area">The room between the edges.</param>
/// <param name="Clip">What lies outside is not seen.</param>
/// <param name="FrameItem">The index of its frame among the elements of the pass.</param>
internal sealed record GuiPart(string Name, Rect Area, Rect Clip, int FrameItem, float Scrolled = 0)
{
    private const int Gap = 4;

    private Rect _last = new(Area.X, Area.Y - Scrolled, 0, 0);
    private float _bottom = Area.Y - Scrolled;
    private Vector2? _beside;

    /// <summary>Height of all that is in it.</summary>
    public float Height => _bottom + Gap - (Area.Y - Scrolled);

    /// <summary>The position of the next element.</summary>
    public Vector2 Next => _beside ?? new Vector2(Area.X + Gap, _bottom + Gap);

    /// <summary>The width available to the next element.</summary>
    public float RoomAcross => Area.XMax - Gap - Next.X;

    /// <summary>Places the next element beside the last one, or at that distance from the right edge.</summary>
    public void PlaceBeside(float fromRight) =>
        _beside = new Vector2(fromRight > 0 ? Area.XMax - Gap - fromRight : _last.XMax + Gap, _last.Y);

    /// <summary>Sizes of 0 take the remaining space, negative ones leave as much free.</summary>
    public Rect Take(Vector2 size)
    {
        var next = Next;
        var width = size.X > 0 ? size.X : RoomAcross + size.X;
        var height = size.Y > 0 ? size.Y : Area.YMax - Gap - next.Y + size.Y;
        _last = new Rect(next.X, next.Y, MathF.Max(width, 0), MathF.Max(height, 0));
        _bottom = MathF.Max(_bottom, _last.YMax);
        _beside = null;
        return _last;
    }
}
