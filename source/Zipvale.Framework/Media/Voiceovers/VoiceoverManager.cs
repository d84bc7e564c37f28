using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Plays one voice-over at a time. After its delay a request is played, is queued behind the one that is
/// playing, interrupts that one, or is ignored, depending on its <see cref="VoiceoverResource"/>.
/// </summary>
public sealed class VoiceoverManager : SingletonComponent<VoiceoverManager>
{
    // Each request is in one of these lists until it has ended or was stopped.

    /// <summary>Those that wait for their delay.</summary>
    private readonly List<ManagedVoiceover> _pending = [];

    /// <summary>Those that wait for the current voice-over to end.</summary>
    private readonly List<ManagedVoiceover> _queued = [];

    /// <summary>All others, also during the callbacks before their start, in the order of their starts.</summary>
    private readonly List<ManagedVoiceover> _active = [];

    /// <summary>Voice-overs that were played or ignored recently and cannot be played yet.</summary>
    private readonly List<ManagedVoiceover> _disabled = [];

    /// <summary>Sets of lines, which remember what they picked, and voice-overs that are disabled.</summary>
    private readonly List<ManagedVoiceover> _cached = [];

    /// <summary>A copy for iterating, as callbacks may change the lists themselves.</summary>
    private readonly List<ManagedVoiceover> _passing = [];

    private readonly SoundGroup _pauses = new();

    private AudioSource? _defaultSource;
    private ManagedVoiceover? _current;
    private bool _wasQueued;
    private double _clock;
    private float _postPlaybackDelay;

    /// <summary>Also raised for a request that is ignored, which then ends at once.</summary>
    public static event Action<ManagedVoiceover>? VoiceoverStarted;

    public static event Action<ManagedVoiceover>? VoiceoverEnded;

    public static event Action<ManagedVoiceover>? VoiceoverIgnored;

    /// <summary>Raised when the last queued voice-over has finished.</summary>
    public event Action? OnQueueEmpty;

    public bool IsPlaying => _active.Exists(static voiceover => voiceover.IsPlaying);

    /// <summary>
    /// Whether voice-overs are played. While false, each of them starts and ends at once, without a sound.
    /// </summary>
    public override bool IsEnabled { get; set; } = true;

    /// <summary>Whether anybody pauses the voice-overs.</summary>
    public bool IsPaused
    {
        get => _pauses.IsPaused;
        set => SetPaused(value, by: this);
    }

    /// <summary>Seconds since the last frame on the audio clock, which all times in this class use.</summary>
    public float DeltaTime { get; private set; }

    /// <summary>
    /// Requests a voice-over. Each callback receives the copy of the resource that is played. While the same voice-over
    /// is still waiting for its start, even in another language, a further request is dropped; but a set of lines that
    /// waits takes the language and the callbacks of the last request.
    /// </summary>
    public void Play(
        VoiceoverResource? resource,
        Action<VoiceoverResource?>? onStart = null,
        Action<VoiceoverResource?>? onEnd = null,
        Action<VoiceoverResource?>? onPause = null,
        Action<VoiceoverResource?>? onResume = null,
        Action<VoiceoverResource?>? onInterrupt = null,
        Action<VoiceoverResource?>? onIgnore = null,
        AudioSource? source = null,
        string? localeOverride = null
    )
    {
        if (resource == null)
        {
            return;
        }

        resource.Reset();
        var voiceover = FindIdleSet(resource) ?? new ManagedVoiceover(resource, localeOverride);
        if (resource is VoiceoverResourceCollection && !IsCached(voiceover))
        {
            _cached.Add(voiceover);
        }

        // A set that is used again may have been played in another locale.
        voiceover.Resource.LocaleOverride = localeOverride;
        voiceover.Source = source != null ? source : _defaultSource;
        voiceover.OnStart = onStart;
        voiceover.OnEnd = onEnd;
        voiceover.OnPause = onPause;
        voiceover.OnResume = onResume;
        voiceover.OnInterrupt = onInterrupt;
        voiceover.OnIgnore = onIgnore;
        if (!HoldsSame(_pending, voiceover))
        {
            voiceover.DelayTime = 0;
            _pending.Add(voiceover);
        }
    }

