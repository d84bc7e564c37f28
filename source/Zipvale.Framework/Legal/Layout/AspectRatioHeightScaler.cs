using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// On an upright screen, multiplies the height of its rectangle by the screen's height-to-width ratio.
/// </summary>
public sealed class AspectRatioHeightScaler : CanvasBehaviour
{
    public static bool IsEqualToScreenOrientation() => Screen.Width < Screen.Height;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsEqualToScreenOrientation())
        {
            RectTransform.SizeDelta = new Vector2(0, RectTransform.SizeDelta.Y * Screen.Height / Screen.Width);
        }
    }
}
