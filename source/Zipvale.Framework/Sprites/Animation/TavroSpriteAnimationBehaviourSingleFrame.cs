namespace Zipvale.Framework;

/// <summary>Shows the first frame, and that is all.</summary>
public class TavroSpriteAnimationBehaviourSingleFrame(TavroAnimatedSprite animatedSprite)
    : TavroSpriteAnimationBehaviour(animatedSprite, nameof(TavroSpriteAnimationWrapMode.Single))
{
    public override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = true;
        return 0;
    }
}
