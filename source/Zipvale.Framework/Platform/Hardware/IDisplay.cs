using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A screen of the device, as far as the program fills it.</summary>
public interface IDisplay
{
    event Action<IDisplay>? AspectRatioChanged;

    /// <summary>In pixels, from the lower left.</summary>
    Rect ContentArea { get; }
}
