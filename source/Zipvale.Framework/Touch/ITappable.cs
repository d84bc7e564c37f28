namespace Zipvale.Framework;

/// <summary>Notified as soon as a finger comes down. Kept for other games.</summary>
public interface ITappable
{
    /// <summary>Returns whether to claim the touch.</summary>
    bool OnTapped(TouchEvent evt);
}
