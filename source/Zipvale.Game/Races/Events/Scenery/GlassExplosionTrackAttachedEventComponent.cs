/*
 * Swaps a whole pane for loose pieces when a train hits it, and moves the pieces by hand instead
 * of with physics. Init records the pieces' resting pose and works out starting velocities for an
 * impact on either side. Trigger copies one of these sets, and the timer, driven from Update, then
 * moves, slows and shrinks the pieces until it hides them. Reset puts the recorded pose back, so
 * Init must have run before.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A pane of glass that the first train breaks, and that stays broken until the race is restarted. It lies in the xy
/// plane of its pieces' parent, whose z axis points in the direction of a race that is not reversed.
/// </summary>
public class GlassExplosionTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    /// <summary>
    /// Comes to -63.7, and acts along the y axis of the pieces' parent.
    /// </summary>
    private const float Gravity = -9.8f * 6.5f;
    /// <summary>
    /// Greatest loss of speed per second, reached at the explosion's end.
    /// </summary>
    private const float ForceReduction = 10;
    private const float MinRotationForce = 50;
    private const float MaxRotationForce = 200;

    /// <summary>Share of the explosion's duration after which the pieces begin to shrink.</summary>
    private const float ScaleDownRatio = 0.75f;

    internal SceneObject _completeGlassObject = null!;
    internal SceneObject _completeBrokenGlassObject = null!;

    /// <summary>For each piece, the transform that flies, and its child, which tumbles.</summary>
    internal List<Transform> _glassPieceContainers = [];
    /// <summary>
    /// Index i means the same piece in both lists, so they must agree in length and order.
    /// </summary>
    internal List<Transform> _glassPieceRotationAnchors = [];

    internal ParticleEmitter? _smallGlassParticles;
    internal Transform? _reversedSmallGlassParticlesAnchor;
    internal Transform _leftImpactAnchor = null!;
    internal Transform _rightImpactAnchor = null!;
    internal float _explosionDuration = 1;

    /// <summary>
    /// Speeds at right angles to the pane: the first for pieces at the impact, the second for pieces at the distance in
    /// the third field or farther away.
    /// </summary>
    internal float _maxZForce = 250;
    internal float _minZForce = 10;
    internal float _distanceForMinZForce = 40;

    /// <summary>Sideways speed, away from the impact, of pieces at <see cref="_distanceForMinZForce"/>.</summary>
    internal float _maxRadiusForce = 100;

    private readonly Timer _explosionTimer = new(0) { IsHandlingPauseManager = true };
    private bool _isInit;
    /// <summary>
    /// Stays true from the first hit until Reset, whereas _isExploding ends with the flight.
    /// </summary>
    private bool _isDirty;
    private bool _isExploding;
    private Vector3[] _initialGlassPieceLocalPosition = [];
    private Vector3[] _initialGlassPieceLocalEulerAngle = [];
    private Vector3[] _initialGlassPieceLocalScale = [];
    private Vector3[] _glassPieceLeftForces = [];
    private Vector3[] _glassPieceRightForces = [];
    /// <summary>
    /// A working copy that changes in each step, so that the two sets above stay intact for the
    /// next explosion.
    /// </summary>
    private Vector3[] _currentGlassPieceForces = [];
    private Vector3[] _glassPieceRotationForces = [];

    private static bool IsReversed => ApplicationServices.Instance.GameStatusService.IsReversed;

    public override void Init(TrackAttachedEvent trackAttachedEvent)
    {
        base.Init(trackAttachedEvent);
        // A second pass could record pieces in mid-flight as their resting pose.
        if (_isInit)
        {
            return;
        }

        _isInit = true;
        _completeBrokenGlassObject.SetActive(false);
        // Must come before ForcesFrom, which reads these positions.
        _initialGlassPieceLocalPosition = [.. _glassPieceContainers.Select(static piece => piece.LocalPosition)];
        _initialGlassPieceLocalEulerAngle = [.. _glassPieceRotationAnchors.Select(static at => at.LocalEulerAngles)];
        _initialGlassPieceLocalScale = [.. _glassPieceContainers.Select(static piece => piece.LocalScale)];
        _explosionTimer.OnUpdate = OnExplosionUpdate;
        _explosionTimer.OnDone = OnExplosionEnd;
        // Anchor and piece positions are both local and are compared directly, so they need the
        // same parent.
        _glassPieceLeftForces = ForcesFrom(_leftImpactAnchor.LocalPosition);
        _glassPieceRightForces = ForcesFrom(_rightImpactAnchor.LocalPosition);
        _currentGlassPieceForces = new Vector3[_glassPieceContainers.Count];
        _glassPieceRotationForces = [.. _glassPieceContainers.Select(static _ => new Vector3(Spin(), Spin(), Spin()))];
        if (IsReversed && _smallGlassParticles != null && _reversedSmallGlassParticlesAnchor.OrNull() is { } anchor)
        {
            _smallGlassParticles.Transform.SetPositionAndRotation(anchor.Position, anchor.Rotation);
        }
    }

    public override void Reset()
    {
        base.Reset();
        if (!_isDirty)
        {
            return;
        }

        (_isDirty, _isExploding) = (false, false);
        // A restart may come in mid-explosion, and the timer would go on moving the restored
        // pieces.
        _explosionTimer.Stop();
        _completeGlassObject.SetActive(true);
        _completeBrokenGlassObject.SetActive(false);
        ShowPieces(false);
        for (var i = 0; i < _glassPieceContainers.Count; i++)
        {
            _glassPieceContainers[i].LocalPosition = _initialGlassPieceLocalPosition[i];
            _glassPieceContainers[i].LocalScale = _initialGlassPieceLocalScale[i];
            _glassPieceRotationAnchors[i].LocalEulerAngles = _initialGlassPieceLocalEulerAngle[i];
        }

        _smallGlassParticles.OrNull()?.Clear();
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        // A later train finds the pane already broken and must not start the flight again.
        if (_isDirty)
        {
            return;
        }

        (_isDirty, _isExploding) = (true, true);
        _completeGlassObject.SetActive(false);
        _completeBrokenGlassObject.SetActive(true);
        _smallGlassParticles.OrNull()?.Play();
        // A vehicle without a train or a lane counts as being on the right.
        var isLeft = TrainOf(vehicleBase)?.RaceLane.OrNull()?.TrackSide == RaceLane.eTrackSide.LEFT;
        (isLeft ? _glassPieceLeftForces : _glassPieceRightForces).CopyTo(_currentGlassPieceForces, 0);
        // The end of an explosion and Reset both hide the pieces one by one, so showing their
        // parent is not enough.
        ShowPieces(true);
        _explosionTimer.Start(_explosionDuration);
    }

    protected override void Update()
    {
        base.Update();
        if (_isExploding)
        {
            _explosionTimer.Update();
        }
    }

    private void OnExplosionUpdate()
    {
        var (seconds, ratio) = (Time.DeltaTime, _explosionTimer.Ratio);
        // The slowing grows with time: nothing at the start, 10 * 0.75 = 7.5 units of speed per
        // second at half time, and 10 at the end. Multiplying by the frame time makes it
        // independent of the frame rate.
        var reduction = ForceReduction * OutQuad(ratio) * seconds;
        for (var i = 0; i < _glassPieceContainers.Count; i++)
        {
            // A reference, so that the assignment below changes the array and not a copy.
            ref var force = ref _currentGlassPieceForces[i];
            _glassPieceContainers[i].LocalPosition += force * seconds;
            _glassPieceRotationAnchors[i].Rotate(_glassPieceRotationForces[i] * seconds);
            // Slowing acts on x and z only and stops at 0, so a piece does not turn back. The fall
            // keeps gaining speed.
            force = new Vector3(
                Interpolation.MoveTowards(force.X, 0, reduction),
                force.Y + Gravity * seconds,
                Interpolation.MoveTowards(force.Z, 0, reduction)
            );
            if (ratio >= ScaleDownRatio)
            {
                // Falls from 1 at ratio 0.75 through 0.4 at 0.9 to 0 at the end. It replaces the
                // piece's own scale, which Reset restores.
                _glassPieceContainers[i].LocalScale = new Vector3((1 - ratio) / (1 - ScaleDownRatio));
            }
        }
    }

    private void OnExplosionEnd()
    {
        _isExploding = false;
        ShowPieces(false);
    }

    private void ShowPieces(bool isShown)
    {
        foreach (var piece in _glassPieceContainers)
        {
            piece.SceneObject.SetActive(isShown);
        }
    }

    /// <summary>
    /// Returns the pieces' velocities. Pieces near the impact fly out of the pane fastest, distant ones sideways.
    /// </summary>
    private Vector3[] ForcesFrom(Vector3 impact) =>
        Array.ConvertAll(
            _initialGlassPieceLocalPosition,
            position =>
            {
                // Only the distance within the pane counts; z is ignored.
                var away = new Vector2(position.X - impact.X, position.Y - impact.Y);
                // With the default values, a piece at the impact gets 250. At distance 20 the
                // share is 0.5, OutQuad gives 0.75, and the speed is 10 + 0.75 * 240 = 190. At 40
                // it is 10.
                var depth = Interpolation.Lerp(_minZForce, _maxZForce, OutQuad(1 - ShareOf(away.Length())));
                // The sign makes the pieces fly the way the train is going.
                return new Vector3(Aside(away.X), Aside(away.Y), IsReversed ? -depth : depth);
            }
        );

    /// <summary>
    /// Each axis is treated by itself. With the defaults, a distance of -20 gives -75: the share
    /// 0.5 becomes 0.75 of 100, and the sign is carried over.
    /// </summary>
    private float Aside(float distance) =>
        MathF.CopySign(_maxRadiusForce * OutQuad(ShareOf(MathF.Abs(distance))), distance);

    private float ShareOf(float distance) => Interpolation.InverseLerp(0, _distanceForMinZForce, distance);

    /// <summary>
    /// Rises fast and then levels off: 0 gives 0, 0.5 gives 0.75 and 1 gives 1.
    /// </summary>
    private static float OutQuad(float ratio) => ratio * (2 - ratio);

    /// <summary>
    /// Choosing the size and the sign separately keeps slow spins near 0 out. Init draws the values
    /// once, so a piece tumbles alike in each explosion.
    /// </summary>
    private static float Spin() => Dice.Range(MinRotationForce, MaxRotationForce) * (Dice.Value < 0.5f ? -1 : 1);
}
