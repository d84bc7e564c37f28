using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An object that follows one finger, in a plane parallel to the screen.</summary>
public sealed class FingerComponent : Component
{
    private const int NoFinger = -1;

    private Camera? _camera;
    private OnFingerEndedDelegate? _onFingerEndedDelegate;
    private int _followedFrame = -1;

    public delegate void OnFingerEndedDelegate();

    public int FingerId { get; private set; } = NoFinger;

    /// <summary>The position at the start of the frame.</summary>
    public Vector3 LastPosition { get; set; }

    public bool IsActive => FingerId != NoFinger;

    public Vector3 Position => Transform.Position;

    public Vector3 DeltaPosition => Position - LastPosition;

    protected override void Update()
    {
        base.Update();
        Follow();
    }

    public void SetCamera(Camera? camera) => _camera = camera;

    public void SetFingerId(int fingerId)
    {
        if (fingerId >= 0)
        {
            FingerId = fingerId;
        }
    }

    public void SetInactive() => (_onFingerEndedDelegate, FingerId) = (null, NoFinger);

    public void SetOnFingerEnded(OnFingerEndedDelegate? callback) => _onFingerEndedDelegate = callback;

    public void OnFingerEnded() => _onFingerEndedDelegate?.Invoke();

    /// <summary>Jumps to the finger without counting that as a movement.</summary>
    public void InitPosition()
    {
        SetPosition();
        LastPosition = Position;
    }

    public void SetPosition()
    {
        if (_camera == null)
        {
            _camera = Camera.Main;
        }

        foreach (ref readonly var touch in Input.Touches)
        {
            if (touch.Id == FingerId && _camera != null)
            {
                Transform.Position = _camera.ScreenToWorld(
                    new Vector3(touch.Position, _camera.WorldToScreen(Position).Z)
                );
            }
        }
    }

    public bool IsMoving(bool useThreshold) =>
        useThreshold ? DeltaPosition.Length() > 0.001f : !Position.IsNear(LastPosition);

    /// <summary>A finger at rest counts as moving in the same direction.</summary>
    public bool IsMovingInSameDirection(FingerComponent finger) =>
        Vector3.Dot(DeltaPosition.NormalizedOrZero(), finger.DeltaPosition.NormalizedOrZero()) >= 0;

    /// <summary>
    /// Moves to the touch, at most once per frame. Can also be called before this component's own update.
    /// </summary>
    internal void Follow()
    {
        if (_followedFrame != Time.FrameCount)
        {
            (_followedFrame, LastPosition) = (Time.FrameCount, Position);
            SetPosition();
        }
    }
}
