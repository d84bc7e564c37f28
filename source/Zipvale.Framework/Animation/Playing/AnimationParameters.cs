namespace Zipvale.Framework;

/// <summary>
/// The keys of the table that <see cref="TavroAnimator"/> takes with an animation, and the types of their values.
/// </summary>
public enum AnimationParameters
{
    /// <summary>A bool: fade to the animation instead of triggering it.</summary>
    Crossfade = 0,

    /// <summary>A float, in seconds.</summary>
    CrossfadeDuration = 1,

    /// <summary>A bool: wait for the end of the current clip.</summary>
    Queue = 2,

    /// <summary>A float.</summary>
    Speed = 3,

    /// <summary>An <see cref="AnimationWrapMode"/>.</summary>
    WrapMode = 4,

    /// <summary>A bool: false keeps what is queued.</summary>
    ClearQueue = 5,

    /// <summary>An action that takes the animation's name, called when it ends or is interrupted.</summary>
    ClipEndedCallback = 6,

    /// <summary>A string, written by the animator: the previous animation.</summary>
    LastAnimationName = 7,
}
