namespace Zipvale.Framework;

/// <summary>Follows a finger from the touch to its end.</summary>
public interface ITouchable
{
    /// <summary>Returns whether to claim the touch.</summary>
    bool OnTouchBegan(TouchEvent evt);

    /// <summary>
    /// Called when the finger is lifted, and also when the touch is cancelled, for example by a screen that opens.
    /// </summary>
    void OnTouchEnded(TouchEvent evt);

    void OnTouchMoved(TouchEvent evt);
}
