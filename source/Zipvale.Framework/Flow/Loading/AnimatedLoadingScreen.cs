using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A loading screen with an intro clip, an outro clip, and a third one that loops in between, at least
/// <see cref="MinimumLoops"/> times.
/// </summary>
public class AnimatedLoadingScreen : LoadingScreen
{
    internal string ShowAnimation = "Start";
    internal string HideAnimation = "End";
    internal string LoopingAnimation = "Cycle";
    internal int MinimumLoops = 1;

    protected ClipPlayer? Animation;

    /// <summary>Measures when the clip that was started last is over; pauses with the game.</summary>
    protected AutoTimer AnimationTimer = null!;

    protected string CurrentAnimation = "";

    /// <summary>The one of the three clips that another clip has replaced before its end.</summary>
    private string _replacedAnimation = "";

    /// <summary>Whole cycles since the screen was last shown.</summary>
    protected int NumberOfLoops;

    protected override void OnCreate()
    {
        base.OnCreate();
        Animation = GetComponentInChildren<ClipPlayer>(includeInactive: true);
        if (Animation == null)
        {
            Zazoriv.LogWarning(
                "The hierarchy of this loading screen needs a clip player; animations driven by a state machine are not supported.",
                this
            );
        }

        AnimationTimer = new AutoTimer(0) { IsHandlingPauseManager = true };
        AnimationTimer.Completed += OnAnimationTimerDone;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        AnimationTimer.Stop();
        AnimationTimer.Dispose();
    }

    protected override void StartShowSequence()
    {
        NumberOfLoops = 0;
        OnShowSequenceStarted();
    }

    protected override void OnShowSequenceStarted() => PlayAnimation(ShowAnimation);

    protected override void StartHideSequence()
    {
        if (NumberOfLoops < MinimumLoops)
        {
            StartRoutine(WaitForLoop());
        }
        else
        {
            OnHidingSequenceStarted();
        }
    }

    protected override void OnHidingSequenceStarted() => PlayAnimation(HideAnimation);

    protected override void OnShown()
    {
        PlayAnimation(LoopingAnimation);
        // Last, because the callback may hide the screen.
        base.OnShown();
    }

    /// <summary>
    /// Plays a clip. If one of the three clips is missing, its part of the sequence completes at once, so that the
    /// callbacks still run. Any other missing clip changes nothing, and any other existing clip completes the part of
    /// the one that it replaces.
    /// </summary>
    protected virtual void PlayAnimation(string name)
    {
        if (Animation == null || Animation.GetClip(name) is not { } clip || Animation.GetSpeed(name) == 0)
        {
            if (IsInSequence(name))
            {
                CurrentAnimation = name;
                FinishWithoutClip();
            }

            return;
        }

        if (!IsInSequence(name) && IsInSequence(CurrentAnimation))
        {
            _replacedAnimation = CurrentAnimation;
        }

        CurrentAnimation = name;
        Animation.Play(name);
        AnimationTimer.Duration = clip.Length / MathF.Abs(Animation.GetSpeed(name));
        AnimationTimer.Start();
    }

    protected virtual void OnAnimationTimerDone(ITimer timer)
    {
        var completed = IsInSequence(CurrentAnimation) ? CurrentAnimation : _replacedAnimation;
        if (completed == ShowAnimation)
        {
            OnShown();
        }
        else if (completed == HideAnimation)
        {
            OnHidden();
        }
        else if (completed == LoopingAnimation)
        {
            OnCycle();
        }
    }

    protected virtual void OnCycle()
    {
        NumberOfLoops++;
        AnimationTimer.Start();
    }

    private bool IsInSequence(string name) =>
        name == ShowAnimation || name == HideAnimation || name == LoopingAnimation;

    private void FinishWithoutClip()
    {
        AnimationTimer.Stop();
        if (CurrentAnimation == LoopingAnimation)
        {
            NumberOfLoops = MinimumLoops;
        }
        else
        {
            OnAnimationTimerDone(AnimationTimer);
        }
    }

    private IEnumerator WaitForLoop()
    {
        while (NumberOfLoops < MinimumLoops)
        {
            yield return null;
        }

        OnHidingSequenceStarted();
    }
}
