using System.Numerics;
using Zipvale.Engine;
using Table = System.Collections.Generic.Dictionary<Zipvale.Framework.AnimationParameters, object?>;

namespace Zipvale.Framework.Tests.Animation;

public sealed class AnimatorKitTests : WorldTest, IObserver
{
    private readonly List<string> _recorded = [];
    private readonly AnimationController _controller = new("Kit");
    private TavroAnimator _player = null!;
    private Action<string>? _react;

    public AnimatorKitTests()
    {
        _controller.AddParameter(TavroAnimator.SpeedParameterId, AnimatorParameterType.Float, 1);
        _controller.AddState(TavroAnimator.IdleStateId);
        foreach (var name in (string[])["A", "B", "C", "Custom000", "Custom001"])
        {
            _controller.AddTriggeredState(
                name,
                TavroAnimator.AddEventsToAnimationClip(Clip(name)),
                TavroAnimator.SpeedParameterId
            );
        }
    }

    private Animator Animator => _player.InternalAnimator!;

    private float X => _player.Transform.GetChild(0).LocalPosition.X;

    [Theory]
    [InlineData(AnimationWrapMode.Once, false, "play A, callback A, end A")]
    [InlineData(AnimationWrapMode.Once, true, "play A, callback A, end A, play B, end B")]
    [InlineData(AnimationWrapMode.Loop, false, "play A")]
    [InlineData(AnimationWrapMode.Loop, true, "play A, callback A, end A, play B, end B")]
    [InlineData(AnimationWrapMode.PingPong, false, "play A")]
    [InlineData(AnimationWrapMode.ClampForever, true, "play A, callback A, end A")]
    public void TheWrapModeAndTheQueueDecideWhatFollowsAClip(AnimationWrapMode mode, bool queues, string recorded)
    {
        Make();
        _player.Play(
            "A",
            new Table
            {
                [AnimationParameters.WrapMode] = mode,
                [AnimationParameters.ClipEndedCallback] = (Action<string>)(name => _recorded.Add("callback " + name)),
            }
        );
        _player.Play(queues ? "B" : "", new Table { [AnimationParameters.Queue] = true });
        Frames(50);
        Assert.Equal(recorded, string.Join(", ", _recorded));
    }

    [Fact]
    public void PingPongGoesBackAndForthAndWhatInterruptsItRunsForwards()
    {
        Make();
        _player.Play("A", new Table { [AnimationParameters.WrapMode] = AnimationWrapMode.PingPong });
        foreach (var expected in (float[])[1, 0, 1])
        {
            Frames(4, 0.0625f);
            Frames(12, 0.0625f);
            Assert.Equal(expected, X, 0.01f);
        }

        Frames(4);
        Assert.True(_player.Speed < 0);
        _player.Play("B");
        Frames(5);
        Assert.Equal(0.5f, X, 0.01f);
    }

