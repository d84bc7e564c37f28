namespace Zipvale.Framework;

/// <summary>Follows a finger from the touch to its end.</summary>
public interface ITouchable
{
    /// <summary>True claims the touch.</summary>
    bool OnTouchBegan(TouchEvent evt);

    /// <summary>The finger left, or the touch was cancelled.</summary>
    void OnTouchEnded(TouchEvent evt);

    void OnTouchMoved(TouchEvent evt);
}
