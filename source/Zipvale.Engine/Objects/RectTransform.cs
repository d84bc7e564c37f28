using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Transform of a canvas element: a rectangle anchored in its parent's rectangle. It keeps its anchored position
/// and its size beyond the anchors, and follows at once when the parent or the anchors change.
/// </summary>
public sealed class RectTransform : Transform
{
    // The active components of the object, cached so that traversing a canvas need not search for them.
    [NotStored]
    internal Canvas? Canvas;

    [NotStored]
    internal CanvasGroup? Group;

    [NotStored]
    internal Graphic? Graphic;

    [NotStored]
    internal Mask? Mask;

    /// <summary>The sizes that the rectangle requested in the last layout pass.</summary>
    [NotStored]
    internal (LayoutSize Width, LayoutSize Height) Wanted;

    [Stored]
    private Vector2 _anchorMin = new(0.5f);

    [Stored]
    private Vector2 _anchorMax = new(0.5f);

    [Stored]
    private Vector2 _pivot = new(0.5f);

    [Stored]
    private Vector2 _sizeDelta = new(100);

    [Stored]
    private Vector2 _size = new(100);

    [Stored]
    private Vector2 _anchoredPosition;

    /// <summary>
    /// The point between the anchors, in the parent's space, to which the anchored position is relative.
    /// </summary>
    [Stored]
    private Vector2 _anchorPoint;

    /// <summary>In normalised coordinates of the parent's rectangle, from its lower left.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point of the rectangle, in normalised coordinates, that lies at its position.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot != value)
            {
                Set(ref _pivot, value);
                OnResized();
            }
        }
    }

    /// <summary>The size minus the distance between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    /// <summary>The resulting width and height; setting them keeps the anchors.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = value - ParentRect.Size * (_anchorMax - _anchorMin);
    }

    /// <summary>The position of the pivot, relative to the corresponding point between the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Set(ref _anchoredPosition, value);
    }

    public Vector3 AnchoredPosition3D
    {
        get => new(_anchoredPosition, LocalPosition.Z);
        set
        {
            LocalPosition = LocalPosition with { Z = value.Z };
            AnchoredPosition = value.XY();
        }
    }

    /// <summary>
    /// The lower left corner, relative to the lower left anchor. Setting it leaves the opposite corner alone.
    /// </summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner, relative to the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, where the pivot is the origin.</summary>
    public Rect Rect => new(-_size.X * _pivot.X, -_size.Y * _pivot.Y, _size.X, _size.Y);

    /// <summary>Transforms from its own plane to the parent's: a canvas is flat, and ignores z.</summary>
    internal Matrix3x2 ToParent
    {
        get
        {
            var (position, scale) = (LocalPosition, LocalScale);
            if (LocalRotation.W == 1)
            {
                return new Matrix3x2(scale.X, 0, 0, scale.Y, position.X, position.Y);
            }

            var turn = Matrix4x4.CreateFromQuaternion(LocalRotation);
            return new Matrix3x2(
                turn.M11 * scale.X,
                turn.M12 * scale.X,
                turn.M21 * scale.Y,
                turn.M22 * scale.Y,
                position.X,
                position.Y
            );
        }
    }

    private Rect ParentRect => Parent is RectTransform parent ? parent.Rect : default;

    public void SetSize(Axis axis, float length)
    {
        var between = ParentRect.Size * (_anchorMax - _anchorMin);
        SizeDelta = _sizeDelta.WithElement((int)axis, length - between[(int)axis]);
    }

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        (_anchorMin, _anchorMax) = (min, max);
        Follow();
    }

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        _sizeDelta = max - min;
        _anchoredPosition = min + _sizeDelta * _pivot;
        Follow();
    }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = PointToWorld(new Vector3(rect.X, rect.Y, 0));
        corners[1] = PointToWorld(new Vector3(rect.X, rect.YMax, 0));
        corners[2] = PointToWorld(new Vector3(rect.XMax, rect.YMax, 0));
        corners[3] = PointToWorld(new Vector3(rect.XMax, rect.Y, 0));
    }

    /// <summary>The box around the rectangle in the space of another transform, or of the world.</summary>
    public Rect RectIn(Transform? space)
    {
        var matrix = space == null ? LocalToWorld : LocalToWorld * space.WorldToLocal;
        var box = new Bounds(new Vector3(Rect.Center, 0), new Vector3(_size / 2, 0)).Transformed(matrix);
        return new Rect(box.Min.X, box.Min.Y, box.Size.X, box.Size.Y);
    }

    /// <summary>Places the rectangle along one axis, counted from the parent's left or upper edge.</summary>
    internal void SetSpan(Axis axis, float start, float length)
    {
        var i = (int)axis;
        _anchorMin[i] = _anchorMax[i] = axis == Axis.Horizontal ? 0 : 1;
        _sizeDelta[i] = length;
        _anchoredPosition[i] = axis == Axis.Horizontal ? start + length * _pivot.X : -start - length * (1 - _pivot.Y);
        Follow();
    }

    internal override void OnActivityChanged()
    {
        Engine.Canvas.MarkChanged();
        CanvasLayout.MarkArranged(Parent as RectTransform);
    }

    private protected override void OnPlaced()
    {
        if (LocalPosition.XY() != _anchorPoint + _anchoredPosition)
        {
            _anchoredPosition = LocalPosition.XY() - _anchorPoint;
        }

        Engine.Canvas.MarkChanged();
    }

    private protected override void OnTreeChanged(Transform? formerParent)
    {
        Follow();
        OnActivityChanged();
        CanvasLayout.MarkArranged(formerParent as RectTransform);
        CanvasLayout.MarkArranged(this);
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        field = value;
        Follow();
    }

    private void Follow()
    {
        var parent = ParentRect;
        var sizeBefore = _size;
        _size = _sizeDelta + parent.Size * (_anchorMax - _anchorMin);
        _anchorPoint = parent.Min + parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
        if (LocalPosition.XY() != _anchorPoint + _anchoredPosition)
        {
            LocalPosition = new Vector3(_anchorPoint + _anchoredPosition, LocalPosition.Z);
        }

        if (_size != sizeBefore)
        {
            OnResized();
        }
    }

    private void OnResized()
    {
        // The loops run by index, because a hook may add children and components.
        for (var i = 0; i < ChildCount; i++)
        {
            (GetChild(i) as RectTransform).OrNull()?.Follow();
        }

        for (var i = 1; i < SceneObject.ComponentCount; i++)
        {
            if (SceneObject.GetComponentAt(i) is CanvasBehaviour { IsActiveAndEnabled: true } behaviour)
            {
                behaviour.NotifyResized();
            }
        }

        Engine.Canvas.MarkChanged();
        CanvasLayout.MarkResized(this);
    }
}
