using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Receives the touches of a <see cref="TouchHandler"/>.</summary>
public interface ITouchHandler
{
    /// <summary>Returns whether to claim the touch. If so, the other methods are called for its later phases.</summary>
    bool FingerBegin(TouchEvent evt);

    void FingerCancel(TouchEvent evt);
    void FingerEnd(TouchEvent evt);
    void FingerMove(TouchEvent evt);

    /// <summary>
    /// The handler's object. It must have the touched collider itself: colliders of child objects do not count.
    /// </summary>
    SceneObject? Owner { get; }
}
