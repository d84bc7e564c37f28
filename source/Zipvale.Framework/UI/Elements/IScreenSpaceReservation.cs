using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A part of the screen out of which others keep.</summary>
public interface IScreenSpaceReservation
{
    /// <summary>In the world.</summary>
    Rect Area { get; }

    string ID { get; }
}