    [Fact]
    public void DefaultAnimationsTakeTurnsAlsoWhenTheirListShrinks()
    {
        Make(player => (player._playAutomatically, player._defaultAnimations) = (true, [.. _controller.Clips.Take(3)]));
        Frames(15);
        _player.SetIdleAnimations((List<string?>)["C"]);
        Frames(10);
        Assert.Equal("play A, end A, play B, end B, play C", string.Join(", ", _recorded));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADefaultAnimationPlaysAlthoughTheAnimatorComesLater(bool isBelow)
    {
        var holder = new SceneObject("Actor");
        holder.SetActive(false);
        _player = holder.AddComponent<TavroAnimator>(player =>
            player._defaultAnimations = [.. _controller.Clips.Take(2)]
        );
        _player.RegisterObserver(this);
        var body = isBelow ? new SceneObject("Body", holder.Transform) : holder;
        new SceneObject("Root", body.Transform);
        body.AddComponent<Animator>(animator => animator.Controller = _controller);
        holder.SetActive(true);
        Frames(3);
        Assert.Equal(["play A"], _recorded);
        Assert.True(_player.IsPlaying("A"));
    }

    [Fact]
    public void AStoppedAnimatorHoldsItsPoseAndPlaysAgain()
    {
        Make();
        _player.Play("A");
        Frames(3);
        _player.Stop();
        Frames(3);
        Assert.Equal(0.3f, X, 0.01f);
        _player.Play("B");
        Frames(6);
        Assert.Equal(0.6f, X, 0.01f);
    }

    [Fact]
    public void AddedClipsTakeFreeSlotsUntilNoneIsLeft()
    {
        Make();
        _player.AddAnimationClip(Clip("One"));
        _player.AddAnimationClip(Clip("Two", 2));
        _player.AddAnimationClip(Clip("Three"));
        Assert.Contains(Logged, static line => line.Contains("All 2 run-time clip slots"));
        _player.RemoveAnimationClip("One");
        _player.PlayAnimationClip(Clip("Four", 4), autoAddMissingClips: true);
        Frames(12);
        Assert.Equal(("play Custom000, end Custom000", 4), (string.Join(", ", _recorded), X));
        _player.Play("Two");
        Frames(12);
        Assert.Equal(2, X);
    }

    [Theory]
    [InlineData(false, 0.9f)]
    [InlineData(true, 0.6f)]
    public void AFigureKeepsMovingWhileItsClipsChange(bool hasOverrides, float expected)
    {
        Make();
        if (hasOverrides)
        {
            _player.SetAnimationController(new AnimationOverrideController(_controller));
        }

        _player.Play("A");
        Frames(3);
        _player.AddAnimationClip(Clip("One"));
        Frames(3);
        _player.RemoveAnimationClip("One");
        Frames(3);
        Assert.Equal(expected, X, 0.01f);
    }

    [Fact]
    public void AnAnimationThatFadesOutDoesNotEndTheNextOne()
    {
        Make();
        _player.Play("A");
        Frames(8);
        _player.Play(
            "B",
            new Table { [AnimationParameters.Crossfade] = true, [AnimationParameters.CrossfadeDuration] = 0.5f }
        );
        Frames(8);
        Assert.Equal("play A, end A, play B", string.Join(", ", _recorded));
        Frames(4);
        Assert.Equal("play A, end A, play B, end B", string.Join(", ", _recorded));
    }

    [Fact]
    public void AnEndCallbackCanPlayTheNextAnimation()
    {
        Make(player => (player._playAutomatically, player._defaultAnimations) = (true, [_controller.Clips[2]]));
        var next = (Action<string>)(_ => _player.Play("B"));
        _player.Play("A", new Table { [AnimationParameters.ClipEndedCallback] = next });
        Frames(15);
        Assert.Equal("play C, end C, play A, end A, play B", string.Join(", ", _recorded));
        Frames(10);
        Assert.Equal("play C, end C, play A, end A, play B, end B, play C", string.Join(", ", _recorded));
    }

    [Theory]
    [InlineData(false, "B", "play C, end C, play A, end A, play B")]
    [InlineData(false, null, "play C, end C, play A, end A")]
    [InlineData(true, "B", "play C, end C, play A, end A, play B")]
    [InlineData(true, null, "play C, end C, play A, end A")]
    public void WhoHearsOfTheEndDecidesWhatFollows(bool observes, string? next, string recorded)
    {
        Make(player => (player._playAutomatically, player._defaultAnimations) = (true, [_controller.Clips[2]]));
        var parameters = new Table();
        if (observes)
        {
            _react = name => React(name, "end A");
        }
        else
        {
            parameters[AnimationParameters.ClipEndedCallback] = (Action<string>)(name => React(name, "A"));
        }

        _player.Play("A", parameters);
        Frames(15);
        Assert.Equal(recorded, string.Join(", ", _recorded));
        Assert.Equal(next is not null, _player.IsPlaying());

        void React(string name, string expected)
        {
            if (name != expected)
            {
                return;
            }

            _react = null;
            if (next is null)
            {
                _player.Stop();
            }
            else
            {
                _player.Play(next);
            }
        }
    }

    [Theory]
    [InlineData("end A", "C", "B")]
    [InlineData("end A", null, "B")]
    [InlineData("play B", "C", "C")]
    [InlineData("play B", null, null)]
    public void APlayedAnimationGivesWayOnlyToWhoHearsOfIt(string heard, string? next, string? shown)
    {
        Make();
        _player.Play("A");
        Frames(3);
        _react = line =>
        {
            if (line == heard && next is null)
            {
                _player.Stop();
            }
            else if (line == heard)
            {
                _player.Play(next);
            }
        };
        _player.Play("B");
        Frames(3);
        Assert.Equal(shown is not null, _player.IsPlaying());
        Assert.True(_player.IsPlaying(shown ?? "A"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnAnimatorDestroyedInItsOwnEventHarmsNothing(bool byBehaviour)
    {
        State("A")
            .AddBehaviour<AnimatorMoment>(static moment => moment._normalizedTime = 0.5f)
            .AddBehaviour<AnimatorStateEventInvoker>();
        var doomed = Make();
        var other = Make();
        void Destroy(string name) => EngineObject.DestroyNow(doomed.SceneObject);
        doomed.InternalAnimator!.GetBehaviour<AnimatorMoment>()!.Triggered += (_, _) => Destroy("");
        doomed.Play(
            byBehaviour ? "A" : "B",
            new Table { [AnimationParameters.ClipEndedCallback] = (Action<string>)Destroy }
        );
        other.Play("C", new Table { [AnimationParameters.Speed] = 0.5f });
        Frames(15);
        Assert.True(doomed.IsDestroyed);
        Assert.Contains(_recorded, static line => line.StartsWith("destroyed"));
        Assert.Equal(0.75f, X, 0.001f);
        Assert.Empty(Logged);
    }

    [Fact]
    public void TransitionMomentsComeOncePerStayAndTheAssetFirst()
    {
        var asset = DataAsset.Create<ScriptableAnimatorStateEvent>();
        asset.Invoked += _ => _recorded.Add("asset");
        State("A")
            .AddBehaviour<AnimatorStateEventInvoker>(invoker =>
                (invoker._id, invoker._flags, invoker._stateEnteredEvent) = (
                    "Door",
                    (StateCallbackFlags)(2 | 4 | 256 | 512),
                    asset
                )
            );
        Make();
        var invoker = AnimatorBehaviour.Find<AnimatorStateEventInvoker>(Animator, "DOOR")!;
        invoker.StateEntered += (_, _) => _recorded.Add("entered");
        invoker.StateTransitionInEnded += (_, _) => _recorded.Add("in");
        invoker.StateTransitionOutStarted += (_, _) => _recorded.Add("out");
        invoker.StateExited += (_, _) => _recorded.Add("exited");
        _player.AddAnimationClip(Clip("Rebinds"));
        Animator.CrossFade("A", 0.25f);
        Frames(2);
        Assert.Equal(["asset", "entered"], _recorded);
        Frames(3);
        Animator.CrossFade("B", 0.25f);
        Frames(4);
        Assert.Equal(["asset", "entered", "in", "out", "exited"], _recorded);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHandlerHearsItsStateFromTheFirstEntryOn(bool isBelow)
    {
        _controller
            .Layers[0]
            .States[0]
            .AddBehaviour<AnimatorStateEventInvoker>(static invoker =>
                (invoker._id, invoker._flags) = ("Idle", (StateCallbackFlags)~0)
            );
        var holder = new SceneObject("Actor");
        holder.SetActive(false);
        var body = isBelow ? new SceneObject("Body", holder.Transform) : holder;
        var handler = holder.AddComponent<Handler>(static handler =>
            (handler._behaviourID, handler._flags) = ("idle", (StateCallbackFlags)(2 | 4 | 8 | 16 | 32))
        );
        handler._recorded = _recorded;
        handler._animator = body.AddComponent<Animator>(animator => animator.Controller = _controller);
        holder.SetActive(true);
        Frames(2);
        handler._animator.Play("A");
        Frame();
        Assert.Equal("entered updated moved ik updated moved ik exited", string.Join(' ', _recorded));

        _recorded.Clear();
        handler._animator.Controller = new AnimationController("Other");
        handler._animator.Controller = _controller;
        Frame();
        Assert.Equal("entered updated moved ik", string.Join(' ', _recorded));

        _recorded.Clear();
        handler.IsEnabled = false;
        handler.Animator = body.GetComponent<Animator>();
        EngineObject.DestroyNow(handler);
        Frame();
        Assert.Empty(_recorded);
    }

    [Theory]
    [InlineData(1, false, 1, "0 1 2 3 4", 4)]
    [InlineData(2, false, 1, "0 2 4", 4)]
    [InlineData(2, true, 1, "0", 4)]
    [InlineData(1, false, -1, "", 0)]
    public void AMomentComesInItsLoops(int interval, bool isOneShot, float speed, string loops, int looped)
    {
        _controller
            .AddState("Round", new AnimationClip("Round", 1, isLooping: true))
            .AddBehaviour<AnimatorMoment>(moment =>
                (moment._normalizedTime, moment._iterationInterval, moment._isOneShot) = (0.5f, interval, isOneShot)
            );
        Make();
        var (moment, count) = (Animator.GetBehaviour<AnimatorMoment>()!, 0);
        moment.Triggered += (_, _) => _recorded.Add($"{moment.Iteration}");
        moment.Looped += (_, _) => count++;
        Animator.Speed = speed;
        Animator.Play("Round");
        Frames(48);
        Assert.Equal((loops, looped), (string.Join(' ', _recorded), count));
    }

    [Fact]
    public void ModifiersAndRandomEventsActWhenTheirStateIsEntered()
    {
        var events = Enumerable
            .Range(0, 3)
            .Select(number =>
                (ScriptableEvent?)
                    DataAsset.Create<ScriptableAnimatorStateEvent>(asset =>
                        asset.Invoked += _ => _recorded.Add($"{number}")
                    )
            )
            .ToList();
        State("A")
            .AddBehaviour<IntParameterRandomizer>(static dice =>
                (dice._flags, dice._parameter, dice._minValue, dice._maxValue) = (
                    StateCallbackFlags.StateEnter,
                    new("Dice"),
                    1,
                    3
                )
            )
            .AddBehaviour<ResetTriggerModifier>(static reset =>
                (reset._flags, reset._resetAllTriggers) = (StateCallbackFlags.StateEnter, true)
            )
            .AddBehaviour<RandomScriptableEventInvoker>(random =>
                (random._flags, random._events) = (StateCallbackFlags.StateEnter, events)
            );
        Make();
        Animator.Play("A");
        _recorded.Clear();

        // The controller's other animators draw for themselves.
        Make();
        var values = new SortedSet<int>();
        for (var i = 0; i < 30; i++)
        {
            Animator.SetTrigger("B");
            Animator.Play("A");
            Assert.False(Animator.GetBool("B"));
            values.Add(Animator.GetInteger("Dice"));
        }

        Assert.Equal([1, 2, 3], values);
        Assert.Equal(
            Enumerable.Repeat("012", 10),
            _recorded.Chunk(3).Select(static round => string.Concat(round.Order()))
        );
    }

    [Fact]
    public void APeriodicTriggerKeepsToItsIntervalsOfScaledTime()
    {
        State("A")
            .AddBehaviour<AnimatorStateEventInvoker>(static invoker => invoker._flags = StateCallbackFlags.StateEnter);
        Make();
        var times = new List<float>();
        Animator.GetBehaviour<AnimatorStateEventInvoker>()!.StateEntered += (_, _) => times.Add(Time.Now);
        _player.AddComponent<PeriodicTrigger>(trigger =>
            (trigger._animators, trigger._parameter, trigger._minInterval, trigger._maxInterval) = (
                [Animator],
                new("A"),
                2,
                4
            )
        );
        Time.Scale = 0.5f;
        Frames(400);
        Assert.InRange(times.Count, 5, 10);
        Assert.All(times.Zip(times.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 2, 4.06f));
    }

    [Fact]
    public void OverridesStackInTheOrderOfTheirPushesHoweverTheyLoad()
    {
        Make();
        var overrides = _player.AddComponent<AnimatorClipOverrides>(own => own._animator = Animator);
        var (first, additive, full) = (Register("A", false), Register("B", true), Register("C", false));
        additive.LoadAsync();
        Await(() => additive.Asset != null);
        overrides.PushOverrides(first);
        overrides.PushOverrides(additive);
        Assert.Equal("B", Replaced());
        Await(() => first.Asset != null);
        Assert.Equal("AB", Replaced());

        var missing = new AnimatorClipOverridesAssetReference("Kit/Missing");
        overrides.PushOverrides(missing);
        Await(() => missing.Load!.IsDone);
        Assert.Same(missing, overrides.PopOverrides());
        overrides.PushOverrides(full);
        var abandoned = full.Load!;
        overrides.PopOverrides();
        Await(() => abandoned.IsDone);
        Assert.Equal("AB", Replaced());

        overrides.PushOverrides(full);
        Await(() => full.Asset != null);
        Assert.Equal("C", Replaced());
        overrides.Clear();
        Assert.Equal("", Replaced());
        Assert.Null(overrides.PopOverrides());

        string Replaced() =>
            string.Concat(
                AnimationClipBindingList
                    .Of((AnimationOverrideController)Animator.Controller!)
                    .Where(static pair => pair.Value != null)
                    .Select(static pair => pair.Key.Name)
            );

        AnimatorClipOverridesAssetReference Register(string clip, bool isAdditive)
        {
            Resources.Register(
                "Kit/" + clip,
                () =>
                    DataAsset.Create<AnimatorClipOverridesAsset>(asset =>
                        (asset._controller, asset._isAdditive) = (
                            new(_controller) { [clip] = Clip("Other") },
                            isAdditive
                        )
                    )
            );
            return new("Kit/" + clip);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACopyBeginsWithoutTheOverridesOfTheOriginal(bool hasOtherController)
    {
        Make();
        Resources.Register("Kit/Controller", static () => new AnimationController("Other"));
        Resources.Register(
            "Kit/Clips",
            () =>
                DataAsset.Create<AnimatorClipOverridesAsset>(asset =>
                    asset._controller = new(_controller) { ["A"] = Clip("Other", reach: 5) }
                )
        );
        if (hasOtherController)
        {
            var controllers = _player.AddComponent<AnimationControllerOverrides>(own => own._animator = Animator);
            controllers.PushOverrides(new("Kit/Controller"));
            Await(() => Animator.Controller!.Name == "Other");
        }
        else
        {
            var clips = _player.AddComponent<AnimatorClipOverrides>(own => own._animator = Animator);
            var reference = new AnimatorClipOverridesAssetReference("Kit/Clips");
            clips.PushOverrides(reference);
            Await(() => reference.Asset != null);
        }

        _player.AddAnimationClip(Clip("B", reach: 3));
        var original = _player.SceneObject;
        _player = SceneObject.Copy(_player);
        EngineObject.DestroyNow(original);
        _player.Play("A");
        Frames(6);
        Assert.Equal(0.6f, X, 0.01f);
    }

    [Fact]
    public void APoppedControllerGivesWayToTheOneBefore()
    {
        Make();
        var before = Animator.Controller;
        Resources.Register("Kit/Controller", static () => new AnimationController("Other"));
        var overrides = _player.AddComponent<AnimationControllerOverrides>(own => own._animator = Animator);
        overrides.PushOverrides(new("Kit/Controller"));
        Await(() => Animator.Controller!.Name == "Other");
        overrides.PopOverrides();
        Assert.Same(before, Animator.Controller);
    }

    private sealed class Handler : AnimatorStateEventHandler
    {
        internal List<string> _recorded = [];

        protected override void OnStateEntered(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments) =>
            _recorded.Add("entered");

        protected override void OnStateExited(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments) =>
            _recorded.Add("exited");

        protected override void OnStateInverseKinematics(
            IAnimatorBehaviour sender,
            IAnimatorStateEventArgs arguments
        ) => _recorded.Add("ik");

        protected override void OnStateMoved(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments) =>
            _recorded.Add("moved");

        protected override void OnStateUpdated(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments) =>
            _recorded.Add("updated");

        protected override void OnStateMachineEntered(
            IAnimatorBehaviour sender,
            IAnimatorStateMachineEventArgs arguments
        ) => _recorded.Add("machine entered");

        protected override void OnStateMachineExited(
            IAnimatorBehaviour sender,
            IAnimatorStateMachineEventArgs arguments
        ) => _recorded.Add("machine exited");
    }

    void IObserver.OnNotify(ISubject subject, object? args)
    {
        var notification = (Notification)args!;
        var what = notification.Key switch
        {
            TavroAnimator.OnPlayAnimation => "play",
            TavroAnimator.OnAnimationEnded => "end",
            _ => "destroyed",
        };
        _recorded.Add($"{what} {notification.Args[1]}");
        _react?.Invoke(_recorded[^1]);
    }

    private static AnimationClip Clip(string name, float reach = 1) =>
        new AnimationClip(name, 1).Move("Root", (0, Vector3.Zero), (1, Vector3.UnitX * reach));

    private AnimationState State(string name) => _controller.Layers[0].States.First(state => state.Name == name);

    private TavroAnimator Make(Action<TavroAnimator>? author = null)
    {
        var holder = new SceneObject("Actor");
        new SceneObject("Root", holder.Transform);
        holder.AddComponent<Animator>(animator => animator.Controller = _controller);
        return _player = holder.AddComponent<TavroAnimator>(player =>
        {
            player._playAutomatically = false;
            player.RegisterObserver(this);
            author?.Invoke(player);
        });
    }
}
