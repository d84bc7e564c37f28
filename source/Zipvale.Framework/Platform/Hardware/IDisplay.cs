using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A screen of the device, as far as the program fills it.</summary>
public interface IDisplay
{
    event Action<IDisplay>? AspectRatioChanged;

    /// <summary>In pixels, from the lower left.</summary>
    Rect ContentArea { get; }

    /// <summary>The part of the content on which nothing of the device is in the way.</summary>
    Rect ContentSafeArea { get; }

    /// <summary>The same of the whole screen.</summary>
    Rect SafeArea => Screen.SafeArea;

    /// <summary>Width to height.</summary>
    float ContentAspectRatio { get; }

    /// <summary>The diagonal of the content, in inches.</summary>
    float ContentPhysicalSize => Screen.Dpi > 0 ? ContentArea.Size.Length() / Screen.Dpi : 0;

    /// <summary>The class of the screen's density; 0 for those between the first and the second.</summary>
    int DensityScale =>
        Screen.Dpi switch
        {
            >= 400 => 3,
            >= 326 => 2,
            <= 163 => 1,
            _ => 0,
        };
}
