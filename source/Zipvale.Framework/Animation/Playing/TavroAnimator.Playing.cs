using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

public partial class TavroAnimator
{
    private readonly Queue<(string Name, IDictionary? Parameters)> _animationQueue = [];
    private readonly Dictionary<string, Action<string>?> _onClipEnded = [];
    private IDictionary? _lastAnimationParameters;

    /// <summary>Empty while another clip takes over, and once the clip's end was reported.</summary>
    private string? _lastAnimationName;
    private int _defaultAnimationIndex;
    private bool _isPlaying;

    /// <summary>
    /// Counts starts and stops, to find those that a callback or an observer causes. They are newer than the animation
    /// that was about to follow.
    /// </summary>
    private int _changes;

    /// <summary>The name of the current clip, or of its slot if it was added at run time.</summary>
    public string? CurrentAnimation => _lastAnimationName;

    public bool IsPlaying() => _isPlaying;

    /// <summary>Whether some layer is in the state of that name.</summary>
    public bool IsPlaying(string animationName)
    {
        var animator = InternalAnimator;
        for (var layer = 0; animator != null && layer < animator.LayerCount; layer++)
        {
            if (animator.GetCurrentState(layer).IsName(animationName))
            {
                return true;
            }
        }

        return false;
    }

    /// <param name="parameters">Values by their <see cref="AnimationParameters"/>.</param>
    public void Play(string? animationName, IDictionary? parameters = null)
    {
        if (string.IsNullOrEmpty(animationName))
        {
            return;
        }

        if ((bool?)parameters?[AnimationParameters.Queue] == true)
        {
            QueueAnimation(animationName, parameters);
            if (!_isPlaying || _playAutomatically && !IsPlayingDefaultAnimation())
            {
                PlayNextAnimation();
            }

            return;
        }

        var previous = _lastAnimationName;
        _lastAnimationName = "";
        if (ClearsQueue(parameters))
        {
            _animationQueue.Clear();
        }

        if (_isPlaying && previous is not null)
        {
            _onClipEnded.GetValueOrDefault(previous)?.Invoke(previous);
        }

        parameters ??= new Dictionary<AnimationParameters, object?>();
        parameters[AnimationParameters.LastAnimationName] = previous;
        PlayAnimation(animationName, parameters);
    }

    /// <summary>Starts a clip at once and leaves the queue as it is.</summary>
    public void PlayAnimationClip(AnimationClip? clip, IDictionary? parameters = null, bool autoAddMissingClips = false)
    {
        if (autoAddMissingClips && !HasAnimationClip(clip))
        {
            AddAnimationClip(clip);
        }

        if (HasAnimationClip(clip))
        {
            PlayAnimation(clip!.Name, parameters);
        }
    }

    /// <summary>Queues the next default animation, or a random one.</summary>
    public void PlayDefaultAnimation()
    {
        Initialize();
        if (_defaultAnimationNames is not { Count: > 0 } names)
        {
            return;
        }

        ResetParameters();
        ResetTriggers();
        var parameters = new Dictionary<AnimationParameters, object?>
        {
            [AnimationParameters.Queue] = true,
            [AnimationParameters.Speed] = GetSpeed(),
            [AnimationParameters.WrapMode] = _wrapMode,
        };
        if (_playDefaultAtRandom)
        {
            Play(Dice.Pick(names), parameters);
            return;
        }

        // The list may have become shorter.
        var index = _defaultAnimationIndex % names.Count;
        _defaultAnimationIndex = (index + 1) % names.Count;
        Play(names[index], parameters);
    }

    public void PlayOnActivatedAnimation()
    {
        if (_onActivatedAnimation != null)
        {
            ResetParameters();
            ResetTriggers();
            Play(_onActivatedAnimation.Name);
        }
    }

    public void Stop(IDictionary? parameters = null)
    {
        if (!_isInitialized)
        {
            return;
        }

        _isPlaying = false;
        _changes++;
        if (ClearsQueue(parameters))
        {
            _animationQueue.Clear();
            _onClipEnded.Clear();
        }

        // A trigger that was set in this frame would start the animator again.
        ResetTriggers();
        _animator.OrNull()?.StopPlayback();
    }

    /// <summary>Called by every clip at its start, also when it returns there in reverse.</summary>
    public void OnAnimationClipStart()
    {
        if (_wrapMode == AnimationWrapMode.PingPong && GetSpeed() < 0)
        {
            SetSpeed(-_speed);
            _animator.OrNull()?.Play(_lastAnimationName ?? "");
        }

        SetSpeed((float?)_lastAnimationParameters?[AnimationParameters.Speed] ?? _initialSpeed);
    }

