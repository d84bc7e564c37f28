using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>An object that moves along one path at constant speed and stops at its end. Kept for other games.</summary>
public sealed class BezierPathObject : Component
{
    internal TrackPath? _path;

    /// <summary>Units a second.</summary>
    internal float _velocity = 0.5f;

    /// <summary>Look-ahead distance for its rotation; 0 keeps the rotation.</summary>
    internal float _lookAtDistance;

    private float _currentDistance;

    protected override void Update()
    {
        base.Update();
        if (_path == null)
        {
            return;
        }

        _currentDistance += _velocity * Time.DeltaTime;
        Transform.Position = _path.GetPointOnPath(_currentDistance / _path.Length);
        var ahead = (_currentDistance + _lookAtDistance) / _path.Length;
        if (_lookAtDistance > 0 && ahead < 1)
        {
            Transform.LookAt(_path.GetPointOnPath(ahead), _path.GetUp(ahead).NormalizedOrZero());
        }
    }
}
