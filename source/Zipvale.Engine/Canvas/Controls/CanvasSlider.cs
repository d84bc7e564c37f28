namespace Zipvale.Engine;

/// <summary>A value between two limits, set by dragging from left to right or by the left and right keys.</summary>
public class CanvasSlider : Selectable, IDragHandler
{
    /// <summary>Number of key presses from one end to the other, unless the slider has whole numbers.</summary>
    private const int KeySteps = 10;

    [Stored]
    private float _value;

    /// <summary>Raised when the value has changed, also when code set it.</summary>
    public event Action<float>? ValueChanged;

    public float MinValue { get; set; }

    public float MaxValue { get; set; } = 1;

    public bool IsWholeNumbers { get; set; }

    /// <summary>Stretched from its parent's left edge to the value.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Moves along its parent. A drag is measured along that parent too.</summary>
    public RectTransform? Handle { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            var held = MathF.Min(MathF.Max(IsWholeNumbers ? MathF.Round(value) : value, MinValue), MaxValue);
            if (!float.IsNaN(held) && Replace(ref _value, held))
            {
                ShowValue();
                Listeners.NotifyOfChange(ValueChanged, held, this, static slider => slider._value);
            }
        }
    }

    /// <summary>The value's position between the two limits, from 0 to 1.</summary>
    public float Share
    {
        get => MaxValue > MinValue ? Math.Clamp((_value - MinValue) / (MaxValue - MinValue), 0, 1) : 0;
        set => Value = float.Lerp(MinValue, MaxValue, value);
    }

    bool IDragHandler.UsesDragThreshold => false;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    public virtual void OnBeginDrag(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer)
    {
        var way = (Handle.OrNull()?.Parent as RectTransform).OrNull() ?? RectTransform;
        if (IsInteractable && Canvas.OrNull()?.ScreenToLocal(pointer.Position, way) is { } point)
        {
            Share = (point.X - way.Rect.X) / way.Size.X;
        }
    }

    public virtual void OnEndDrag(PointerEvent pointer) { }

    public override bool OnMove(MoveDirection direction)
    {
        if (direction is MoveDirection.Up or MoveDirection.Down || !IsInteractable)
        {
            return base.OnMove(direction);
        }

        var step = IsWholeNumbers ? 1 : (MaxValue - MinValue) / KeySteps;
        Value += direction == MoveDirection.Right ? step : -step;
        return true;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        ShowValue();
    }

    private void ShowValue()
    {
        Fill.OrNull()?.SetAnchors(Fill!.AnchorMin with { X = 0 }, Fill.AnchorMax with { X = Share });
        Handle.OrNull()?.SetAnchors(Handle!.AnchorMin with { X = Share }, Handle.AnchorMax with { X = Share });
    }
}
