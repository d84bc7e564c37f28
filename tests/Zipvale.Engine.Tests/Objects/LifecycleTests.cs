using System.Numerics;

namespace Zipvale.Engine.Tests.Objects;

public class LifecycleTests : WorldTest
{
    private static readonly List<string> s_calls = [];

    public LifecycleTests() => s_calls.Clear();

    private class Recorder : Component
    {
        internal string _word = "";

        protected override void OnCreate() => Record("create");

        protected override void OnActivated() => Record("activate");

        protected override void Start() => Record("start");

        protected override void Update() => Record("update");

        protected override void AfterFrameUpdate() => Record("late");

        protected override void OnDeactivated() => Record("deactivate");

        protected override void OnDestroyed() => Record("destroy");

        private void Record(string hook) => s_calls.Add($"{_word} {hook}");
    }

    private static SceneObject Make(string word, Transform? parent = null)
    {
        var made = new SceneObject(word, parent);
        made.AddComponent<Recorder>(recorder => recorder._word = word);
        return made;
    }

    private static string Calls()
    {
        var calls = string.Join(", ", s_calls);
        s_calls.Clear();
        return calls;
    }

    [Fact]
    public void HooksComeInTheirOrder()
    {
        var made = Make("a");
        Assert.Equal("a create, a activate", Calls());
        Frame();
        Assert.Equal("a start, a update, a late", Calls());
        EngineObject.Destroy(made);
        Assert.True(made != null);
        Frame();
        Assert.Equal("a update, a late, a deactivate, a destroy", Calls());
        Assert.True(made == null);
        Assert.Throws<DestroyedObjectException>(() => made!.Transform);
    }

    [Fact]
    public void NothingRunsBelowAnInactiveParentUntilItIsSwitchedOn()
    {
        var parent = Make("parent");
        parent.SetActive(false);
        Calls();
        var child = Make("child", parent.Transform);
        Frame();
        Assert.Equal("", Calls());

        parent.SetActive(true);
        Assert.Equal("parent activate, child create, child activate", Calls());

        child.SetActive(false);
        parent.SetActive(false);
        parent.SetActive(true);
        Assert.Equal("child deactivate, parent deactivate, parent activate", Calls());
        Assert.False(child.IsActive);
    }

