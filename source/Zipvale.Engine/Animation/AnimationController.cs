namespace Zipvale.Engine;

/// <summary>
/// A set of states with clips, and the transitions between them. It is defined in code, and shared by the animators
/// that run it. The conditions of transitions are plain functions of the animator.
/// </summary>
public class AnimationController : EngineObject
{
    private readonly List<AnimationLayer> _layers = [];
    private readonly List<ControllerParameter> _parameters = [];

    public AnimationController(string name)
    {
        Name = name;
        AddLayer("Base");
    }

    public IReadOnlyList<AnimationLayer> Layers => _layers;

    public virtual IReadOnlyList<ControllerParameter> Parameters => _parameters;

    /// <summary>The clips of all states, before any overrides.</summary>
    public virtual IReadOnlyList<AnimationClip> Clips =>
        _layers
            .SelectMany(static layer => layer.States)
            .Select(static state => state.Clip)
            .OfType<AnimationClip>()
            .ToList();

    public AnimationLayer AddLayer(string name)
    {
        var layer = new AnimationLayer(name);
        _layers.Add(layer);
        return layer;
    }

    public AnimationController AddParameter(string name, AnimatorParameterType type, float value = 0)
    {
        _parameters.Add(new ControllerParameter(name, type, value));
        return this;
    }

    /// <summary>Adds a state to the first layer; the first one added is the initial state.</summary>
    public AnimationState AddState(string name, AnimationClip? clip = null, string? speedParameter = null) =>
        _layers[0].AddState(name, clip, speedParameter);

    /// <summary>Adds a state that a trigger of the same name starts from any state, itself included.</summary>
    public AnimationState AddTriggeredState(
        string name,
        AnimationClip? clip,
        string? speedParameter = null,
        float fade = 0
    )
    {
        AddParameter(name, AnimatorParameterType.Trigger);
        var state = AddState(name, clip, speedParameter);
        _layers[0].AddTransition(new AnimationTransition(null, state, fade) { Trigger = name });
        return state;
    }

    /// <summary>
    /// Returns the clip to play for a state's authored clip: its replacement, or the authored clip itself.
    /// </summary>
    internal virtual AnimationClip? ClipFor(AnimationClip? authored) => authored;
}

/// <summary>A controller that overrides individual clips of another one.</summary>
public sealed class AnimationOverrideController : AnimationController
{
    private readonly AnimationController _base;
    private readonly Dictionary<string, AnimationClip> _overrides = [];

    public AnimationOverrideController(AnimationController baseController)
        : base(baseController.Name) => _base = baseController;

    private AnimationOverrideController(AnimationOverrideController original)
        : this(original._base) => _overrides = new Dictionary<string, AnimationClip>(original._overrides);

    public AnimationController Base => _base;

    public override IReadOnlyList<ControllerParameter> Parameters => _base.Parameters;

    /// <summary>The clips that can be replaced.</summary>
    public override IReadOnlyList<AnimationClip> Clips => _base.Clips;

    /// <summary>The replacement for the authored clip of that name; null restores the authored one.</summary>
    public AnimationClip? this[string clipName]
    {
        get => _overrides.GetValueOrDefault(clipName);
        set
        {
            if (value == null)
            {
                _overrides.Remove(clipName);
            }
            else
            {
                _overrides[clipName] = value;
            }
        }
    }

    public AnimationOverrideController Copy() => new(this);

    internal override AnimationClip? ClipFor(AnimationClip? authored) =>
        authored is null ? null : _overrides.GetValueOrDefault(authored.Name) ?? _base.ClipFor(authored);
}

public enum AnimatorParameterType
{
    Float = 1,
    Int = 3,
    Bool = 4,
    Trigger = 9,
}

/// <summary>A named parameter of a controller, set by the game.</summary>
public readonly record struct ControllerParameter(string Name, AnimatorParameterType Type, float InitialValue)
{
    public int Hash => Animator.HashOf(Name);
}
