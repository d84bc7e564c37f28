/*
 * Maps the clip time to a frame, held within the clip even when a long update overshoots its end.
 */
namespace Zipvale.Framework;

/// <summary>Stops at the last frame.</summary>
public class TavroSpriteAnimationBehaviourPlayOnce(TavroAnimatedSprite animatedSprite)
    : TavroSpriteAnimationBehaviour(animatedSprite, nameof(TavroSpriteAnimationWrapMode.Once))
{
    public override int GetNextFrame(out bool animCompleted)
    {
        var frame = (int)ClipTime;
        if (IsReversed)
        {
            frame = FrameCount - 1 - frame;
            animCompleted = frame <= 0;
            return Math.Max(frame, 0);
        }

        // Of 4 frames, frame 3 appears at time 3 and completion follows at time 4.
        animCompleted = frame >= FrameCount;
        return Math.Min(frame, FrameCount - 1);
    }
}
