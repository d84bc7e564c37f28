using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A boat that rocks about its x axis, to one side or the other.</summary>
public sealed class MapFloatingBoat : Component
{
    public const float ROTATION_DURATION = 4;

    internal Transform _boat = null!;

    /// <summary>In degrees.</summary>
    internal float _rotationAmount;

    protected override void OnCreate()
    {
        base.OnCreate();
        var amount = Dice.Range(0, 10) % 2 == 1 ? -_rotationAmount : _rotationAmount;
        _boat
            .TurnBy(new Vector3(amount, 0, 0), ROTATION_DURATION)
            .SetEase(Ease.InOutSine)
            .SetLoops(-1, LoopKind.BackAndForth);
    }
}
