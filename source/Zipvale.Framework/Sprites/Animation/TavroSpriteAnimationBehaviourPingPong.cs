/*
 * Turns the growing clip time into a frame that runs up and down the clip. At each turn the
 * direction flips and the time is wound back; the once variant reports completion at the second
 * turn.
 */
namespace Zipvale.Framework;

/// <summary>Plays back and forth, forever or once. The frames at the turns are not repeated.</summary>
public class TavroSpriteAnimationBehaviourPingPong(TavroAnimatedSprite animatedSprite, bool looping)
    : TavroSpriteAnimationBehaviour(
        animatedSprite,
        looping ? nameof(TavroSpriteAnimationWrapMode.PingPong) : nameof(TavroSpriteAnimationWrapMode.PingPongOnce)
    )
{
    private bool _isGoingForward = true;
    private bool _hasChangedDirection;

    public override void Play(int frame, bool playInReverse)
    {
        base.Play(frame, playInReverse);
        _isGoingForward = !playInReverse;
        _hasChangedDirection = false;
    }

    public override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = false;
        if (ClipTime > FrameCount)
        {
            // With 4 frames, time 4.2 going forward becomes 1.2, which backwards is frame 2, so
            // frame 3 is not repeated.
            _isGoingForward = !_isGoingForward;
            if (!looping && _hasChangedDirection)
            {
                animCompleted = true;
            }
            else
            {
                var clip = CurrentClip;
                ClipTime = ClipTime - FrameCount + 1;
                // Setting the time raises frame events, whose listeners may stop or empty the
                // clip; PreviousFrame then makes the following SetFrame do nothing.
                if (!ReferenceEquals(CurrentClip, clip) || FrameCount == 0)
                {
                    return PreviousFrame;
                }
            }

            _hasChangedDirection = true;
        }

        var frame = (int)ClipTime % FrameCount;
        return _isGoingForward ? frame : FrameCount - 1 - frame;
    }
}
