/*
 * Starts one endless tween at creation: a round is a full turn in 15 seconds at even speed, so the
 * rounds join without a jump.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Turns the beam of the lighthouse.</summary>
public sealed class MapLighthouse : Component
{
    public const float ROTATION_DURATION = 15;

    public static readonly Vector3 ROTATION = new(0, 360, 0);

    internal Transform _rotationAnchor = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _rotationAnchor.TurnBy(ROTATION, ROTATION_DURATION).SetEase(Ease.Linear).SetLoops(-1);
    }
}
