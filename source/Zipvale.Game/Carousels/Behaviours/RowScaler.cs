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

    private readonly Vector3 _distanceFromBeginToCenter =
        scroller.CenterPoint.Position - scroller.BeginClippingPoint!.Position;

    public void ScaleContainerAnchors()
    {
        if (!isGenie)
        {
            return;
        }

        var axis = scroller.IsVertical ? 1 : 0;
        foreach (var item in scrollData.ComponentList)
        {
            var slot = ((ZVLScrollDataItem)item).ZVLScrollRow.FirstAnchor;
            if (!slot.SceneObject.IsActive)
            {
                continue;
            }

            var distanceFromContainerToCenter = slot.Transform.Position - scroller.CenterPoint.Position;
            var closeness = Math.Clamp(
                1 - MathF.Abs(distanceFromContainerToCenter[axis] / _distanceFromBeginToCenter[axis]),
                INTERPOLATION_START_VALUE,
                INTERPOLATION_END_VALUE
            );
            var scale = float.Lerp(DEFAULT_SCALE_FACTOR, upScaleFactor, closeness);
            slot.Transform.LocalScale = new Vector3(scale, scale, 1);
        }
    }
}
