using System.Numerics;

namespace Zipvale.Engine.Tests.Animation;

public class AnimatorTests : WorldTest
{
    private readonly List<string> _calls = [];
    private readonly Transform _part;
    private readonly Animator _animator;
    private readonly Listener _listener;

    public AnimatorTests()
    {
        var root = new SceneObject("root");
        _part = new SceneObject("Part", root.Transform).Transform;
        _listener = root.AddComponent<Listener>();
        _listener._calls = _calls;
        _animator = root.AddComponent<Animator>();
    }

    private class Listener : Component
    {
        internal List<string> _calls = [];

        public Action? Ended { get; set; }

        private void OnBegin() => _calls.Add("begin");

        private void OnEnd()
        {
            _calls.Add("end");
            Ended?.Invoke();
        }
    }

    private class Recorder : StateBehaviour
    {
        internal List<string> _calls = [];
        internal string _word = "";

        public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) =>
            _calls.Add($"enter {_word}");

        public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) =>
            _calls.Add($"exit {_word}");
    }

    private class Passer : StateBehaviour
    {
        public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) =>
            animator.CrossFade("far", 1);
    }

    private static AnimationClip Slide(string name, float to, bool isLooping = false) =>
        new AnimationClip(name, 1, isLooping).Move("Part", (0, Vector3.Zero), (1, new Vector3(to, 0, 0)));

    private string Calls()
    {
        var calls = string.Join(", ", _calls);
        _calls.Clear();
        return calls;
    }

    private float X(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Frame();
        }

        return MathF.Round(_part.LocalPosition.X, 3);
    }

    [Fact]
    public void StatesAreEnteredByTriggersAndFadeOver()
    {
        var controller = new AnimationController("walk");
        controller
            .AddState("Rest", Slide("Rest", 0))
            .AddBehaviour<Recorder>(t => (t._calls, t._word) = (_calls, "rest"));
        controller
            .AddTriggeredState("Go", Slide("Go", 10), fade: 0.2f)
            .AddBehaviour<Recorder>(t => (t._calls, t._word) = (_calls, "go"));
        _animator.Controller = controller;
        Assert.Equal(0, X(2));
        Assert.Equal("enter rest", Calls());

        _animator.SetTrigger("Go");
        // One tenth of the clip, half faded in.
        Assert.Equal(0.5f, X(1));
        Assert.Equal("enter go", Calls());
        Assert.True(_animator.GetNextState().IsName("Go"));
        Assert.Equal(2, X(1));
        Assert.Equal("exit rest", Calls());
        Assert.True(_animator.GetCurrentState().IsName("Go"));
        Assert.Equal(10, X(20));

        _animator.SetTrigger("Go");
        Assert.Equal(5.5f, X(1));
        Assert.Equal("enter go", Calls());
    }

    [Fact]
    public void ABehaviourCanFadeOnFromTheStateThatItEnters()
    {
        var controller = new AnimationController("test");
        controller.AddState("still", Slide("still", 0));
        controller.AddState("passing", Slide("passing", 0)).AddBehaviour<Passer>();
        controller.AddState("far", new AnimationClip("far", 1).Move("Part", (0, Vector3.UnitX)));
        _animator.Controller = controller;
        _animator.Play("passing");
        Assert.True(_animator.IsInTransition());
        Assert.InRange(X(5), 0.4f, 0.6f);
    }

    [Fact]
    public void AStateThatFadesInPlaysToItsOwnEnd()
    {
        var controller = new AnimationController("wave");
        var rest = controller.AddState("Rest", Slide("Rest", 0));
        var wave = controller.AddTriggeredState("Wave", Slide("Wave", 10), fade: 0.2f);
        controller.Layers[0].AddTransition(new AnimationTransition(wave, rest) { ExitTime = 1 });
        _animator.Controller = controller;
        _animator.SetTrigger("Wave");
        Assert.Equal(9, X(9));

        // Once more, while the first wave has nearly ended.
        _animator.SetTrigger("Wave");
        X(3);
        Assert.Equal(7, X(4));
        Assert.True(_animator.GetCurrentState().IsName("Wave"));
    }

    [Fact]
    public void SpeedMayTurnBackAndEventsFireBothWays()
    {
        var clip = Slide("Turn", 10).AddEvent("OnBegin", 0).AddEvent("OnEnd", 1);
        var controller = new AnimationController("turn").AddParameter("Speed", AnimatorParameterType.Float, 1);
        controller.AddState("Turn", clip, "Speed");
        _animator.Controller = controller;
        Frame();
        Assert.Equal("begin", Calls());
        Assert.Equal(10, X(12));
        Assert.Equal("end", Calls());
        _animator.SetFloat("Speed", -2);
        Assert.Equal(8, X(1));
        Assert.Equal(0, X(6));
        Assert.Equal("begin", Calls());
    }

    [Fact]
    public void LoopsAreCountedAndNoEventIsMissedInALongFrame()
    {
        var clip = Slide("Loop", 10, isLooping: true).AddEvent("OnBegin", 0).AddEvent("OnEnd", 0.95f);
        var controller = new AnimationController("loop");
        controller.AddState("Loop", clip);
        _animator.Controller = controller;
        _animator.Speed = 25;
        Frame();
        Assert.Equal("begin, begin, begin, end, end", Sorted());
        Assert.Equal(2.5f, _animator.GetCurrentState().NormalizedTime, 3);
        Assert.Equal(5, _part.LocalPosition.X, 2);

        string Sorted() => string.Join(", ", Calls().Split(", ").Order());
    }

    [Fact]
    public void PlayingAStateThatRunsBeginsItAgain()
    {
        var controller = new AnimationController("again");
        controller.AddState("A", Slide("A", 10));
        _animator.Controller = controller;
        Assert.Equal(5, X(5));
        _animator.Play("A");
        Assert.Equal(1, X(1));
        _animator.IsEnabled = false;
        Assert.Equal(1, X(3));
    }

    [Fact]
    public void AnOverrideReplacesOneClipOfTheController()
    {
        var controller = new AnimationController("base");
        controller.AddTriggeredState("Custom000", Slide("Custom000", 1));
        var replaced = new AnimationOverrideController(controller);
        _animator.Controller = replaced;
        replaced["Custom000"] = Slide("New", 100);
        _animator.Rebind();
        _animator.Play("Custom000");
        Assert.Equal(100, X(11));
        Assert.Equal("Custom000", Assert.Single(replaced.Clips).Name);
        replaced["Custom000"] = null;
        _animator.Rebind();
        Assert.Equal(1, X(11));
    }

    [Fact]
    public void AnotherControllerBeginsAtOnceAndFromTheOriginalPose()
    {
        var other = new SceneObject("Other", _animator.Transform).Transform;
        var (first, second) = (new AnimationController("first"), new AnimationController("second"));
        first.AddState("A", Slide("A", 10).AddEvent("OnEnd", 0.35f));
        second.AddState("B", new AnimationClip("B", 1).Move("Other", (0, Vector3.One), (1, Vector3.Zero)));
        _listener.Ended = () => _animator.Controller = second;
        _part.LocalPosition = Vector3.UnitY;
        _animator.Controller = first;
        Assert.Equal(3, X(3));

        Frame();
        Assert.Equal((Vector3.UnitY, Vector3.One), (_part.LocalPosition, other.LocalPosition));
    }

    [Fact]
    public void AClipPlayerPlaysByNameAndStopsAtTheEnd()
    {
        var player = _animator.SceneObject.AddComponent<ClipPlayer>();
        EngineObject.DestroyNow(_animator);
        player.Clips.Add(Slide("Slide", 10));
        Assert.False(player.Play("Missing") || player.Play("Missing"));
        Assert.Equal("Warning: There is no clip Missing to play.", Assert.Single(Logged));
        player.SetSpeed("Slide", 2);
        Assert.True(player.Play("Slide"));
        Assert.Equal(4, X(2));
        player.IsEnabled = false;
        Assert.Equal(4, X(2));
        player.IsEnabled = true;
        Assert.Equal(10, X(4));
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void AnimatorsAllocateNothingInASteadyFrame()
    {
        var controller = new AnimationController("steady");
        controller.AddTriggeredState("A", Slide("A", 10, isLooping: true).AddEvent("OnNobody", 5));
        _animator.Controller = controller;
        X(3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
