using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The world axes along which a finger drags an object.</summary>
public enum DragAxis
{
    XAxis = 0,
    YAxis = 1,
    ZAxis = 2,
    XyAxis = 3,
    XzAxis = 4,
    YzAxis = 5,
    AllAxis = 6,
}

/// <summary>Lets its owner's object follow one finger.</summary>
public sealed class DraggableComponent(ITouchable owner, Camera? ownerCamera)
    : BaseTouchComponent(owner, swallowsTouches: true)
{
    public Camera? AssignedCamera = ownerCamera;

    private Vector3 _dragOffset;
    private float _depth;

    /// <summary>Uses the main camera.</summary>
    public DraggableComponent(ITouchable owner)
        : this(owner, Camera.Main) { }

    public DragAxis Axis { get; set; } = DragAxis.AllAxis;

    public override bool FingerBegin(TouchEvent evt)
    {
        if (
            TouchHandler.ClaimedTouches.Count > 0
            || Owner == null
            || AssignedCamera == null
            || !owner.OnTouchBegan(evt)
        )
        {
            return false;
        }

        var position = Owner.Transform.Position;
        _depth = AssignedCamera.WorldToScreen(position).Z;
        _dragOffset = position - SelectedAxes() * AssignedCamera.ScreenToWorld(new Vector3(evt.Position, _depth));
        return true;
    }

    public override void FingerMove(TouchEvent evt)
    {
        SetPosition(new Vector3(evt.Position, 0));
        owner.OnTouchMoved(evt);
    }

    public override void FingerEnd(TouchEvent evt) => owner.OnTouchEnded(evt);

    public override void FingerCancel(TouchEvent evt) => owner.OnTouchEnded(evt);

    /// <summary>
    /// Moves the object as if the finger were at a pixel. The object keeps its distance from the camera.
    /// </summary>
    public void SetPosition(Vector3 screenPoint)
    {
        if (Owner != null && AssignedCamera != null)
        {
            var place = AssignedCamera.ScreenToWorld(screenPoint with { Z = _depth });
            Owner.Transform.Position = _dragOffset + SelectedAxes() * place;
        }
    }

    /// <summary>1 for each axis that follows the finger.</summary>
    private Vector3 SelectedAxes() =>
        Axis switch
        {
            DragAxis.XAxis => Vector3.UnitX,
            DragAxis.YAxis => Vector3.UnitY,
            DragAxis.ZAxis => Vector3.UnitZ,
            DragAxis.XyAxis => new Vector3(1, 1, 0),
            DragAxis.XzAxis => new Vector3(1, 0, 1),
            DragAxis.YzAxis => new Vector3(0, 1, 1),
            _ => Vector3.One,
        };
}
