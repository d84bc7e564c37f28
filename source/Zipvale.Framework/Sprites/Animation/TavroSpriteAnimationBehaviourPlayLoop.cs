/*
 * Wraps the clip time by the frame count and never reports completion: of 4 frames, time 5.5 gives
 * frame 1, or 2 in reverse.
 */
namespace Zipvale.Framework;

/// <summary>Begins again after the last frame.</summary>
public class TavroSpriteAnimationBehaviourPlayLoop(TavroAnimatedSprite animatedSprite)
    : TavroSpriteAnimationBehaviour(animatedSprite, nameof(TavroSpriteAnimationWrapMode.Loop))
{
    public override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = false;
        var frame = (int)ClipTime % FrameCount;
        return IsReversed ? FrameCount - 1 - frame : frame;
    }
}