    [Fact]
    public void ObjectsNeverCreatedAreNotTornDown()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        Make("child", parent.Transform);
        EngineObject.DestroyNow(parent);
        Assert.Equal("", Calls());
    }

    private class Thrower : Component
    {
        protected override void Update() => throw new InvalidOperationException("oops");
    }

    [Fact]
    public void AFailingHookEndsNeitherTheFrameNorTheComponent()
    {
        new SceneObject("bad", typeof(Thrower));
        Make("good");
        Calls();
        Frame();
        Frame();
        Assert.Equal("good start, good update, good late, good update, good late", Calls());
        Assert.Equal(2, Logged.Count(line => line.Contains("oops") && line.Contains("bad (Thrower)")));
    }

    private class Spawner : Component
    {
        protected override void Update()
        {
            if (Make("born") is var born && s_calls.Count > 6)
            {
                EngineObject.DestroyNow(born);
                EngineObject.DestroyNow(SceneObject);
            }
        }
    }

    [Fact]
    public void ObjectsComeAndGoWhileTheFrameRuns()
    {
        new SceneObject("spawner", typeof(Spawner));
        Frame();
        Assert.Equal("born create, born activate", Calls());
        Frame();
        Assert.Equal("born start, born create, born activate, born update, born late", Calls());
    }

    private class Linked : Component
    {
        internal SceneObject? _inner;
        internal SceneObject? _outer;
        internal List<Linked> _list = [];
        internal int[] _numbers = [];
        internal Part _part = new();
        private int _state;

        protected override void Update() => _state++;

        public int State => _state;

        [Serializable]
        internal class Part
        {
            public Transform? Place;
            public string Name = "";
        }
    }

    [Fact]
    public void AComponentHasItsObjectWhenItsValuesAreSetButRunsOnlyAfterwards()
    {
        var holder = new SceneObject("Holder");
        var hooks = 0;
        var camera = holder.AddComponent<Counting>(component =>
        {
            component.Awake = () => hooks++;
            Assert.Same(holder, component.SceneObject);
            Assert.NotNull(component.GetComponent<BoxCollider>());
            (component.IsEnabled, component.IsEnabled) = (false, true);
            Assert.Equal(0, hooks);
        });
        Assert.Equal((1, true), (hooks, camera.IsActiveAndEnabled));
    }

    [Requires(typeof(BoxCollider))]
    private sealed class Counting : Component
    {
        public Action Awake = null!;

        protected override void OnCreate() => Awake();
    }

    [Fact]
    public void ACopyRefersToItself()
    {
        var outer = new SceneObject("outer");
        var root = new SceneObject("root");
        var child = new SceneObject("child", root.Transform);
        var linked = root.AddComponent<Linked>();
        linked._inner = child;
        linked._outer = outer;
        linked._list.Add(linked);
        linked._numbers = [1, 2];
        linked._part = new Linked.Part { Place = child.Transform, Name = "part" };
        root.Transform.LocalPosition = new(1, 2, 3);
        Frame();

        var copy = SceneObject.Copy(linked);
        Assert.Equal("root(Copy)", copy.Name);
        Assert.Same(copy.Transform.GetChild(0).SceneObject, copy._inner);
        Assert.Same(outer, copy._outer);
        Assert.Same(copy, Assert.Single(copy._list));
        Assert.NotSame(linked._numbers, copy._numbers);
        Assert.Equal([1, 2], copy._numbers);
        Assert.Same(copy.Transform.GetChild(0), copy._part.Place);
        Assert.Equal("part", copy._part.Name);
        Assert.Equal(new(1, 2, 3), copy.Transform.Position);
        Assert.Equal(0, copy.State);
    }

    private class Bell : Component
    {
        internal List<Action<string>> _responses = [];

        public string Heard { get; private set; } = "";

        public void Ring(string word) => Heard += word;

        public void Press() => _responses.ForEach(response => response("!"));
    }

    [Fact]
    public void TheCallbacksOfACopyActOnTheCopy()
    {
        var other = new SceneObject("other").AddComponent<Bell>();
        var bell = new SceneObject("bell").AddComponent<Bell>();
        foreach (var target in (Bell[])[bell, other])
        {
            var word = target.Name;
            bell._responses.Add(target.Ring);
            bell._responses.Add(mark => target.Ring(word + mark));
        }

        var copy = SceneObject.Copy(bell);
        copy.Press();
        Assert.Equal(("", "!bell!", "!other!"), (bell.Heard, copy.Heard, other.Heard));
    }

    [Fact]
    public void TheCallbacksOfACopyShareTheirOwnCapturedVariables()
    {
        var bell = new SceneObject("bell").AddComponent<Bell>();
        var (count, responses) = (0, bell._responses);
        responses.Add(_ => count++);
        responses.Add(mark => bell.Ring($"{mark}{count} of {responses.Count}"));

        var copy = SceneObject.Copy(bell);
        copy.Press();
        copy.Press();
        bell.Press();
        Assert.Equal(("!1 of 2", "!1 of 2!2 of 2"), (bell.Heard, copy.Heard));
    }

    private class Compass : Component
    {
        public Vector3 BornAt { get; private set; }

        protected override void OnCreate() => BornAt = Transform.Position;
    }

    [Fact]
    public void ACopyStandsAtItsPlaceWhenItsHooksRun()
    {
        var parent = new SceneObject("parent").Transform;
        parent.Position = new(10, 0, 0);
        var copy = SceneObject.Copy(new SceneObject("a", typeof(Compass)), new(1, 2, 3), Quaternion.Identity, parent);
        Assert.Equal(new(1, 2, 3), copy.GetComponent<Compass>()!.BornAt);
        Assert.Equal(new(-9, 2, 3), copy.Transform.LocalPosition);
    }

    private class Meddler : Component
    {
        public Action? Activated { get; set; }

        public Action? Deactivated { get; set; }

        protected override void OnActivated() => Activated?.Invoke();

        protected override void OnDeactivated() => Deactivated?.Invoke();
    }

    [Fact]
    public void WhatAHookMovesElsewhereRunsThereOrNot()
    {
        var (on, off, parent) = (new SceneObject("on"), new SceneObject("off"), new SceneObject("parent"));
        off.SetActive(false);
        parent.SetActive(false);
        var child = Make("child", new SceneObject("between", parent.Transform).Transform);
        parent.AddComponent<Meddler>(meddler =>
        {
            meddler.Activated = () => child.Transform.Parent = on.Transform;
            meddler.Deactivated = () => child.Transform.Parent = off.Transform;
        });

        parent.SetActive(true);
        Frame();
        Assert.Equal("child create, child activate, child start, child update, child late", Calls());

        child.Transform.Parent = parent.Transform;
        parent.SetActive(false);
        Frame();
        Assert.Equal("child deactivate", Calls());
    }

    [Fact]
    public void WhatLastHooksCreateEndsToo()
    {
        var scene = Scenes.Create("closing");
        Scenes.SetActive(scene);
        var parent = new SceneObject("parent");
        new SceneObject("child", parent.Transform).AddComponent<Meddler>(meddler =>
            meddler.Deactivated = () =>
            {
                parent.AddComponent<Recorder>();
                Make("sibling", parent.Transform);
                Make("root");
            }
        );
        Scenes.Unload(scene);
        Frame();
        Assert.Equal(3, Calls().Split("destroy").Length - 1);
        Frame();
        Assert.Equal("", Calls());
    }

    private class Phoenix : Component
    {
        protected override void OnDestroyed() => new SceneObject("phoenix", typeof(Phoenix));
    }

    [Fact]
    public void ASceneClosesEvenIfItsObjectsAlwaysComeBack()
    {
        var scene = Scenes.Create("closing");
        Scenes.SetActive(scene);
        new SceneObject("phoenix", typeof(Phoenix));
        var unload = Scenes.Unload(scene);
        Frame();
        Assert.True(unload.IsDone);
    }
}
