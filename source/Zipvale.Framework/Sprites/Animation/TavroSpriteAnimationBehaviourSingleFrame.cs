/*
 * Reports completion along with frame 0, so that the base class shows that frame and stops the
 * clip in the same update.
 */
namespace Zipvale.Framework;

/// <summary>Shows only the first frame.</summary>
public class TavroSpriteAnimationBehaviourSingleFrame(TavroAnimatedSprite animatedSprite)
    : TavroSpriteAnimationBehaviour(animatedSprite, nameof(TavroSpriteAnimationWrapMode.Single))
{
    public override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = true;
        return 0;
    }
}
