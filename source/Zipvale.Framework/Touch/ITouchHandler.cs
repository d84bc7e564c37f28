using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Receives the touches of a <see cref="TouchHandler"/>.</summary>
public interface ITouchHandler
{
    /// <summary>True claims the touch: its later phases come here.</summary>
    bool FingerBegin(TouchEvent evt);

    void FingerCancel(TouchEvent evt);
    void FingerEnd(TouchEvent evt);
    void FingerMove(TouchEvent evt);

    /// <summary>The handler's object: only colliders on this very object reach it.</summary>
    SceneObject? Owner { get; }
}