    /// <summary>
    /// Stops the current voice-over and clears the queue. Of the callbacks, only `onEnd` of a current set is called.
    /// </summary>
    public void Stop()
    {
        foreach (var list in (ReadOnlySpan<List<ManagedVoiceover>>)[_active, _pending, _queued])
        {
            foreach (var voiceover in list)
            {
                voiceover.Stop();
                if (!_cached.Contains(voiceover))
                {
                    voiceover.Destroy();
                }
            }

            list.Clear();
        }

        StopCurrent();
    }

    /// <summary>
    /// Stops one voice-over, playing or waiting, without calling its callbacks. The queue does not advance until
    /// another voice-over has been requested and has ended.
    /// </summary>
    public void Stop(VoiceoverResource? resource)
    {
        if (resource == null)
        {
            Log.Warning("Passed null resource into Stop()");
            return;
        }

        foreach (var voiceover in _active)
        {
            if (voiceover.Resource.IsSameAs(resource))
            {
                voiceover.Stop();
                if (voiceover.Resource is VoiceoverSequence sequence)
                {
                    // It may be used again.
                    sequence.Reset();
                }
            }
        }

        RemoveAll(_active, resource);
        Cancel(resource);
    }

    /// <summary>Ends the current voice-over at once, and starts the next one in the queue.</summary>
    public void StopCurrent()
    {
        if (_current is { } current)
        {
            current.Stop();
            End(current, isStopped: true);
        }
    }

    public void Cancel(VoiceoverResource resource)
    {
        CancelDelayed(resource);
        CancelQueued(resource);
    }

    public void CancelDelayed(VoiceoverResource resource) => RemoveAll(_pending, resource);

    public void CancelQueued(VoiceoverResource resource) => RemoveAll(_queued, resource);

    public void ClearDelayed() => ReleaseAll(_pending);

    public void ClearQueued() => ReleaseAll(_queued);

    public void ClearCached()
    {
        foreach (var voiceover in _cached)
        {
            voiceover.Destroy();
        }

        _cached.Clear();
    }

    public void ClearSpecificVOFromCache(VoiceoverResource resource)
    {
        if (_cached.Find(voiceover => voiceover.Resource.IsSameAs(resource)) is { } cached)
        {
            cached.Destroy();
            _cached.Remove(cached);
        }
    }

    /// <summary>Stops all voice-overs without calling their callbacks, and releases their clips.</summary>
    public void UnloadAllVoiceovers(bool unloadUnusedAssets)
    {
        _current?.Stop();
        _current = null;
        foreach (var list in (ReadOnlySpan<List<ManagedVoiceover>>)[_active, _pending, _disabled, _queued, _cached])
        {
            foreach (var voiceover in list)
            {
                voiceover.Stop();
                voiceover.Destroy();
            }

            list.Clear();
        }

        if (unloadUnusedAssets)
        {
            Resources.ReleaseUnused();
        }
    }

    public void Pause() => IsPaused = true;

    /// <summary>Ends the pause of <see cref="Pause"/>, but not those of others.</summary>
    public void Resume() => IsPaused = false;

    internal void SetPaused(bool isPaused, object by)
    {
        if (!_pauses.SetPaused(isPaused, by))
        {
            return;
        }

        foreach (var voiceover in _active.ToArray())
        {
            if (isPaused)
            {
                voiceover.Pause();
            }
            else
            {
                voiceover.Resume();
            }
        }
    }

