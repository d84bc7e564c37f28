/*
 * Places the container once, when the component is created, so that a button centred on a screen
 * corner or edge moves fully inside it. The direction comes from the configured screen position
 * and the distance from the button's scale.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Moves the hub button inwards by half its size, from the corner or edge of the screen to which its container is
/// anchored.
/// </summary>
public class TavroNetworkHubButtonUIAnchorScale : Component
{
    internal eScreenPosition _screenPosition = eScreenPosition.BOTTOM_LEFT;
    internal Transform? _tavroNetworkHubButtonContainer;

    /// <summary>Its scale is the button's size.</summary>
    internal Transform? _tavroNetworkHubButtonTransform;

    public enum eScreenPosition
    {
        TOP_LEFT = 0,
        TOP_RIGHT = 1,
        BOTTOM_RIGHT = 2,
        BOTTOM_LEFT = 3,
        RIGHT_EDGE = 4,
        LEFT_EDGE = 5,
        TOP_EDGE = 6,
        BOTTOM_EDGE = 7,
    }

    private Vector3 Inwards =>
        _screenPosition switch
        {
            eScreenPosition.TOP_LEFT => new(1, -1, 0),
            eScreenPosition.TOP_RIGHT => new(-1, -1, 0),
            eScreenPosition.BOTTOM_RIGHT => new(-1, 1, 0),
            eScreenPosition.BOTTOM_LEFT => new(1, 1, 0),
            eScreenPosition.RIGHT_EDGE => -Vector3.UnitX,
            eScreenPosition.LEFT_EDGE => Vector3.UnitX,
            eScreenPosition.TOP_EDGE => -Vector3.UnitY,
            _ => Vector3.UnitY,
        };

    protected override void OnCreate()
    {
        base.OnCreate();
        var (container, button) = (_tavroNetworkHubButtonContainer, _tavroNetworkHubButtonTransform);
        if (container == null || button == null)
        {
            Zazoriv.LogError(nameof(TavroNetworkHubButtonUIAnchorScale), "The button or its container is not set.");
            return;
        }

        // The reset comes before the button's Z is read, so if the button sits under the
        // container, an earlier offset does not get into that Z.
        container.LocalPosition = Vector3.Zero;
        // With BOTTOM_LEFT and a scale of (2, 1, 1), the offset is (1, 0.5); with TOP_RIGHT it is
        // (-1, -0.5). Z is replaced because every direction has a Z of 0.
        container.LocalPosition = (Inwards * button.LocalScale / 2) with { Z = button.Position.Z };
    }
}
