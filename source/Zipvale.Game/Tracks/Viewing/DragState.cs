using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// One finger drags the camera over the ground and lets it coast. A pinch changes to following or to the overview.
/// Touches on this object's collider are tracked in every mode, because they also end following and the overview.
/// </summary>
public sealed class DragState : CameraState, ITouchable
{
    public const float DECELRATION_RATE = 200;
    public const float MAX_VELOCITY = 200;

    /// <summary>
    /// Change of the distance between two fingers that counts as a pinch, in normalised viewport coordinates.
    /// </summary>
    public const float MIN_PINCH_DISTANCE = 0.05f;
    public const float GROUND_HEIGHT = 10;

    /// <summary>The camera stays within the x and z range of this box.</summary>
    internal BoxCollider _cameraBoundaries = null!;

    /// <summary>The current touches by finger, in the order in which they began. The first two make a pinch.</summary>
    private readonly OrderedDictionary<int, TouchEvent> _fingers = [];
    private TouchableComponent? _touchableComponent;
    private Vector3 _screenLastPosition;
    private float _fingerInitialViewportDistance;
    private Vector3 _velocityDirection;
    private float _velocityMagnitude;
    private float _lastTime;
    private float _currentTime;

    public event Action? OnDragBegin;

    public bool IsDragging => _fingers.Count > 0;

    private float FingerDistance => Vector3.Distance(ViewportPointOf(0), ViewportPointOf(1));

    protected override void OnCreate()
    {
        base.OnCreate();
        _touchableComponent = new TouchableComponent(this, swallowsTouches: false);
        _touchableComponent.GetTouchHandler().HandleMultipleTouch = true;
        _touchableComponent.RegisterTouchComponent(TouchPriority.Low);
    }

    protected override void OnDestroyed()
    {
        _touchableComponent?.UnregisterTouchComponent();
        base.OnDestroyed();
    }

    public override void UpdateState()
    {
        if (!IsDragging && _velocityMagnitude > 0)
        {
            Shift(_velocityDirection * _velocityMagnitude * Time.DeltaTime);
            _velocityMagnitude = Math.Clamp(_velocityMagnitude - Time.DeltaTime * DECELRATION_RATE, 0, MAX_VELOCITY);
        }
    }

    public bool OnTouchBegan(TouchEvent evt)
    {
        _fingers[evt.FingerId] = evt;
        _velocityMagnitude = 0;
        BeginGesture();
        OnDragBegin?.Invoke();
        return true;
    }

    public void OnTouchMoved(TouchEvent evt)
    {
        _fingers[evt.FingerId] = evt;
        var position = new Vector3(evt.Position, 0);
        if (_fingers.Count == 1 && IsRunning)
        {
            Drag(position);
        }
        else if (
            _fingers.Count > 1
            && (IsRunning || CurrentContext!.CurrentState.OrNull()?.StateId == eStateId.ZOOM_OUT_STATE)
        )
        {
            Pinch();
        }

        _screenLastPosition = position;
    }

    public void OnTouchEnded(TouchEvent evt)
    {
        _fingers.Remove(evt.FingerId);
        if (IsDragging)
        {
            BeginGesture();
        }
        else if (_currentTime > _lastTime)
        {
            _velocityMagnitude /= _currentTime - _lastTime;
        }
    }

    /// <summary>Returns the step, with x or z set to 0 where the position is outside the camera's boundaries.</summary>
    public Vector3 ClampDeltaInBoundaries(Vector3 position, Vector3 delta)
    {
        var (min, max) = (_cameraBoundaries.Bounds.Min, _cameraBoundaries.Bounds.Max);
        return new Vector3(
            position.X < min.X || position.X > max.X ? 0 : delta.X,
            delta.Y,
            position.Z < min.Z || position.Z > max.Z ? 0 : delta.Z
        );
    }

    /// <summary>
    /// Restarts the gesture from the fingers' current positions, after one of them was added or removed.
    /// </summary>
    private void BeginGesture()
    {
        _screenLastPosition = new Vector3(_fingers.GetAt(0).Value.Position, 0);
        _fingerInitialViewportDistance = _fingers.Count > 1 ? FingerDistance : 0;
    }

    private void Drag(Vector3 position)
    {
        var step = Shift(
            Manager.GetWorldPositionFromScreen(_screenLastPosition, GROUND_HEIGHT)
                - Manager.GetWorldPositionFromScreen(position, GROUND_HEIGHT)
        );
        (_velocityDirection, _velocityMagnitude) = (step.NormalizedOrZero(), step.Length());
        (_lastTime, _currentTime) = (_currentTime, Time.Now);
    }

    private void Pinch()
    {
        var change = FingerDistance - _fingerInitialViewportDistance;
        if (MathF.Abs(change) <= MIN_PINCH_DISTANCE)
        {
            return;
        }

        NextStateID = change < 0 ? eStateId.ZOOM_OUT_STATE : eStateId.FOLLOW_STATE;
        GameEvents.Fire(change < 0 ? CustomGameEvent.OnZoomOut : CustomGameEvent.OnZoomIn, this);
        _fingerInitialViewportDistance += change;
        CurrentContext!.SetCurrentState(NextStateID);
    }

    /// <summary>
    /// Moves the camera's position and look-at targets as far as the boundaries allow, and returns the actual step.
    /// </summary>
    private Vector3 Shift(Vector3 delta)
    {
        var step = ClampDeltaInBoundaries(Manager.CameraPositionTarget + delta, delta);
        Manager.CameraPositionTarget += step;
        Manager.CameraLookAtTarget += step;
        return step;
    }

    private Vector3 ViewportPointOf(int finger) =>
        Manager.Camera.ScreenToViewport(new Vector3(_fingers.GetAt(finger).Value.Position, 0));
}
