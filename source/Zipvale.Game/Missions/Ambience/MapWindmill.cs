using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Turns the fan of the windmill about its y axis.</summary>
public sealed class MapWindmill : Component
{
    public const float ROTATION_DURATION = 10;

    public static readonly Vector3 FULL_ROTATION = new(0, 360, 0);

    internal Transform _fan = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _fan.TurnBy(FULL_ROTATION, ROTATION_DURATION).SetEase(Ease.Linear).SetLoops(-1, LoopKind.Further);
    }
}