    /// <summary>
    /// Adds callbacks to the playing or waiting voice-over with that clip name. If there is none, `onEnd` is called at
    /// once.
    /// </summary>
    public void AddCallback(
        string clipName,
        Action<VoiceoverResource?>? onStart = null,
        Action<VoiceoverResource?>? onEnd = null,
        Action<VoiceoverResource?>? onPause = null,
        Action<VoiceoverResource?>? onResume = null,
        Action<VoiceoverResource?>? onInterrupt = null
    )
    {
        if (FindLive(clipName) is not { } voiceover)
        {
            Log.Warning(
                $"The VO: {clipName} is not currently playing, pending, or queued. VO OnEnd fired immediately."
            );
            onEnd?.Invoke(null);
            return;
        }

        voiceover.OnStart += onStart;
        voiceover.OnEnd += onEnd;
        voiceover.OnPause += onPause;
        voiceover.OnResume += onResume;
        voiceover.OnInterrupt += onInterrupt;
    }

    public void RemoveCallback(
        string clipName,
        Action<VoiceoverResource?>? onStart = null,
        Action<VoiceoverResource?>? onEnd = null,
        Action<VoiceoverResource?>? onPause = null,
        Action<VoiceoverResource?>? onResume = null,
        Action<VoiceoverResource?>? onInterrupt = null
    )
    {
        if (FindLive(clipName) is { } voiceover)
        {
            voiceover.OnStart -= onStart;
            voiceover.OnEnd -= onEnd;
            voiceover.OnPause -= onPause;
            voiceover.OnResume -= onResume;
            voiceover.OnInterrupt -= onInterrupt;
        }
    }

