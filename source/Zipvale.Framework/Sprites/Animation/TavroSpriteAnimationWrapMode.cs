namespace Zipvale.Framework;

/// <summary>What a clip does after its last frame.</summary>
public enum TavroSpriteAnimationWrapMode
{
    Loop = 0,
    Once = 1,

    /// <summary>Plays back and forth forever; the frames at the turns are not repeated.</summary>
    PingPong = 2,

    PingPongOnce = 3,

    /// <summary>Only the first frame is shown.</summary>
    Single = 4,
}
