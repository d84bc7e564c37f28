namespace Zipvale.Engine;

/// <summary>
/// Animates its object and the object's descendants by an animation controller. Pauses while disabled. Names are passed
/// as strings or as their hashes.
/// </summary>
public sealed class Animator : Component
{
    private static readonly List<Animator> s_active = [];

    private readonly Dictionary<int, float> _values = [];
    private readonly List<StateBehaviour> _behaviours = [];
    private readonly Dictionary<AnimationState, StateBehaviour[]> _behavioursByState = [];
    private LayerRun[] _layers = [];
    private Pose? _pose;

    /// <summary>
    /// The controller without any override controllers around it. The behaviours belong to its states.
    /// </summary>
    private AnimationController? _source;

    [Stored]
    private AnimationController? _controller;

    private AnimationController? _substitute;

    /// <summary>Raised when a controller with other states was set, and so all behaviours are new.</summary>
    public event Action<Animator>? BehavioursReplaced;

    /// <summary>The controller to run. When one is set, it starts in its first state.</summary>
    public AnimationController? Controller
    {
        get => _substitute.OrNull() ?? _controller.OrNull();
        set
        {
            _controller = value;
            Substitute(null);
        }
    }

    /// <summary>Factor for the playback speed of all states; 0 pauses.</summary>
    [field: Stored]
    public float Speed { get; set; } = 1;

    /// <summary>
    /// Whether the animator can play. It already can when the later components of its object are activated.
    /// </summary>
    public bool IsInitialized { get; private set; }

    public int LayerCount => _layers.Length;

    public IReadOnlyList<ControllerParameter> Parameters => Controller.OrNull()?.Parameters ?? [];

    /// <summary>The hash of a name; never int.MaxValue.</summary>
    public static int HashOf(string name)
    {
        var hash = 2166136261u;
        foreach (var character in name)
        {
            hash = (hash ^ character) * 16777619;
        }

        return hash == int.MaxValue ? 0 : (int)hash;
    }

    /// <summary>
    /// Runs another controller, such as one with overrides, until <see cref="Controller"/> is set. Copies of this
    /// animator begin without it.
    /// </summary>
    public void Substitute(AnimationController? controller)
    {
        _substitute = controller;
        if (IsInitialized)
        {
            Rebind();
        }
    }

    public void SetTrigger(string name) => SetTrigger(HashOf(name));

    public void SetTrigger(int hash) => _values[hash] = 1;

    public void ResetTrigger(string name) => ResetTrigger(HashOf(name));

    public void ResetTrigger(int hash) => _values[hash] = 0;

    public float GetFloat(string name) => GetFloat(HashOf(name));

    public float GetFloat(int hash) => _values.GetValueOrDefault(hash);

    public void SetFloat(string name, float value) => SetFloat(HashOf(name), value);

    public void SetFloat(int hash, float value) => _values[hash] = value;

    public int GetInteger(string name) => (int)GetFloat(name);

    public void SetInteger(string name, int value) => SetFloat(name, value);

    public void SetInteger(int hash, int value) => SetFloat(hash, value);

    public bool GetBool(string name) => GetFloat(name) != 0;

    /// <summary>Enters a state without a transition, at its start or another point; a running state restarts.</summary>
    public void Play(string state, int layer = -1, float normalizedTime = 0) =>
        Play(HashOf(state), layer, normalizedTime);

    public void Play(int stateHash, int layer = -1, float normalizedTime = 0) =>
        CrossFade(stateHash, 0, layer, normalizedTime);

    /// <summary>Cross-fades to a state over a number of seconds.</summary>
    public void CrossFade(string state, float seconds, int layer = -1, float normalizedTime = 0) =>
        CrossFade(HashOf(state), seconds, layer, normalizedTime);

    public void CrossFade(int stateHash, float seconds, int layer = -1, float normalizedTime = 0)
    {
        for (var i = 0; i < _layers.Length; i++)
        {
            if ((layer < 0 || layer == i) && _layers[i].Layer.Find(stateHash) is { } state)
            {
                Enter(_layers[i], state, seconds, normalizedTime);
                return;
            }
        }
    }

    /// <summary>Freezes the animation until a state is played or triggered.</summary>
    public void StopPlayback()
    {
        foreach (var layer in _layers)
        {
            layer.IsStopped = true;
        }
    }

    public AnimatorStateInfo GetCurrentState(int layer = 0) => _layers[layer].Current.Info;

    /// <summary>Returns the state to which a transition is running; without a transition, its hashes are 0.</summary>
    public AnimatorStateInfo GetNextState(int layer = 0) => _layers[layer].Next?.Info ?? default;

    public bool IsInTransition(int layer = 0) => _layers[layer].Next is not null;

    public T? GetBehaviour<T>()
        where T : class => GetBehaviours<T>().FirstOrDefault();

