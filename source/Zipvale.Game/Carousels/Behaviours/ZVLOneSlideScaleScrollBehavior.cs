using System.Numerics;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Cards scroll one at a time, and grow towards the centre.</summary>
public sealed class ZVLOneSlideScaleScrollBehavior : OneSlideScrollBehaviour
{
    private readonly RowScaler _scaler;

    public ZVLOneSlideScaleScrollBehavior(
        ScrollItemController scroller,
        ScrollData scrollData,
        bool isGenie,
        float upScaleFactor
    )
        : base(scroller)
    {
        _scaler = new RowScaler(scroller, scrollData, isGenie, upScaleFactor);
        _scaler.ScaleContainerAnchors();
    }

    public override void MoveItemContainersByPositionOffset(Vector3 positionOffset)
    {
        base.MoveItemContainersByPositionOffset(positionOffset);
        _scaler.ScaleContainerAnchors();
    }

    /// <summary>Also scales the recycled row, which still has the size that it had at the other end.</summary>
    public override void SwitchItemContainers(Vector3 positionOffset, bool upwards)
    {
        base.SwitchItemContainers(positionOffset, upwards);
        _scaler.ScaleContainerAnchors();
    }
}
