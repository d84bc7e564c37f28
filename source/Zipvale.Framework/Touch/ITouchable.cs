namespace Zipvale.Framework;

/// <summary>Follows a finger from the touch to its end.</summary>
public interface ITouchable
{
    /// <summary>Returns whether to claim the touch.</summary>
    bool OnTouchBegan(TouchEvent evt);

    /// <summary>Called when the finger is lifted or the touch is cancelled.</summary>
    void OnTouchEnded(TouchEvent evt);

    void OnTouchMoved(TouchEvent evt);
}
