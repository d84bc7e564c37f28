/*
 * Keeps the camera's targets behind a followed object, at a distance that eases towards a wanted
 * one. OnBegin starts a glide, and AfterFrameUpdateState sets the targets again from the object's
 * latest position, so the glide chases it. On arrival the manager calls back and snapping is
 * turned on, after which a touch reported by DragState hands control to that mode.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Follows an object from a fixed angle. Once the camera has caught up, a drag ends this mode.</summary>
public sealed class FollowState : CameraState
{
    /// <summary>The direction of view, in degrees.</summary>
    internal Vector3 _followRotation;
    internal float _followDistanceLerpVelocityMultiplier = 3;
    internal SceneObject? _rotationTarget;

    private DragState? _dragState;

    /// <summary>The object to follow; defaults to the first player's vehicle.</summary>
    public SceneObject? Target { get; set; }

    public Vector3 FollowRotation => _followRotation;

    public float FollowDistance { get; set; }

    /// <summary>What <see cref="FollowDistance"/> eases towards.</summary>
    public float TargetDistance { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_rotationTarget == null)
        {
            TargetDistance = FollowDistance;
            _rotationTarget = new SceneObject("RotationTarget", Transform);
        }
    }

    protected override void Start()
    {
        base.Start();
        _dragState = CurrentContext.OrNull()?.GetState(eStateId.DRAG_STATE) as DragState;
        _dragState.OrNull()?.OnDragBegin += OnDragBegin;
    }

    protected override void OnDestroyed()
    {
        _dragState.OrNull()?.OnDragBegin -= OnDragBegin;
        base.OnDestroyed();
    }

    public override void OnBegin()
    {
        base.OnBegin();
        Manager.SnapToPosition = false;
        // The manager drops its subscribers on arrival, so the removal in OnEnd matters when the
        // mode ends earlier: otherwise the next mode's arrival would turn snapping on.
        Manager.OnTargetReached += OnTargetReached;
        (Manager.MinVelocity, Manager.MaxVelocity) = (100, 700);
        UpdateTargetPositions();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        Manager.OnTargetReached -= OnTargetReached;
    }

    /// <summary>
    /// Closes a fraction of the remaining gap each frame: with a multiplier of 3 and a frame of
    /// 0.02 seconds, 10 moves towards 20 by 6 percent, to 10.6.
    /// </summary>
    public override void UpdateState() =>
        FollowDistance = Interpolation.Lerp(
            FollowDistance,
            TargetDistance,
            Time.DeltaTime * _followDistanceLerpVelocityMultiplier
        );

    public override void AfterFrameUpdateState() => UpdateTargetPositions();

    public void UpdateTargetPositions()
    {
        if (Target == null)
        {
            Target = PlayerManager.Instance.OrNull()?.FirstPlayer.OrNull()?.Vehicle.OrNull()?.SceneObject;
        }

        if (Target == null)
        {
            // Without a target the manager keeps its earlier targets, and the search is repeated
            // at the next update.
            return;
        }

        var pivot = _rotationTarget!.Transform;
        // The rotation is set before the position, because Forward depends on it.
        pivot.EulerAngles = _followRotation;
        pivot.Position = Target.Transform.Position - pivot.Forward * FollowDistance;
        Manager.CameraPositionTarget = pivot.Position;
        Manager.CameraLookAtTarget = Target.Transform.Position;
    }

    private void OnTargetReached() => Manager.SnapToPosition = true;

    private void OnDragBegin()
    {
        // Snapping is still off during the glide, so a touch then does not end the mode.
        if (Manager.SnapToPosition)
        {
            (IsDone, NextStateID) = (true, eStateId.DRAG_STATE);
        }
    }
}