    /// <summary>
    /// The behaviours of all states. Components that are created before the animator can already find them.
    /// </summary>
    public IEnumerable<T> GetBehaviours<T>()
        where T : class
    {
        if (!IsInitialized)
        {
            UpdateBehaviours();
        }

        return _behaviours.OfType<T>();
    }

    /// <summary>
    /// Restarts the controller with its current clips. Keeps the parameters, and also the behaviours unless the
    /// controller has other states than before. The next frame enters the first states.
    /// </summary>
    public void Rebind()
    {
        // The new pose takes the current values as the original ones.
        _pose?.Begin();
        _pose?.Apply();
        _pose = new Pose(Transform);
        _layers = [];
        UpdateBehaviours();
        if (_source == null)
        {
            return;
        }

        foreach (var parameter in _source.Parameters)
        {
            _values.TryAdd(parameter.Hash, parameter.InitialValue);
        }

        _layers = _source.Layers.Where(static layer => layer.States.Count > 0).Select(Begin).ToArray();
    }

    internal static void RunFrame()
    {
        // The list is copied, because events and behaviours may disable or destroy any animator, even their own.
        using var animators = TemporaryList<Animator>.Of(s_active);
        foreach (var animator in animators.Items)
        {
            try
            {
                if (animator.IsActiveAndEnabled)
                {
                    animator.Step(Time.DeltaTime * animator.Speed);
                }
            }
            catch (Exception exception)
            {
                Log.Exception(exception, animator);
            }
        }
    }

    protected override void OnCreate()
    {
        IsInitialized = true;
        Rebind();
    }

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated() => s_active.Remove(this);

    protected override void OnDestroyed() => MakeBehaviours(null);

    /// <summary>Makes new behaviours if the controller has other states than before.</summary>
    private void UpdateBehaviours()
    {
        var source = Controller;
        while (source is AnimationOverrideController { Base: var authored })
        {
            source = authored;
        }

        if (!ReferenceEquals(source, _source))
        {
            MakeBehaviours(source);
            BehavioursReplaced?.Invoke(this);
        }
    }

    private void MakeBehaviours(AnimationController? source)
    {
        _behaviours.ForEach(DestroyNow);
        _behaviours.Clear();
        _behavioursByState.Clear();
        _source = source;
        foreach (var state in source.OrNull()?.Layers.SelectMany(static layer => layer.States) ?? [])
        {
            var own = state.Behaviours.Select(static make => make()).ToArray();
            _behavioursByState[state] = own;
            _behaviours.AddRange(own);
        }
    }

    private LayerRun Begin(AnimationLayer layer, int index) =>
        new(layer, index) { Current = new StateRun(layer.States[0], ClipOf(layer.States[0]), 0) };

    private AnimationClip? ClipOf(AnimationState state) => Controller.OrNull()?.ClipFor(state.Clip);

    private void Step(float seconds)
    {
        if (_pose is null || _layers.Length == 0)
        {
            return;
        }

        var layers = _layers;
        foreach (var layer in layers)
        {
            EnterFirstState(layer);
            if (layers == _layers)
            {
                TakeTransitions(layer);
                if (!layer.IsStopped)
                {
                    Step(layer, seconds);
                }
            }

            if (IsDestroyed)
            {
                return;
            }

            if (layers != _layers)
            {
                // A callback has set another controller: this frame shows its beginning.
                break;
            }
        }

        _pose.Begin();
        foreach (var layer in _layers)
        {
            Blend(layer);
        }

        _pose.Apply();
        if (_behaviours.Count > 0)
        {
            NotifyPosed();
        }
    }

    private void Step(LayerRun layer, float seconds)
    {
        // The clip that fades out calls no events: they would be taken for those of the new one.
        Step(layer.Current, layer.Index, seconds, callsEvents: layer.Next is null);
        if (layer.Next is not { } next)
        {
            return;
        }

        Step(next, layer.Index, seconds, callsEvents: true);
        layer.FadeTime += MathF.Abs(seconds);
        if (layer.FadeTime >= layer.FadeSeconds && ReferenceEquals(layer.Next, next))
        {
            Arrive(layer);
        }
    }

    private void Step(StateRun run, int layer, float seconds, bool callsEvents)
    {
        if (IsDestroyed)
        {
            return;
        }

        var speed = run.State.Speed * (run.State.SpeedParameter is { } parameter ? GetFloat(parameter) : 1);
        run.Playback.Advance(seconds * speed, callsEvents ? SceneObject : null);
        NotifyBehaviours(
            run,
            layer,
            static (behaviour, animator, info, index) => behaviour.OnStateUpdate(animator, info, index)
        );
    }

    private void TakeTransitions(LayerRun layer)
    {
        var current = layer.Next ?? layer.Current;
        foreach (var transition in layer.Layer.Transitions)
        {
            if (
                layer.IsStopped && transition.Trigger is null
                || transition.From is { } from && from != current.State
                || !Holds(transition, current)
            )
            {
                continue;
            }

            if (transition.Trigger is { } trigger)
            {
                ResetTrigger(trigger);
            }

            Enter(layer, transition.To, transition.FadeSeconds, 0);
            return;
        }
    }

