using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row of two parts: a left one in the shape of a picture, and a right one that takes the rest. A part without active
/// children leaves the whole width to the other.
/// </summary>
public sealed class SplitLayoutGroup : RowLayout
{
    internal CanvasImage? _image;
    internal RectTransform? _parentRect;
    internal RectTransform? _leftTransform;
    internal RectTransform? _rightTransform;
    internal List<RectTransform> _leftChildren = [];
    internal List<RectTransform> _rightChildren = [];

    /// <summary>The left part's share of the width.</summary>
    internal float _widthRatio = 0.75f;

    /// <summary>The image's height divided by its width, for an image without a sprite.</summary>
    internal float _defaultInverseRatio;

    private LayoutElement? _layoutElement;
    private float _imageAspectRatio;

    private float FullWidth => _parentRect != null ? _parentRect.Size.X : 0;

    private Vector2 ImageSize => new Vector2(1, _imageAspectRatio) * (FullWidth - Spacing) * _widthRatio;

    protected override void OnCreate()
    {
        base.OnCreate();
        _imageAspectRatio = _image.OrNull()?.Sprite.OrNull() is { Area: var area }
            ? area.Height / area.Width
            : _defaultInverseRatio;
        _layoutElement = GetComponent<LayoutElement>();
    }

    public override LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Vertical && _parentRect != null)
        {
            _layoutElement.OrNull()?.PreferredHeight = ImageSize.Y;
        }

        return base.Measure(axis);
    }

    public override void Arrange(Axis axis)
    {
        base.Arrange(axis);
        if (_parentRect == null)
        {
            return;
        }

        var (left, right) = (_leftChildren.Count(IsActive), _rightChildren.Count(IsActive));
        var isComplete = left == _leftChildren.Count && right == _rightChildren.Count;
        if (!isComplete && (left == 0 || right == 0))
        {
            // The new ratio stays, also when the children come back.
            var (active, all) = left == 0 ? (right, _rightChildren.Count) : (left, _leftChildren.Count);
            _widthRatio = all == 0 ? 0 : (float)active / (all * all);
        }

        var size = ImageSize;
        var widths =
            isComplete || left > 0 && right > 0
                ? (Left: size.X, Right: FullWidth - Spacing - size.X)
                : (Left: left > 0 ? FullWidth : 0, Right: right > 0 ? FullWidth : 0);
        _leftTransform.OrNull()?.SetSizeWithCurrentAnchors(size with { X = widths.Left });
        _rightTransform.OrNull()?.SetSizeWithCurrentAnchors(size with { X = widths.Right });
    }

    private static bool IsActive(RectTransform child) => child != null && child.SceneObject.IsActive;
}
