namespace Zipvale.Framework;

/// <summary>Answers the moment a finger comes down.</summary>
public interface ITappable
{
    /// <summary>True claims the touch.</summary>
    bool OnTapped(TouchEvent evt);
}
