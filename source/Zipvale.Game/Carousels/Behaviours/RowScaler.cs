using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Makes a carousel's rows larger the nearer they are to its centre: the genie effect.</summary>
internal sealed class RowScaler(ScrollItemController scroller, ScrollData scrollData, bool isGenie, float upScaleFactor)
{
    private const float DEFAULT_SCALE_FACTOR = 1;
    private const float INTERPOLATION_START_VALUE = 0;
    private const float INTERPOLATION_END_VALUE = 1;

    public void ScaleContainerAnchors()
    {
        if (!isGenie)
        {
            return;
        }

        // Both distances are measured each time, because the carousel itself may be growing.
        using var size = scroller.Transform.AtFullSize();
        var axis = scroller.IsVertical ? 1 : 0;
        var center = scroller.CenterPoint.Position[axis];
        var distanceFromBeginToCenter = center - scroller.BeginClippingPoint!.Position[axis];
        foreach (var item in scrollData.ComponentList)
        {
            var slot = ((ZVLScrollDataItem)item).ZVLScrollRow.FirstAnchor;
            if (!slot.SceneObject.IsActive)
            {
                continue;
            }

            var distanceFromContainerToCenter = slot.Transform.Position[axis] - center;
            var closeness = Math.Clamp(
                1 - MathF.Abs(distanceFromContainerToCenter / distanceFromBeginToCenter),
                INTERPOLATION_START_VALUE,
                INTERPOLATION_END_VALUE
            );
            var scale = float.Lerp(DEFAULT_SCALE_FACTOR, upScaleFactor, closeness);
            slot.Transform.LocalScale = new Vector3(scale, scale, 1);
        }
    }
}
