using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A reserved part of the screen, which other elements avoid.</summary>
public interface IScreenSpaceReservation
{
    /// <summary>In world space.</summary>
    Rect Area { get; }

    string ID { get; }
}
