using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Flies an object along waypoints again and again. For a closed loop the last waypoint repeats the first.</summary>
public class AerialPathFollower : Component
{
    public enum ePathMode
    {
        /// <summary>The flyer keeps its rotation.</summary>
        Ignore = 0,

        /// <summary>The flyer's x axis points in the direction of flight.</summary>
        Full3D = 1,
    }

    /// <summary>Degrees that a turning flyer makes in one round.</summary>
    public const float NUM_ROTATIONS = 720;

    private const int Resolution = 10;
    private const float LookAhead = 0.02f;

    internal Transform? _flyer;
    internal bool _rotateAlongTop;
    internal float _timeForFullCircle = 10;
    internal ePathMode _pathMode = ePathMode.Full3D;
    internal List<Transform>? _paths;

    private Vector3[] _cachedPoints = [];
    private Sequence? _pathTween;

    public void Load()
    {
        if (_paths is not null)
        {
            _cachedPoints = [.. _paths.Select(static waypoint => waypoint.Position)];
        }
    }

    /// <summary>Starts the flight at the first waypoint, even if the object is already flying.</summary>
    public void Activate()
    {
        SceneObject.SetActive(true);
        if (_cachedPoints.Length == 0 || _flyer == null)
        {
            return;
        }

        KillTweens();
        _flyer.Position = _cachedPoints[0];
        _pathTween = new Sequence(_flyer);
        if (_cachedPoints.Length > 1)
        {
            var flight = _flyer.FollowPath(_cachedPoints[1..], _timeForFullCircle, Resolution);
            if (_pathMode == ePathMode.Full3D)
            {
                flight.SetLookAhead(LookAhead, Vector3.UnitX);
            }

            _pathTween.Append(flight.SetEase(Ease.Linear));
        }

        if (_rotateAlongTop)
        {
            _pathTween.Join(_flyer.TurnBy(new Vector3(0, NUM_ROTATIONS, 0), _timeForFullCircle).SetEase(Ease.Linear));
        }

        _pathTween.SetLoops(-1);
    }

    public void Deactivate()
    {
        KillTweens();
        SceneObject.SetActive(false);
    }

    public void CleanUp() => KillTweens();

    protected override void OnDestroyed() => KillTweens();

    private void KillTweens()
    {
        _pathTween?.Kill();
        _pathTween = null;
    }
}
