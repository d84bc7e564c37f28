namespace Zipvale.Engine;

/// <summary>Plays clips by name, one at a time, without states. Pauses while disabled.</summary>
public sealed class ClipPlayer : Component
{
    private static readonly List<ClipPlayer> s_active = [];

    private readonly Dictionary<string, float> _speeds = [];
    private readonly HashSet<string> _missing = [];
    private Playback _playback;
    private Pose? _pose;

    /// <summary>The clips that it can play.</summary>
    [field: Stored]
    public List<AnimationClip> Clips { get; private set; } = [];

    /// <summary>Name of the clip to play when the object is first activated, if any.</summary>
    [field: Stored]
    public string? AutoPlay { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Whether the clip stands still. Copies are not paused.</summary>
    [field: NotStored]
    public bool IsPaused { get; set; }

    /// <summary>Name of the clip played last.</summary>
    public string? Current => _playback.Clip?.Name;

    /// <summary>The clip of that name, or null.</summary>
    public AnimationClip? GetClip(string name) => Clips.Find(clip => clip.Name == name);

    public float GetSpeed(string name) => _speeds.GetValueOrDefault(name, 1);

    /// <summary>Sets a clip's playback speed: 1 is normal, 0 pauses, a negative speed plays backwards.</summary>
    public void SetSpeed(string name, float speed) => _speeds[name] = speed;

    /// <summary>
    /// Plays a clip from its start, or from its end if its speed is negative. Returns false if no clip has that name.
    /// </summary>
    public bool Play(string name)
    {
        if (GetClip(name) is not { } clip)
        {
            if (_missing.Add(name))
            {
                Log.Warning($"There is no clip {name} to play.", this);
            }

            return false;
        }

        _playback = new Playback(clip, GetSpeed(name) < 0 ? 1 : 0);
        IsPlaying = true;
        return true;
    }

    /// <summary>Plays the first clip.</summary>
    public bool Play() => Clips.Count > 0 && Play(Clips[0].Name);

    public void Stop() => IsPlaying = false;

    internal static void RunFrame()
    {
        for (var i = 0; i < s_active.Count; i++)
        {
            s_active[i].Step();
        }
    }

    protected override void OnCreate()
    {
        if (AutoPlay is not null)
        {
            Play(AutoPlay);
        }
    }

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated() => s_active.Remove(this);

    private void Step()
    {
        if (!IsPlaying || IsPaused || _playback.Clip is not { } clip)
        {
            return;
        }

        var speed = GetSpeed(clip.Name);
        _playback.Advance(Time.DeltaTime * speed, SceneObject);
        _pose ??= new Pose(Transform);
        _pose.Begin();
        _pose.Blend(_playback.Clip, _playback.ClipTime, 1);
        _pose.Apply();
        if (!clip.IsLooping && (speed > 0 ? _playback.NormalizedTime >= 1 : speed < 0 && _playback.NormalizedTime <= 0))
        {
            IsPlaying = false;
        }
    }
}
