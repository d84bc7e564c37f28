using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Moves through the frames of a clip and shows them on its sprite; subclasses say which frame is next.
/// </summary>
public abstract class TavroSpriteAnimationBehaviour(TavroAnimatedSprite animatedSprite, string behaviourName)
{
    private float _clipTime;

    public string BehaviourName { get; set; } = behaviourName;

    public bool IsPaused { get; private set; } = true;

    public bool IsPlaying => !IsPaused;

    public bool IsReversed { get; private set; }

    public bool IsInReverse => IsReversed;

    /// <summary>In frames since the start. Setting it shows the frame at that time.</summary>
    public float ClipTime
    {
        get => _clipTime;
        set
        {
            if (CurrentClip is { ClipFrames.Count: > 0 } clip)
            {
                SetFrame(Math.Clamp((int)value, 0, FrameCount - 1));
                // A listener may have stopped the clip, or started another.
                _clipTime = ReferenceEquals(CurrentClip, clip) ? value : _clipTime;
            }
        }
    }

    protected TavroAnimatedSprite AnimatedSprite { get; } = animatedSprite;

    protected TavroSpriteAnimationClip? CurrentClip { get; private set; }

    /// <summary>The frame that was shown last, or -1 if there is none yet.</summary>
    protected int PreviousFrame { get; private set; } = -1;

    protected int FrameCount => CurrentClip!.ClipFrames.Count;

    /// <summary>A frame below 0 shows nothing until the first update.</summary>
    public virtual void Play(int frame, bool playInReverse)
    {
        CurrentClip = AnimatedSprite.CurrentClip;
        _clipTime = Math.Max(frame, 0);
        PreviousFrame = Math.Max(frame, 0) - 1;
        IsPaused = false;
        IsReversed = playInReverse;
        if (frame >= 0)
        {
            // A listener to the frame's event may stop the clip.
            SetFrame(frame);
        }
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    public void Stop()
    {
        CurrentClip = null;
        IsPaused = true;
        PreviousFrame = -1;
    }

    public virtual void Update()
    {
        if (IsPaused || CurrentClip is not { ClipFrames.Count: > 0 })
        {
            return;
        }

        _clipTime += Time.DeltaTime * CurrentClip.FPS;
        SetFrame(GetNextFrame(out var animCompleted));
        if (animCompleted && CurrentClip is not null)
        {
            OnAnimationEnded();
        }
    }

    /// <summary>Returns the frame for the current <see cref="ClipTime"/>.</summary>
    public abstract int GetNextFrame(out bool animCompleted);

    /// <summary>
    /// Shows a frame, and raises the events of all marked frames from the previous frame up to this one. They are
    /// counted forwards, even if the clip plays in reverse.
    /// </summary>
    public virtual void SetFrame(int nextFrame)
    {
        if (nextFrame == PreviousFrame || CurrentClip is not { } clip)
        {
            return;
        }

        AnimatedSprite.Show(clip.ClipFrames[nextFrame]);
        var frame = PreviousFrame;
        PreviousFrame = nextFrame;
        do
        {
            frame = (frame + 1) % clip.ClipFrames.Count;
            if (clip.ClipFrames[frame].TriggerEvent)
            {
                AnimatedSprite.TriggerFrameEvent(frame);
            }
            // A listener may have stopped the clip, or taken frames away.
        } while (frame != nextFrame && nextFrame < clip.ClipFrames.Count && ReferenceEquals(CurrentClip, clip));
    }

    public void OnAnimationEnded()
    {
        Stop();
        AnimatedSprite.OnAnimationCompleted();
    }
}
