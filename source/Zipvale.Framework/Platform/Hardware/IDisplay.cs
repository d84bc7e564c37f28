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

    /// <summary>Width to height.</summary>
    float ContentAspectRatio { get; }
}
