/*
 * Runs one endless sequence from creation: a wait of 3 seconds, a half turn about y in 8, another
 * wait and the same turn back. A round takes 22 seconds and ends in the starting pose.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The crane at the docks, who looks round and back again.</summary>
public sealed class MapHooksby : Component
{
    public const float ROTATION_DURATION = 8;
    public const float COMMON_DELAY = 3;

    public static readonly Vector3 ROTATION_AMOUNT = new(0, 180, 0);

    internal Transform _head = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        new Sequence(this)
            .AppendInterval(COMMON_DELAY)
            .Append(_head.TurnBy(ROTATION_AMOUNT, ROTATION_DURATION))
            .AppendInterval(COMMON_DELAY)
            .Append(_head.TurnBy(-ROTATION_AMOUNT, ROTATION_DURATION))
            .SetLoops(-1);
    }
}
