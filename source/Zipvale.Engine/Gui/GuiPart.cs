using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A window, a group or a scrolling list while it is being filled, one element below the other.</summary>
/// <param name="Name">Path from the window to the part.</param>
/// <param name="Area">The area that its elements can fill.</param>
/// <param name="Clip">The area outside of which nothing is drawn.</param>
/// <param name="FrameItem">The index of a group's frame among the elements of the pass.</param>
internal sealed record GuiPart(string Name, Rect Area, Rect Clip, int FrameItem, float Scrolled = 0)
{
    private const int Gap = 4;

    private Rect _last = new(Area.X, Area.Y - Scrolled, 0, 0);
    private float _bottom = Area.Y - Scrolled;
    private Vector2? _beside;

    /// <summary>The height of the content.</summary>
    public float Height => _bottom + Gap - (Area.Y - Scrolled);

    /// <summary>The position of the next element.</summary>
    public Vector2 Next => _beside ?? new Vector2(Area.X + Gap, _bottom + Gap);

    /// <summary>The width available to the next element.</summary>
    public float RoomAcross => Area.XMax - Gap - Next.X;

    /// <summary>
    /// Places the next element beside the last one or, if `fromRight` is given, that far from the right edge.
    /// </summary>
    public void PlaceBeside(float fromRight) =>
        _beside = new Vector2(fromRight > 0 ? Area.XMax - Gap - fromRight : _last.XMax + Gap, _last.Y);

    /// <summary>
    /// Reserves the area of the next element. A size of 0 takes the remaining space, a negative one leaves that much of
    /// it free.
    /// </summary>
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
