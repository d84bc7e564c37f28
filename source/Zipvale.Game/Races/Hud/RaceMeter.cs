using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows how far each train has come, and tells when another takes the lead.</summary>
public class RaceMeter : Component
{
    internal Transform? _leftIcon;
    internal Transform? _rightIcon;

    /// <summary>Height between start and finish.</summary>
    internal float _length = 320;

    private float _left;
    private float _right;
    private RaceLane.eTrackSide _leader;

    public event Action<RaceLane.eTrackSide>? OnRaceLeaderChange;

    public void UpdateTrainPosition(RaceLane.eTrackSide trainTrack, float ratio)
    {
        if (float.IsNaN(ratio))
        {
            return;
        }

        var isLeft = trainTrack == RaceLane.eTrackSide.LEFT;
        (_left, _right) = isLeft ? (ratio, _right) : (_left, ratio);
        var icon = isLeft ? _leftIcon : _rightIcon;
        if (icon != null)
        {
            icon.LocalPosition = new Vector3(0, _length * (Math.Clamp(ratio, 0, 1) - 0.5f), icon.LocalPosition.Z);
        }

        var leader = _left >= _right ? RaceLane.eTrackSide.LEFT : RaceLane.eTrackSide.RIGHT;
        if (leader != _leader)
        {
            _leader = leader;
            OnRaceLeaderChange?.Invoke(leader);
        }
    }
}