    private bool Holds(AnimationTransition transition, StateRun current) =>
        (transition.Trigger is null || GetFloat(transition.Trigger) != 0)
        && (transition.ExitTime is not { } exit || current.Playback.NormalizedTime >= exit)
        && (transition.Condition is null || transition.Condition(this));

    /// <summary>Not done when the controller is set, because nobody could listen to its behaviours yet.</summary>
    private void EnterFirstState(LayerRun layer)
    {
        if (!layer.IsEntered)
        {
            layer.IsEntered = true;
            NotifyEntered(layer.Current, layer.Index);
        }
    }

    private void Enter(LayerRun layer, AnimationState state, float fadeSeconds, float normalizedTime)
    {
        EnterFirstState(layer);
        if (layer.Next is not null)
        {
            Arrive(layer);
        }

        var leaving = layer.Current.State;
        layer.IsStopped = false;
        var next = layer.Next = new StateRun(state, ClipOf(state), normalizedTime);
        layer.FadeSeconds = fadeSeconds;
        layer.FadeTime = 0;
        if (leaving.Machine != state.Machine)
        {
            NotifyMachine(leaving, static (behaviour, animator, hash) => behaviour.OnStateMachineExit(animator, hash));
            NotifyMachine(state, static (behaviour, animator, hash) => behaviour.OnStateMachineEnter(animator, hash));
        }

        NotifyEntered(next, layer.Index);
        // A behaviour may have begun another transition.
        if (fadeSeconds <= 0 && ReferenceEquals(layer.Next, next))
        {
            Arrive(layer);
        }
    }

    private void Arrive(LayerRun layer)
    {
        var left = layer.Current;
        layer.Current = layer.Next!;
        layer.Next = null;
        NotifyBehaviours(
            left,
            layer.Index,
            static (behaviour, animator, info, index) => behaviour.OnStateExit(animator, info, index)
        );
    }

    private void Blend(LayerRun layer)
    {
        var share = layer.Next is null ? 0 : Math.Clamp(layer.FadeTime / layer.FadeSeconds, 0, 1);
        if (layer.Current.Playback.Clip is { } clip)
        {
            _pose!.Blend(clip, layer.Current.Playback.ClipTime, 1 - share);
        }

        if (layer.Next?.Playback.Clip is { } next)
        {
            _pose!.Blend(next, layer.Next.Playback.ClipTime, share);
        }
    }

    private void NotifyEntered(StateRun run, int layer) =>
        NotifyBehaviours(
            run,
            layer,
            static (behaviour, animator, info, index) => behaviour.OnStateEnter(animator, info, index)
        );

    /// <summary>Lets behaviours correct the pose, for example turn a head.</summary>
    private void NotifyPosed()
    {
        foreach (var layer in _layers)
        {
            Notify(layer.Current, layer.Index);
            if (layer.Next is { } next)
            {
                Notify(next, layer.Index);
            }
        }

        void Notify(StateRun run, int layer) =>
            NotifyBehaviours(
                run,
                layer,
                static (behaviour, animator, info, index) =>
                {
                    behaviour.OnStateMove(animator, info, index);
                    behaviour.OnStateIK(animator, info, index);
                }
            );
    }

    private void NotifyBehaviours(
        StateRun run,
        int layer,
        Action<StateBehaviour, Animator, AnimatorStateInfo, int> call
    )
    {
        foreach (var behaviour in _behavioursByState.GetValueOrDefault(run.State, []))
        {
            if (!behaviour.IsDestroyed)
            {
                call(behaviour, this, run.Info, layer);
            }
        }
    }

    private void NotifyMachine(AnimationState state, Action<StateBehaviour, Animator, int> call)
    {
        if (state.Machine.Length == 0)
        {
            return;
        }

        foreach (var behaviour in _behavioursByState.GetValueOrDefault(state, []))
        {
            if (!behaviour.IsDestroyed)
            {
                call(behaviour, this, state.MachineHash);
            }
        }
    }

    private sealed class LayerRun(AnimationLayer layer, int index)
    {
        public AnimationLayer Layer { get; } = layer;

        public int Index { get; } = index;

        public StateRun Current { get; set; } = null!;

        public StateRun? Next { get; set; }

        public float FadeSeconds { get; set; }

        public float FadeTime { get; set; }

        public bool IsStopped { get; set; }

        /// <summary>Whether the behaviours of the first state have been notified of its start.</summary>
        public bool IsEntered { get; set; }
    }

    private sealed class StateRun(AnimationState state, AnimationClip? clip, float normalizedTime)
    {
        public Playback Playback = new(clip, normalizedTime);

        public AnimationState State { get; } = state;

        public AnimatorStateInfo Info =>
            new(
                State.NameHash,
                State.PathHash,
                Playback.NormalizedTime,
                Playback.Length,
                Playback.Clip is { IsLooping: true }
            );
    }
}
