using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A handle that follows the finger between two bounds and represents a value; two buttons may nudge it. Observers get
/// the value; if one of them changes it in turn, those after it get the old value last, and should read
/// <see cref="CurrentValue"/>.
/// </summary>
[Requires(typeof(BoxCollider))]
public class UISlider : SubjectObserver, ITouchable
{
    internal UIButton? MinButton;
    internal UIButton? MaxButton;
    internal Transform MinBound = null!;
    internal Transform MaxBound = null!;
    internal float MinValue;
    internal float MaxValue = 1;

    /// <summary>
    /// How much a button changes <see cref="Ratio"/> per second. Only the frames count in which the finger comes down
    /// on the button or moves on it.
    /// </summary>
    internal float ValueVelocity = 0.4f;

    /// <summary>The handle.</summary>
    internal Transform Slider = null!;

    internal TouchPriority TouchPriority = TouchPriority.Interface6;
    internal bool SwallowsTouches = true;

    /// <summary>The GUI camera unless set.</summary>
    internal Camera? Camera;

    /// <summary>Applies unless a ratio or value is set before the slider is created.</summary>
    internal float InitialRatio = 0.5f;

    internal bool IsHorizontal = true;
    internal bool UseMultiTouches = true;

    /// <summary>Null until it is first set, which can be before the slider is created or in its original.</summary>
    [Stored]
    private float? _ratio;

    private float _currentValue = 0.5f;

    /// <summary>The handle's position, from 0 at <see cref="MinBound"/> to 1 at <see cref="MaxBound"/>.</summary>
    public float Ratio
    {
        get => _ratio ?? 0.5f;
        set => SetRatio(value);
    }

    public float CurrentValue
    {
        get => _currentValue;
        set => SetRatio(MaxValue == MinValue ? 0 : (value - MinValue) / (MaxValue - MinValue));
    }

    protected TouchableComponent? TouchableComponent { get; private set; }

    protected Vector3 MinLocalPosition { get; private set; }

    protected Vector3 MaxLocalPosition { get; private set; }

    protected float DistanceBetweenMinMax { get; private set; }

    private int Axis => IsHorizontal ? 0 : 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        TouchableComponent = new TouchableComponent(this, SwallowsTouches);
        TouchableComponent.GetTouchHandler().HandleMultipleTouch = UseMultiTouches;
        TouchableComponent.RegisterTouchComponent(TouchPriority);
        if (Camera == null)
        {
            Camera = CameraManager.Instance.GUICamera;
        }

        if (MinButton != null && MaxButton != null)
        {
            MinButton.ButtonDownResponse += NudgeDown;
            MaxButton.ButtonDownResponse += NudgeUp;
            SubjectsList.Add(MinButton);
            SubjectsList.Add(MaxButton);
        }

        MinLocalPosition = LocalPositionOf(MinBound);
        MaxLocalPosition = LocalPositionOf(MaxBound);
        DistanceBetweenMinMax = MathF.Abs(MaxLocalPosition[Axis] - MinLocalPosition[Axis]);
        SetRatio(_ratio ?? InitialRatio);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TouchableComponent?.UnregisterTouchComponent();
        TouchableComponent = null;
        if (MinButton != null)
        {
            MinButton.ButtonDownResponse -= NudgeDown;
        }

        if (MaxButton != null)
        {
            MaxButton.ButtonDownResponse -= NudgeUp;
        }
    }

    public virtual void SetRatio(float ratio)
    {
        ratio = Math.Clamp(ratio, 0, 1);
        _ratio = ratio;
        _currentValue = MinValue + ratio * (MaxValue - MinValue);
        var place = new Vector3(0, 0, Slider.LocalPosition.Z);
        place[Axis] = MinLocalPosition[Axis] + ratio * (MaxLocalPosition[Axis] - MinLocalPosition[Axis]);
        using (Slider.AtFullSize())
        {
            Slider.Position = Transform.PointToWorld(place);
        }

        NotifyObservers(_currentValue);
    }

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        UpdateRatio(evt);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent evt) => UpdateRatio(evt);

    public virtual void OnTouchEnded(TouchEvent evt) { }

    /// <summary>Moves the handle beneath the finger.</summary>
    public virtual void UpdateRatio(TouchEvent evt)
    {
        // If both bounds are at the same position, there is nothing to choose.
        if (Camera != null && DistanceBetweenMinMax > 0)
        {
            var point = Transform.PointToLocal(Camera.ScreenToWorld(new Vector3(evt.Position, 0)));
            SetRatio((point[Axis] - MinLocalPosition[Axis]) / DistanceBetweenMinMax);
        }
    }

    private void NudgeDown() => SetRatio(Ratio - ValueVelocity * Time.DeltaTime);

    private void NudgeUp() => SetRatio(Ratio + ValueVelocity * Time.DeltaTime);

    private Vector3 LocalPositionOf(Transform part)
    {
        using var size = part.AtFullSize();
        return Transform.PointToLocal(part.Position);
    }
}
