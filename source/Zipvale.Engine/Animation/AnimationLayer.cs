namespace Zipvale.Engine;

/// <summary>
/// A set of states of which one runs at a time. If several layers animate the same property, the values are averaged.
/// </summary>
public sealed class AnimationLayer(string name)
{
    private readonly List<AnimationState> _states = [];
    private readonly List<AnimationTransition> _transitions = [];

    public string Name { get; } = name;

    public IReadOnlyList<AnimationState> States => _states;

    internal List<AnimationTransition> Transitions => _transitions;

    public AnimationState AddState(string name, AnimationClip? clip = null, string? speedParameter = null)
    {
        var state = new AnimationState(Name, name, clip, speedParameter);
        _states.Add(state);
        return state;
    }

    public AnimationLayer AddTransition(AnimationTransition transition)
    {
        _transitions.Add(transition);
        return this;
    }

    /// <summary>Finds a state by the hash of its name, or of its full path with layer and machine.</summary>
    internal AnimationState? Find(int hash)
    {
        foreach (var state in _states)
        {
            if (state.NameHash == hash || state.PathHash == hash)
            {
                return state;
            }
        }

        return null;
    }
}

/// <summary>
/// A state of an animation controller. A name such as "Cogs.Turn" puts the state "Turn" into the machine "Cogs".
/// </summary>
public sealed class AnimationState
{
    private readonly List<Func<StateBehaviour>> _behaviours = [];

    internal AnimationState(string layer, string name, AnimationClip? clip, string? speedParameter)
    {
        var dot = name.LastIndexOf('.');
        Name = name[(dot + 1)..];
        Machine = dot < 0 ? "" : name[..dot];
        Clip = clip;
        SpeedParameter = speedParameter is null ? null : Animator.HashOf(speedParameter);
        NameHash = Animator.HashOf(Name);
        PathHash = Animator.HashOf($"{layer}.{name}");
        MachineHash = Animator.HashOf(Machine);
    }

    public string Name { get; }

    /// <summary>The name of the state machine that contains the state, or empty.</summary>
    public string Machine { get; }

    public AnimationClip? Clip { get; }

    /// <summary>Playback speed of its clip, before the speed parameter is applied.</summary>
    public float Speed { get; init; } = 1;

    internal int? SpeedParameter { get; }

    internal int NameHash { get; }

    internal int PathHash { get; }

    internal int MachineHash { get; }

    internal IReadOnlyList<Func<StateBehaviour>> Behaviours => _behaviours;

    /// <summary>Attaches a behaviour to the state; every animator creates its own instance.</summary>
    public AnimationState AddBehaviour<T>(Action<T>? author = null)
        where T : StateBehaviour, new()
    {
        _behaviours.Add(() =>
        {
            var behaviour = new T();
            author?.Invoke(behaviour);
            return behaviour;
        });
        return this;
    }
}

/// <summary>A transition from one state, or from any, to another, taken when all its conditions hold.</summary>
public sealed record AnimationTransition(AnimationState? From, AnimationState To, float FadeSeconds = 0)
{
    /// <summary>A trigger that must be set; taking the transition resets it.</summary>
    public string? Trigger { get; init; }

    public Func<Animator, bool>? Condition { get; init; }

    /// <summary>The normalised time that the clip must have reached: 1 = its end.</summary>
    public float? ExitTime { get; init; }
}
