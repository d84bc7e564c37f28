/*
 * Plays clips on a sprite by leaving the timing to a behaviour object. Play selects the clip,
 * shows its first frame, reports the start, picks a behaviour to suit the clip's wrap mode and
 * starts it; from then on Update drives that behaviour. TriggerFrameEvent and OnAnimationCompleted
 * turn progress into calls to the listeners. ClipId is the chosen index and may point at nothing,
 * while CurrentClip is set by Play and cleared on completion.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A sprite that plays animation clips.</summary>
[Requires(typeof(TavroAnimatedSpritePauseHandler))]
public class TavroAnimatedSprite : TavroSprite
{
    internal TavroSpriteAnimationData? _animationData;
    internal int _clipId;
    internal bool _playAutomaticallyOnStart;
    internal bool _playReverseOnStart;

    private TavroSpriteAnimationBehaviour? _currentBehaviour;

    public delegate void AnimationStartedDelegate(TavroAnimatedSprite animSprite, int clipId);

    public delegate void AnimationEventDelegate(
        TavroAnimatedSprite animSprite,
        TavroSpriteAnimationClip clip,
        TavroSpriteAnimationFrame frame,
        int frameNum
    );

    public delegate void AnimationCompletedDelegate(TavroAnimatedSprite animSprite, int clipId);

    public AnimationStartedDelegate? AnimationStarted { get; set; }

    /// <summary>Called for every marked frame of the clip that was reached or skipped.</summary>
    public AnimationEventDelegate? AnimationEvent { get; set; }

    public AnimationCompletedDelegate? AnimationComplete { get; set; }

    public TavroSpriteAnimationData? AnimationData
    {
        get => _animationData;
        set
        {
            // Assigning the same data again changes nothing, so a running clip keeps its frame.
            if (_animationData != value)
            {
                _animationData = value;
                ClipId = 0;
            }
        }
    }

    /// <summary>Choosing a clip shows its first frame.</summary>
    public int ClipId
    {
        get => _clipId;
        set
        {
            // Stored even if no such clip exists; the sprite then keeps its present frame.
            _clipId = value;
            if (ClipAt(value) is { ClipFrames: [var first, ..] })
            {
                Show(first);
            }
        }
    }

    public bool PlayAutomaticallyOnStart
    {
        get => _playAutomaticallyOnStart;
        set => _playAutomaticallyOnStart = value;
    }

    public bool PlayReverseOnStart
    {
        get => _playReverseOnStart;
        set => _playReverseOnStart = value;
    }

    /// <summary>The current clip, even if it is stopped; null once it has completed.</summary>
    public TavroSpriteAnimationClip? CurrentClip { get; private set; }

    public TavroSpriteAnimationWrapMode AnimationWrapMode =>
        CurrentClip?.CurrentWrapMode ?? TavroSpriteAnimationWrapMode.Once;

    public bool IsPlaying => CurrentClip is not null && _currentBehaviour is { IsPaused: false };

    public bool IsReverse => CurrentClip is not null && _currentBehaviour is { IsReversed: true };

    public bool IsUsingCustomBehaviour { get; private set; }

    /// <summary>In frames.</summary>
    public float ClipTime => _currentBehaviour?.ClipTime ?? 0;

    /// <summary>
    /// Plays a clip. If the clip does not exist, stops the current clip and reports the new one as completed at once.
    /// </summary>
    public void Play(int clipId, int frame, bool playInReverse)
    {
        ClipId = clipId;
        AnimationStarted?.Invoke(this, ClipId);
        // ClipId is read again, since a listener to AnimationStarted may have chosen another clip.
        // A clip without frames is treated like a missing one.
        if (ClipAt(ClipId) is not { ClipFrames.Count: > 0 } clip)
        {
            Stop();
            OnAnimationCompleted();
            return;
        }

        CurrentClip = clip;
        // The behaviour is reused if its name equals the wrap mode's, for example "Once"; a null
        // one counts as different. After this step there is therefore a behaviour to play with,
        // custom or not.
        if (!IsUsingCustomBehaviour && IsCurrentBehaviourDifferentThen(clip.CurrentWrapMode.ToString()))
        {
            _currentBehaviour = GetBehaviour(clip.CurrentWrapMode);
        }

        _currentBehaviour!.Play(frame, playInReverse);
    }

    public void Play(int clipId, bool playInReverse) => Play(clipId, 0, playInReverse);

    public void Play(string name, bool playInReverse) => Play(IdOf(name), 0, playInReverse);

    public void PlayFromFrame(int clipId, int frame, bool playInReverse) => Play(clipId, frame, playInReverse);

    public void PlayFromFrame(string name, int frame, bool playInReverse) => Play(IdOf(name), frame, playInReverse);

    public void Pause() => _currentBehaviour?.Pause();

    public void Resume() => _currentBehaviour?.Resume();

    /// <summary>Stops the clip at the current frame, without a completion event.</summary>
    public void Stop() => _currentBehaviour?.Stop();

    /// <summary>
    /// Moves to a part of the clip: with 12 frames, 0.25 sets the time to 3. A ratio above 1 counts
    /// as 1 and gives 12, which is the frame count and not the last index. Without a clip or a
    /// behaviour nothing happens.
    /// </summary>
    public void SetRatio(float ratio)
    {
        if (_currentBehaviour is not null && CurrentClip is not null)
        {
            _currentBehaviour.ClipTime = Math.Clamp(ratio, 0, 1) * CurrentClip.ClipFrames.Count;
        }
    }

    /// <summary>Plays every clip with this behaviour, whatever the clip's wrap mode.</summary>
    public void SetCustomBehaviourForAllAnimations(TavroSpriteAnimationBehaviour behaviour)
    {
        _currentBehaviour = behaviour;
        IsUsingCustomBehaviour = true;
    }

    public void RemoveCustomBehaviour()
    {
        if (IsUsingCustomBehaviour)
        {
            // The next Play creates a behaviour for its clip. Until then Pause, Resume and Stop do
            // nothing, and ClipTime is 0.
            _currentBehaviour = null;
            IsUsingCustomBehaviour = false;
        }
    }

    public bool IsCurrentBehaviourDifferentThen(string behaviourName) =>
        _currentBehaviour is null || _currentBehaviour.BehaviourName != behaviourName;

    /// <summary>
    /// The index must lie within the clip's frames. The frame is looked up only if there is a
    /// listener, because ?. skips the arguments otherwise.
    /// </summary>
    public void TriggerFrameEvent(int frameIndex)
    {
        if (CurrentClip is { } clip)
        {
            AnimationEvent?.Invoke(this, clip, clip.ClipFrames[frameIndex], frameIndex);
        }
    }

    /// <summary>Reports the end of the clip. A listener may start the next clip at once.</summary>
    public void OnAnimationCompleted()
    {
        AnimationComplete?.Invoke(this, ClipId);
        // A listener that called Play has set a new clip, which must survive. CurrentClip also
        // stays if the behaviour is not paused by now.
        if (!IsPlaying)
        {
            CurrentClip = null;
        }
    }

    internal void Show(TavroSpriteAnimationFrame frame)
    {
        if (frame.SpriteAtlas != null)
        {
            // The atlas is switched first, because the frame's id belongs to it.
            SwitchCollection(frame.SpriteAtlas);
            SpriteId = frame.SpriteId;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SceneObject.GetOrAddComponent<TavroAnimatedSpritePauseHandler>();
    }

    protected override void Start()
    {
        base.Start();
        if (PlayAutomaticallyOnStart)
        {
            Play(ClipId, 0, PlayReverseOnStart);
        }
    }

    protected override void Update()
    {
        base.Update();
        // Called even if there is no clip or the behaviour is paused, so the behaviour has to
        // check that itself.
        _currentBehaviour?.Update();
    }

    protected virtual TavroSpriteAnimationBehaviour GetBehaviour(TavroSpriteAnimationWrapMode wrapMode) =>
        wrapMode switch
        {
            TavroSpriteAnimationWrapMode.Once => new TavroSpriteAnimationBehaviourPlayOnce(this),
            TavroSpriteAnimationWrapMode.PingPong => new TavroSpriteAnimationBehaviourPingPong(this, true),
            TavroSpriteAnimationWrapMode.PingPongOnce => new TavroSpriteAnimationBehaviourPingPong(this, false),
            TavroSpriteAnimationWrapMode.Single => new TavroSpriteAnimationBehaviourSingleFrame(this),
            _ => new TavroSpriteAnimationBehaviourPlayLoop(this),
        };

    /// <summary>
    /// Accepts any id: with 3 clips, 0 to 2 give a clip, while -1 or 3 gives null.
    /// </summary>
    private TavroSpriteAnimationClip? ClipAt(int id) =>
        _animationData != null && id >= 0 && id < _animationData.AnimationClips.Count
            ? _animationData.AnimationClips[id]
            : null;

    /// <summary>
    /// Without data the result is -1, so that Play takes its path for a missing clip.
    /// </summary>
    private int IdOf(string name) => _animationData == null ? -1 : _animationData.GetClipIdByName(name);
}
