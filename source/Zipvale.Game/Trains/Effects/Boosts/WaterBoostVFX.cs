/*
 * Runs the surf through timers, whose callbacks show the sheet, move the foam and tilt the engine,
 * and through hidden wagons that carry the sheet. Init notes the wagons' places; InitPosition puts
 * them on the track, hooks the callbacks and ties MoveWagons to the train's movement. StartVFX
 * reveals the sheet from high above the wagons, sends the foam forward, and lifts and pitches the
 * body. StopVFX sinks and fades the sheet while the body returns, so work goes on after the boost
 * has ended.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The engine rears up and surfs on a sheet of water. Each row of the sheet rides the track on an invisible wagon, so
/// that the sheet bends with the track.
/// </summary>
public class WaterBoostVFX : TrainBoostVFX
{
    private const string SHADER_CLIP_VALUE = "_ClipValue";

    /// <summary>Nothing of the sheet shows at the highest value, all of it at the lowest.</summary>
    private const float MAX_CLIP_VALUE = 4;
    private const float MIN_CLIP_VALUE = -1;
    private const string SHADER_OVERALL_TRANSPARENCY = "_OverallTransparency";
    private const float WAVE_IN_DURATION = 0.8f;
    private const float WAVE_OUT_DURATION = 0.8f;
    private const float TRAIN_MOVEMENT_DURATION = 1;
    private const float TRAIN_MOVEMENT_CANCEL_DURATION = 0.5f;
    private const float TRAIN_DOWN_ROTATION_DURATION = 0.5f;
    private const float TRAIN_UP_ROTATION_DURATION = 1;
    private const float TRAIN_END_ROTATION_DURATION = 0.5f;

    /// <summary>Step size of the search for a wagon's place on a path, as a share of the path's length.</summary>
    private const float PlacementPrecision = 0.01f;

    /// <summary>
    /// Offsets of the sheet from its wagons: high during the boost, sinking to low while it fades.
    /// </summary>
    private static readonly Vector3 HIGH_WAVE_OFFSET = new(0, 3, 0);
    private static readonly Vector3 LOW_WAVE_OFFSET = new(0, -3, 0);
    private static readonly Vector3 TRAIN_HEIGHT_TARGET = new(0, 2, 0);
    /// <summary>
    /// Degrees about the X axis, where negative values raise the nose.
    /// </summary>
    private static readonly Vector3 TRAIN_UP_ROTATION_TARGET = new(-30, 0, 0);
    private static readonly Vector3 TRAIN_DOWN_ROTATION_TARGET = new(15, 0, 0);

    internal SkewPlane? _waterPlane;
    internal Renderer? _waterPlaneRenderer;

    /// <summary>One for each row of the sheet, the front one first.</summary>
    internal List<Wagon> _wagons = [];
    internal Transform _particleHolder = null!;
    internal List<ParticleEmitter> _waveFrontParticles = [];

    /// <summary>
    /// The current path and its neighbours, since the row of wagons can reach beyond the end of one
    /// path.
    /// </summary>
    private readonly List<TrackPath> _trackPaths = [];

    /// <summary>Where the wagons stand on a straight track.</summary>
    private readonly List<Vector3> _wagonPlaces = [];
    private readonly Timer _frontWaveTimer = PausingTimer(0);
    private readonly Timer _waveMoveInTimer = PausingTimer(WAVE_IN_DURATION);
    private readonly Timer _waveMoveOutTimer = PausingTimer(WAVE_OUT_DURATION);
    /// <summary>
    /// This timer and the rotation timer get their length at each Start.
    /// </summary>
    private readonly Timer _trainMovementTimer = PausingTimer(0);
    private readonly Timer _trainRotationTimer = PausingTimer(0);
    /// <summary>
    /// Set by StartVFX, lowered by OnMoveOutUpdate, and applied to the sheet in MoveWagons.
    /// </summary>
    private Vector3 _wagonToPlaneOffset;
    private Material? _waterMat;
    private Transform? _waveFrontTarget;
    private Transform? _waveFrontInitialPos;
    /// <summary>
    /// The wagon from which the foam takes its next step; it counts down towards the front wagon at
    /// 0.
    /// </summary>
    private int _waveFrontWagonIndex;
    private bool _isWaveAppearing = true;
    private Vector3 _positionTarget;
    private Vector3 _positionStart;
    private Vector3 _rotationTarget;
    private Transform? _trainBodyAnchor;
    private Ease _rotationEase;
    /// <summary>
    /// Runs when the current rotation is done; null ends the sequence.
    /// </summary>
    private Action? _nextRotationAction;

    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.WHEELIE_SURF;

    protected override void Update()
    {
        // No check for an active boost here: the fade-out and the body's return run after StopVFX.
        _waveMoveInTimer.Update();
        _waveMoveOutTimer.Update();
        _frontWaveTimer.Update();
        _trainMovementTimer.Update();
        _trainRotationTimer.Update();
    }

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        // Noted before the track moves the wagons, because each new placement starts from these
        // places.
        _wagonPlaces.AddRange(_wagons.Select(static wagon => wagon.Transform.LocalPosition));
        if (_waterPlane != null && _waterPlaneRenderer != null)
        {
            // The control points need their vertex ranges before MoveWagons can bend the sheet.
            _waterPlane.Initialize();
            _waterPlaneRenderer.OwnMaterial(ref _waterMat);
            ShowWater(false);
        }
    }

    public override void InitPosition()
    {
        if (_trainController != null && _trainVisual != null)
        {
            Transform.Position = BoostAnchorOf(_trainVisual).Position;
            GatherPaths(_trainController.Vehicle.OrNull()?.CurrentTrackPath);
            for (var i = 0; i < _wagons.Count; i++)
            {
                Attach(_wagons[i], _wagonPlaces[i]);
            }

            _trainController.OnTrainMove += MoveWagons;
            _trainBodyAnchor = BodyOf(_trainVisual);
        }

        _waveMoveInTimer.OnUpdate = OnMoveInUpdate;
        (_waveMoveOutTimer.OnUpdate, _waveMoveOutTimer.OnDone) = (OnMoveOutUpdate, OnMovedOut);
        (_frontWaveTimer.OnUpdate, _frontWaveTimer.OnDone) = (OnWaveFrontUpdate, StepWaveFront);
        (_trainMovementTimer.OnUpdate, _trainMovementTimer.OnDone) = (OnMovementUpdate, OnMoved);
        (_trainRotationTimer.OnUpdate, _trainRotationTimer.OnDone) = (OnRotationUpdate, OnRotated);
    }

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        _isWaveAppearing = true;
        // A fade-out left from the last boost would lower the new sheet and finally hide it.
        _waveMoveOutTimer.Stop();
        ShowWater(true);
        // The last fade-out ended at 0, which would keep the sheet invisible.
        _waterMat.OrNull()?.SetFloat(SHADER_OVERALL_TRANSPARENCY, 1);
        _wagonToPlaneOffset = HIGH_WAVE_OFFSET;
        _waveMoveInTimer.Start();
        // Applies the first clip value now; otherwise the sheet could flash up with the value of
        // the last boost until the timer's first update.
        OnMoveInUpdate();

        // The foam starts at the last wagon but one: with 11 wagons at index 9. A single wagon
        // gives -1, which StepWaveFront treats as having arrived.
        _waveFrontWagonIndex = _wagons.Count - 2;
        // The last run may have left the holder on the front wagon.
        _particleHolder.SetParent(Transform);
        StepWaveFront();
        _waveFrontParticles.Play();

        MoveBody(TRAIN_HEIGHT_TARGET, TRAIN_MOVEMENT_DURATION);
        // The nose dips by 15 degrees for half a second, then RotateUp raises it to 30, while the
        // body climbs to a height of 2.
        RotateBody(TRAIN_DOWN_ROTATION_TARGET, TRAIN_DOWN_ROTATION_DURATION, Ease.InOutSine, then: RotateUp);
    }

    public override void StopVFX()
    {
        base.StopVFX();
        // The foam's current step still runs out, but StepWaveFront then starts no other.
        _isWaveAppearing = false;
        _waveMoveInTimer.Stop();
        _waveMoveOutTimer.Restart();
        _waveFrontParticles.StopEmitting();
        MoveBody(Vector3.Zero, TRAIN_MOVEMENT_CANCEL_DURATION);
        RotateBody(Vector3.Zero, TRAIN_END_ROTATION_DURATION, Ease.InCubic, then: null);
    }

    /// <summary>
    /// Puts the body back at once, where StopVFX would take half a second. The two body timers
    /// stop, so that they do not move it away again; the water carries on.
    /// </summary>
    public override void CancelStuntAnimation()
    {
        if (_trainBodyAnchor != null)
        {
            (_trainBodyAnchor.LocalRotation, _trainBodyAnchor.LocalPosition) = (Quaternion.Identity, Vector3.Zero);
        }

        _trainRotationTimer.Stop();
        _trainMovementTimer.Stop();
    }

    public override void Reset()
    {
        base.Reset();
        foreach (
            var timer in (ReadOnlySpan<Timer>)
                [_waveMoveInTimer, _waveMoveOutTimer, _frontWaveTimer, _trainMovementTimer, _trainRotationTimer]
        )
        {
            timer.Stop();
        }

        _waveFrontParticles.StopAndClear();
        // Hides the sheet without the 0.8 seconds of fading that StopVFX allows it.
        ShowWater(false);
    }

    public override void CleanUp()
    {
        // Must precede the base call, which sets _trainController to null.
        _trainController.OrNull()?.OnTrainMove -= MoveWagons;
        base.CleanUp();
        Destroy(_waterMat);
        _nextRotationAction = null;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var wagon in _wagons)
        {
            // The wagons outlive CleanUp, so that the effect can be set up for another train, and
            // leave their path before they are destroyed here.
            if (wagon != null)
            {
                wagon.DetachFromTrackPath();
                wagon.CleanUp();
                Destroy(wagon.SceneObject);
            }
        }

        _wagons.Clear();
    }

    private static Timer PausingTimer(float seconds) => new(seconds) { IsHandlingPauseManager = true };

    private void GatherPaths(TrackPath? current)
    {
        _trackPaths.Clear();
        if (current != null)
        {
            // OfType drops the ids for which no path was found.
            _trackPaths.AddRange(
                current
                    .ConnectingPaths.Select(static id => TrackController.Instance.GetTrackPath(id).OrNull())
                    .OfType<TrackPath>()
            );
            _trackPaths.Add(current);
        }
    }

    private void Attach(Wagon wagon, Vector3 localPlace)
    {
        // Without paths there is no nearest one, and MinBy would throw on the empty list.
        if (wagon == null || _trackPaths.Count == 0)
        {
            return;
        }

        (wagon.Transform.LocalPosition, wagon.Transform.LocalRotation) = (localPlace, Quaternion.Identity);
        // The world position that the wagon would have on straight track, read after the local
        // place was restored.
        var wanted = wagon.Transform.Position;
        // Takes the nearest point of each path and keeps the closest: of points 0.4 and 1.5 away,
        // the first wins. On a tie the earlier path does, so a neighbour comes before the current
        // path, which is last in the list.
        var (nearest, point) = _trackPaths
            .Select(path => (Path: path, Point: path.GetPointOnPath(path.GetNearestPoint(wanted, PlacementPrecision))))
            .MinBy(found => Vector3.Distance(found.Point, wanted));
        wagon.InitPosition(nearest, point);
    }

    private void MoveWagons(float distance)
    {
        for (var i = 0; i < _wagons.Count; i++)
        {
            var wagon = _wagons[i];
            // The wagons move whether or not the boost is active, so that they are in place when
            // it starts.
            wagon.MoveBy(distance);
            // Wagon i carries row i, so the sheet needs at least as many control points as there
            // are wagons.
            _waterPlane
                .OrNull()
                ?.ControlPoints[i]
                .MainControlPoint.SetPositionAndRotation(
                    wagon.Transform.Position + _wagonToPlaneOffset,
                    wagon.Transform.Rotation
                );
        }
    }

    private void ShowWater(bool isShown) => _waterPlane.OrNull()?.SceneObject.SetActive(isShown);

    /// <summary>
    /// The clip value falls from 4 at ratio 0 over 1.5 at one half to -1 at the end, which uncovers
    /// the sheet.
    /// </summary>
    private void OnMoveInUpdate() =>
        _waterMat
            .OrNull()
            ?.SetFloat(SHADER_CLIP_VALUE, Interpolation.Lerp(MAX_CLIP_VALUE, MIN_CLIP_VALUE, _waveMoveInTimer.Ratio));

    private void OnMoveOutUpdate()
    {
        // A quarter of the way the offset is 3 - 6 * 0.25 = 1.5 and halfway 0. The sheet itself
        // takes it up at the next MoveWagons.
        _wagonToPlaneOffset = Interpolation.Lerp(HIGH_WAVE_OFFSET, LOW_WAVE_OFFSET, _waveMoveOutTimer.Ratio);
        // Despite its name, the property is used as opacity: 1 while the boost runs, 0 when the
        // sheet is gone.
        _waterMat.OrNull()?.SetFloat(SHADER_OVERALL_TRANSPARENCY, 1 - _waveMoveOutTimer.Ratio);
    }

    private void OnMovedOut()
    {
        ShowWater(false);
        _waveFrontParticles.StopEmitting();
    }

    /// <summary>Moves the foam to the next wagon ahead, until it has reached the front one.</summary>
    private void StepWaveFront()
    {
        if (!_isWaveAppearing || _wagons.Count == 0)
        {
            return;
        }

        if (_waveFrontWagonIndex < 1)
        {
            // At the front the holder becomes a child of the wagon and travels with it, so no
            // further timer is needed.
            _particleHolder.SetParent(_wagons[0].Transform);
            return;
        }

        _waveFrontInitialPos = _wagons[_waveFrontWagonIndex].Transform;
        // Lowered before use: from index 9 the foam goes to wagon 8, and the next step begins
        // there.
        _waveFrontTarget = _wagons[--_waveFrontWagonIndex].Transform;
        // With 11 wagons a step takes about 0.073 seconds, and the nine steps from 9 to 0 about
        // 0.65, so the foam arrives a little before the sheet is fully uncovered.
        _frontWaveTimer.Start(WAVE_IN_DURATION / _wagons.Count);
        OnWaveFrontUpdate();
    }

    private void OnWaveFrontUpdate()
    {
        // The wagons keep moving during a step, so their places are read anew each time. Both are
        // set before the timer starts.
        var (from, to, share) = (_waveFrontInitialPos!, _waveFrontTarget!, _frontWaveTimer.Ratio);
        _particleHolder.SetPositionAndRotation(
            Vector3.Lerp(from.Position, to.Position, share),
            Rotations.Look(Vector3.Lerp(from.Forward, to.Forward, share))
        );
    }

    private void MoveBody(Vector3 target, float seconds)
    {
        // Starts from the present position, so that a boost stopped halfway up sinks from there
        // without a jump.
        if (_trainBodyAnchor != null)
        {
            (_positionStart, _positionTarget) = (_trainBodyAnchor.LocalPosition, target);
            _trainMovementTimer.Start(seconds);
        }
    }

    /// <summary>
    /// Adds this frame's share of the way: from 0 to 2 in one second, a frame of 0.02 seconds adds
    /// 0.04.
    /// </summary>
    private void OnMovementUpdate() =>
        _trainBodyAnchor!.LocalPosition +=
            (_positionTarget - _positionStart) * Time.DeltaTime / _trainMovementTimer.StartTime;

    /// <summary>
    /// The added shares seldom hit the target exactly, so the end position is set outright.
    /// </summary>
    private void OnMoved() => _trainBodyAnchor!.LocalPosition = _positionTarget;

    /// <summary>Pitches the body up. It stays so until the boost stops.</summary>
    private void RotateUp() =>
        RotateBody(TRAIN_UP_ROTATION_TARGET, TRAIN_UP_ROTATION_DURATION, Ease.InOutQuad, then: null);

    private void RotateBody(Vector3 target, float seconds, Ease ease, Action? then)
    {
        // Without a body no rotation starts, and the follow-up does not run either.
        if (_trainBodyAnchor != null)
        {
            (_rotationTarget, _rotationEase, _nextRotationAction) = (target, ease, then);
            _trainRotationTimer.Start(seconds);
        }
    }

    /// <summary>
    /// Turns from the present rotation, not from the one at the start, so each step covers a share
    /// of what remains. At an eased value of 0.5, a body 10 degrees off turns by 5; at 1 it reaches
    /// the target.
    /// </summary>
    private void OnRotationUpdate() =>
        _trainBodyAnchor!.LocalRotation = Quaternion.Slerp(
            _trainBodyAnchor.LocalRotation,
            Rotations.FromEuler(_rotationTarget),
            Easing.Evaluate(_rotationEase, _trainRotationTimer.Ratio)
        );

    private void OnRotated()
    {
        // At a low frame rate the steps fall short of the target, and nothing else would reset the pitch.
        OnRotationUpdate();
        // RotateUp starts the same timer again and sets the follow-up to null, so the sequence
        // ends after it.
        _nextRotationAction?.Invoke();
    }
}