    public void ClearCallbacks(VoiceoverResource resource)
    {
        ArgumentNullException.ThrowIfNull(resource.OrNull(), nameof(resource));
        if (resource is not VoiceoverResourceCollection set)
        {
            FindLive(resource.ResourceName)?.ClearCallbacks();
            return;
        }

        foreach (var item in set.Voiceovers)
        {
            if (item != null)
            {
                FindLive(item.ResourceName)?.ClearCallbacks();
            }
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        SceneObject.Name = nameof(VoiceoverManager);
        _clock = Mixer.Time;
        _defaultSource = AudioManager.Instance.OrNull()?.NarratorSource;
        Scenes.Loaded += OnSceneLoaded;
        FollowApplication();
    }

    protected override void Clear()
    {
        base.Clear();
        Scenes.Loaded -= OnSceneLoaded;
    }

    protected override void Update()
    {
        base.Update();
        var time = Mixer.Time;
        DeltaTime = (float)(time - _clock);
        _clock = time;
        if (!IsPaused)
        {
            EndFinished();
            WakeRested();
            DecideDue();
        }
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        base.OnApplicationFocus(hasFocus);
        FollowApplication();
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        base.OnApplicationPause(isPaused);
        FollowApplication();
    }

    private static bool HoldsSame(List<ManagedVoiceover> list, ManagedVoiceover voiceover)
    {
        foreach (var other in list)
        {
            if (other.IsSameAs(voiceover))
            {
                return true;
            }
        }

        return false;
    }

    private static void RemoveAll(List<ManagedVoiceover> list, VoiceoverResource resource) =>
        list.RemoveAll(voiceover => voiceover.Resource.IsSameAs(resource));

    private static void RemoveFirstSame(List<ManagedVoiceover> list, ManagedVoiceover voiceover)
    {
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i].IsSameAs(voiceover))
            {
                list.RemoveAt(i);
                return;
            }
        }
    }

    private void ReleaseAll(List<ManagedVoiceover> list)
    {
        foreach (var voiceover in list)
        {
            if (!_cached.Contains(voiceover))
            {
                voiceover.Destroy();
            }
        }

        list.Clear();
    }

    /// <summary>Returns the cached set, which remembers what it picked, unless it is playing or queued.</summary>
    private ManagedVoiceover? FindIdleSet(VoiceoverResource resource) =>
        resource is VoiceoverResourceCollection
            ? _cached.Find(voiceover => voiceover.Resource.IsSameAs(resource) && !IsSpeakingOrQueued(voiceover))
            : null;

    private bool IsCached(ManagedVoiceover voiceover) => HoldsSame(_cached, voiceover);

    private bool IsSpeakingOrQueued(ManagedVoiceover voiceover) =>
        voiceover == _current || _active.Contains(voiceover) || _queued.Contains(voiceover);

    private ManagedVoiceover? FindLive(string clipName) =>
        FindByClip(_active, clipName) ?? FindByClip(_pending, clipName) ?? FindByClip(_queued, clipName);

    private static ManagedVoiceover? FindByClip(List<ManagedVoiceover> list, string clipName) =>
        list.Find(voiceover => voiceover.Resource.Clip.OrNull()?.Name == clipName);

    private void OnSceneLoaded(Scene scene)
    {
        foreach (var voiceover in _cached)
        {
            if (!IsSpeakingOrQueued(voiceover) && !_pending.Contains(voiceover))
            {
                voiceover.Destroy();
            }
        }

        _cached.Clear();
    }

    private void FollowApplication() =>
        SetPaused(!Application.HasFocus || Application.IsPaused, by: typeof(Application));

    private void EndFinished()
    {
        _passing.Clear();
        _passing.AddRange(_active);
        foreach (var voiceover in _passing)
        {
            voiceover.PlaybackTime += DeltaTime;
            if (!_active.Contains(voiceover))
            {
                continue;
            }

            if (!IsEnabled)
            {
                voiceover.Stop();
                End(voiceover, isStopped: false);
            }
            else if (voiceover.PlaybackTime >= voiceover.PlaybackDuration)
            {
                End(voiceover, isStopped: false);
            }
        }
    }

    private void WakeRested()
    {
        for (var i = _disabled.Count - 1; i >= 0; i--)
        {
            var voiceover = _disabled[i];
            var rest = voiceover.PlaybackDuration + voiceover.DisableDuration;
            if (!IsEnabled || voiceover.DisableTime >= rest)
            {
                _disabled.RemoveAt(i);
                if (voiceover.Resource is not RandomVoiceover { RandomMode: RandomVoiceoverMode.PreviousExcluded })
                {
                    // The others begin anew. Such a set would repeat its last line.
                    _cached.Remove(voiceover);
                }
            }

            voiceover.DisableTime += DeltaTime;
        }
    }

    private void DecideDue()
    {
        _postPlaybackDelay = MathF.Max(_postPlaybackDelay - DeltaTime, 0);
        if (_postPlaybackDelay > 0)
        {
            return;
        }

        _passing.Clear();
        _passing.AddRange(_pending);
        foreach (var voiceover in _passing)
        {
            var isDue = !IsEnabled || voiceover.DelayTime >= voiceover.DelayDuration;
            voiceover.DelayTime += DeltaTime;
            if (isDue && _pending.Remove(voiceover))
            {
                _active.Add(voiceover);
                Decide(voiceover);
            }
        }
    }

    private void Decide(ManagedVoiceover voiceover)
    {
        if (HoldsSame(_disabled, voiceover))
        {
            Ignore(voiceover);
        }
        else if (_current is not { IsPlaying: true } current)
        {
            Begin(voiceover);
        }
        else if (voiceover.IsSameAs(current))
        {
            Ignore(voiceover);
        }
        else if (voiceover.Resource.IsQueueable)
        {
            _active.Remove(voiceover);
            _queued.Add(voiceover);
            _wasQueued = true;
        }
        else if (Outranks(voiceover, current))
        {
            Interrupt(current, voiceover);
        }
        else
        {
            Ignore(voiceover);
        }
    }

    private static bool Outranks(ManagedVoiceover voiceover, ManagedVoiceover current) =>
        voiceover.IsForced || voiceover.Resource.Priority > current.Resource.Priority;

    private void Interrupt(ManagedVoiceover current, ManagedVoiceover voiceover)
    {
        current.OnInterrupted();
        if (_current == current)
        {
            StopCurrent();
        }

        if (!_active.Contains(voiceover))
        {
            // A callback has stopped it.
            return;
        }

        // `StopCurrent` has started the next one in the queue. It is interrupted too, unless its priority is higher.
        if (
            _current is { IsPlaying: true } next
            && next.Resource.Priority > voiceover.Resource.Priority
            && !voiceover.IsForced
        )
        {
            Ignore(voiceover);
        }
        else
        {
            Begin(voiceover);
        }
    }

    private void Begin(ManagedVoiceover voiceover)
    {
        if (voiceover.Resource is RandomVoiceover random)
        {
            random.Current = random.Next;
        }

        if (voiceover.Resource.Clip == null)
        {
            Ignore(voiceover);
            return;
        }

        _current = voiceover;
        _active.ForEach(other => other.LoseSourceTo(voiceover));
        // Also idle sets, because they are used again.
        _cached.ForEach(other => other.LoseSourceTo(voiceover));
        // Last, because voice-overs that end together do so in the order of their starts.
        _active.Remove(voiceover);
        _active.Add(voiceover);
        voiceover.Reset();
        if (IsEnabled)
        {
            voiceover.Play();
            if (IsPaused)
            {
                // The voice-over then starts from its beginning when the pause is over.
                voiceover.Pause();
            }
        }

        ReportStart(voiceover);
    }

    private void ReportStart(ManagedVoiceover voiceover)
    {
        Listeners.Notify(VoiceoverStarted, voiceover);
        voiceover.OnStarted();
        if (voiceover.DisableDuration > 0)
        {
            Rest(voiceover);
        }
    }

    private void Rest(ManagedVoiceover voiceover)
    {
        if (voiceover.Resource is RandomVoiceover { DisableMode: DisableDurationMode.Individual } random)
        {
            if (random.Current == null)
            {
                return;
            }

            voiceover = new ManagedVoiceover(random.Current, null);
        }

        if (!HoldsSame(_disabled, voiceover))
        {
            // A set that is used again may have rested before.
            voiceover.DisableTime = 0;
            _disabled.Add(voiceover);
            if (!IsCached(voiceover))
            {
                _cached.Add(voiceover);
            }
        }
    }

    /// <summary>Drops a voice-over, but still calls its start and end callbacks.</summary>
    private void Ignore(ManagedVoiceover voiceover)
    {
        Listeners.Notify(VoiceoverIgnored, voiceover);
        voiceover.OnIgnored();
        // A callback may stop it, and the same set may then already be waiting again.
        if (_active.Contains(voiceover))
        {
            ReportStart(voiceover);
        }

        if (_active.Contains(voiceover))
        {
            End(voiceover, isStopped: false, wasHeard: false);
        }
    }

    private void End(ManagedVoiceover voiceover, bool isStopped, bool wasHeard = true)
    {
        if (wasHeard)
        {
            // Drop a request for the same voice-over that came while it was playing.
            RemoveFirstSame(_pending, voiceover);
            RemoveFirstSame(_queued, voiceover);
            _postPlaybackDelay = voiceover.PostPlaybackDelayDuration;
        }

        if (_current == voiceover)
        {
            _current = null;
        }

        if (voiceover.Resource is VoiceoverSequence sequence)
        {
            if (!isStopped && !sequence.IsCurrentLast)
            {
                sequence.CurrentIndex++;
                Decide(voiceover);
                return;
            }

            _cached.Remove(voiceover);
        }

        _active.Remove(voiceover);
        voiceover.OnEnded();
        Listeners.Notify(VoiceoverEnded, voiceover);
        if (voiceover.Resource is VoiceoverSequence ended)
        {
            ended.Reset();
        }

        AdvanceQueue();
    }

    private void AdvanceQueue()
    {
        if (IsPlaying)
        {
            return;
        }

        if (_queued.Count > 0)
        {
            var next = _queued[0];
            _queued.RemoveAt(0);
            _active.Add(next);
            Begin(next);
        }
        else if (_wasQueued)
        {
            _wasQueued = false;
            Listeners.Notify(OnQueueEmpty);
        }
    }
}
