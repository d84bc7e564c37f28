using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>Drives a train so that it stays near the child's: racing alone is no fun.</summary>
internal sealed class Companion : Component
{
    /// <summary>How far ahead or behind it is at most, in track units, before it does all it can.</summary>
    private const float Leash = 160;

    internal TrainController _train = null!;
    internal TrainController _child = null!;

    private float _untilTap;

    protected override void Update()
    {
        _untilTap -= Time.DeltaTime;
        if (_untilTap > 0 || _child == null)
        {
            return;
        }

        var lead = Math.Clamp((_train.TotalDistance - _child.TotalDistance) / Leash, -1, 1);
        _untilTap = 0.42f + 0.3f * lead;
        _train.TrainMovementContext.OnPlayerInput(PlayerControls.ePlayerInput.TAP);
    }
}
