namespace Zipvale.Framework;

/// <summary>What a <see cref="TavroAnimator"/> does at the end of a clip.</summary>
public enum AnimationWrapMode
{
    Default = 0,
    Once = 1,
    Loop = 2,
    PingPong = 4,

    /// <summary>Ends, and starts no queued or default animation.</summary>
    ClampForever = 8,
}