    /// <summary>Called by every clip at its end.</summary>
    public void OnAnimationClipEnd()
    {
        var ended = _lastAnimationName;
        switch (_wrapMode)
        {
            case AnimationWrapMode.PingPong when _animationQueue.Count == 0 && GetSpeed() > 0:
                // Not `SetSpeed`, because an animation that interrupts the reverse playback must run forwards.
                ApplySpeed(-_speed);
                break;
            case AnimationWrapMode.Loop when _animationQueue.Count == 0:
                PlayAnimation(ended, _lastAnimationParameters);
                break;
        }

        if (string.IsNullOrEmpty(ended))
        {
            return;
        }

        var repeats = _wrapMode is AnimationWrapMode.Loop or AnimationWrapMode.PingPong && _animationQueue.Count == 0;
        if (!repeats)
        {
            _isPlaying = false;
            var changes = _changes;
            if (_onClipEnded.Remove(ended, out var callback))
            {
                callback?.Invoke(ended);
            }

            if (changes == _changes)
            {
                // The callback may have played an unknown name, which has emptied this one.
                _lastAnimationName = ended;
                if (_wrapMode != AnimationWrapMode.ClampForever)
                {
                    PlayNextAnimation();
                }
            }
        }

        if (!_isPlaying && _lastAnimationName == ended)
        {
            ReportEnd(ended);
        }
    }

    private void PlayAnimation(string? animationName, IDictionary? parameters, bool isNext = false)
    {
        _isPlaying = false;
        if (
            IsDestroyed
            || string.IsNullOrEmpty(animationName)
            || !AnimationExists(animationName)
            || InternalAnimator.OrNull() is not { IsInitialized: true } animator
        )
        {
            return;
        }

        // Those who are told of the last clip's end must already find the animator playing.
        _isPlaying = true;
        var name = _runtimeOverrideTriggers.GetValueOrDefault(animationName, animationName);
        var isNew = _lastAnimationName != name;
        if (isNew)
        {
            var changes = _changes;
            var previous = (string?)parameters?[AnimationParameters.LastAnimationName];
            ReportEnd(string.IsNullOrEmpty(previous) ? _lastAnimationName : previous);
            if (isNext && changes != _changes)
            {
                return;
            }
        }

        // This also replaces what an observer of the end has started or stopped.
        _isPlaying = true;
        _changes++;
        (_lastAnimationName, _lastAnimationParameters) = (name, parameters);
        ResetParameters();
        ResetTriggers();
        TakeParameters(name, parameters);
        if ((bool?)parameters?[AnimationParameters.Crossfade] == true)
        {
            animator.CrossFade(name, (float?)parameters![AnimationParameters.CrossfadeDuration] ?? _crossFadeDuration);
        }
        else
        {
            animator.SetTrigger(name);
        }

        if (isNew)
        {
            Notify(OnPlayAnimation, name);
        }
    }

    private void ReportEnd(string? name)
    {
        _lastAnimationName = "";
        Notify(OnAnimationEnded, name);
    }

    private void TakeParameters(string name, IDictionary? parameters)
    {
        if (parameters is null)
        {
            return;
        }

        SetSpeed((float?)parameters[AnimationParameters.Speed] ?? _initialSpeed);
        if (parameters.Contains(AnimationParameters.ClipEndedCallback))
        {
            _onClipEnded[name] = (Action<string>?)parameters[AnimationParameters.ClipEndedCallback];
        }

        _wrapMode = (AnimationWrapMode?)parameters[AnimationParameters.WrapMode] ?? _wrapMode;
    }

    private void QueueAnimation(string name, IDictionary? parameters) => _animationQueue.Enqueue((name, parameters));

    private void PlayNextAnimation()
    {
        if (_animationQueue.TryDequeue(out var next))
        {
            PlayAnimation(next.Name, next.Parameters, isNext: true);
        }
        else if (_playAutomatically)
        {
            PlayDefaultAnimation();
        }
        else
        {
            _isPlaying = false;
        }
    }

    private bool IsPlayingDefaultAnimation() =>
        _defaultAnimationNames?.Exists(name => !string.IsNullOrEmpty(name) && IsPlaying(name)) == true;

    private static bool ClearsQueue(IDictionary? parameters) =>
        (bool?)parameters?[AnimationParameters.ClearQueue] != false;
}
