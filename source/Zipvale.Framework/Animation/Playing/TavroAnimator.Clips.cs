using Zipvale.Engine;

namespace Zipvale.Framework;

public partial class TavroAnimator
{
    /// <summary>
    /// The name format of the slots: placeholder clips whose states play the clips added at run time.
    /// </summary>
    public static readonly string RuntimeClipNameFormat = "Custom{0:D3}";

    private readonly Dictionary<string, AnimationClip> _runtimeOverrideAnimationClips = [];

    /// <summary>The slot of each clip that was added at run time.</summary>
    private readonly Dictionary<string, string> _runtimeOverrideTriggers = [];

    /// <summary>The controller's clips as they were authored, placeholders included.</summary>
    public IReadOnlyList<AnimationClip> AllAnimations => InternalAnimator.OrNull()?.Controller.OrNull()?.Clips ?? [];

    public bool HasAnimation(string animationName) => GetAnimationClip(animationName, inChildren: false) != null;

    public bool HasAnimationClip(AnimationClip? clip) => clip != null && HasAnimation(clip.Name);

    public bool AnimationExists(string? animationName) =>
        animationName is not null
        && (FindAuthored(animationName) != null || _runtimeOverrideAnimationClips.ContainsKey(animationName));

    /// <summary>In seconds; 0 when the controller has no such clip.</summary>
    public float GetAnimationClipLength(string animationName) => FindAuthored(animationName).OrNull()?.Length ?? 0;

    /// <summary>Null when there are none.</summary>
    public IReadOnlyList<AnimationClip>? GetAnimationClips() =>
        CheckController() && AllAnimations is { Count: > 0 } clips ? clips : null;

    public AnimationClip? GetAnimationClip(string animationClipName, bool inChildren)
    {
        if (!CheckController())
        {
            return null;
        }

        var clip = _runtimeOverrideAnimationClips.TryGetValue(animationClipName, out var added)
            ? added
            : FindAuthored(animationClipName);
        if (clip != null || !inChildren)
        {
            return clip;
        }

        return _animator!
            .SceneObject.GetComponentsInChildren<TavroAnimator>()
            .Where(other => other != this)
            .Select(other => other.GetAnimationClip(animationClipName, inChildren: false))
            .FirstOrDefault(static found => found != null);
    }

    /// <summary>Puts a clip into the first free slot, and gives it the start and the end event.</summary>
    /// <exception cref="ArgumentException">A clip of that name was added already.</exception>
    public void AddAnimationClip(AnimationClip? clip)
    {
        if (clip == null)
        {
            return;
        }

        var maximum = GetMaxRuntimeAnimationClipCount();
        if (_runtimeOverrideAnimationClips.Count >= maximum)
        {
            Log.Warning(
                $"All {maximum} run-time clip slots are full. Remove the clips that are no longer needed, or re-import the controller with a larger \"Custom Animation Count\".",
                this
            );
            return;
        }

        var slot = Enumerable
            .Range(0, maximum)
            .Select(static number => string.Format(RuntimeClipNameFormat, number))
            .First(name => !_runtimeOverrideTriggers.ContainsValue(name));
        _runtimeOverrideAnimationClips.Add(clip.Name, clip);
        _runtimeOverrideTriggers.Add(clip.Name, slot);
        AddEventsToAnimationClip(clip);
        FillSlot(slot, clip);
    }

    /// <exception cref="KeyNotFoundException">No clip of that name was added.</exception>
    public void RemoveAnimationClip(string? animationClipName)
    {
        if (string.IsNullOrEmpty(animationClipName))
        {
            return;
        }

        var slot = _runtimeOverrideTriggers[animationClipName];
        _runtimeOverrideAnimationClips.Remove(animationClipName);
        _runtimeOverrideTriggers.Remove(animationClipName);
        FillSlot(slot, null);
    }

    public void ResetTriggers()
    {
        foreach (var clip in AllAnimations)
        {
            _animator!.ResetTrigger(clip.Name);
        }
    }

    /// <summary>
    /// Adds the start and the end event if they are missing. This affects all animators that use the clip.
    /// </summary>
    public static AnimationClip AddEventsToAnimationClip(AnimationClip clip)
    {
        Add(OnAnimationStartCallbackName, 0);
        Add(OnAnimationEndCallbackName, clip.Length);
        return clip;

        void Add(string method, float time)
        {
            if (!clip.Events.Any(known => known.Method == method))
            {
                clip.AddEvent(method, time);
            }
        }
    }

    private int GetMaxRuntimeAnimationClipCount() =>
        AllAnimations.Count(static clip => clip.Name.Contains("Custom", StringComparison.Ordinal));

    private AnimationClip? FindAuthored(string name) =>
        AllAnimations.FirstOrDefault(clip => clip != null && clip.Name == name);

    /// <summary>Uses an override controller of its own, because the animator's original one may be shared.</summary>
    private void FillSlot(string slot, AnimationClip? clip)
    {
        var (animator, controller) = (InternalAnimator, _animator.OrNull()?.Controller);
        if (animator == null || controller == null)
        {
            return;
        }

        if (controller == _overrideController)
        {
            // Setting the controller again would interrupt the current animation.
            _overrideController[slot] = clip;
            return;
        }

        _overrideController = new AnimationOverrideController(controller) { [slot] = clip };
        animator.Substitute(_overrideController);
        if (_isPlaying)
        {
            animator.Play(_lastAnimationName!);
        }
    }

    private bool CheckController()
    {
        Initialize();
        if (IsRuntimeControllerNull)
        {
            Log.Error("The animation controller is null.", this);
        }

        return !IsRuntimeControllerNull;
    }
}
