using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class TransitionTests : WorldTest
{
    private readonly Transform _subject;
    private readonly List<string> _recorded = [];

    public TransitionTests() => _subject = new SceneObject("Sign").Transform;

    [Fact]
    public void ARelativeMoveAddsItsWayEachTime()
    {
        var move = Make<MoveTransitionAsset>(move =>
            (move._target, move._isRelative, move._duration) = (new Vector3(10, 0, 0), true, 0.2f)
        );
        for (var run = 1; run <= 2; run++)
        {
            move.StartTransition();
            Frames(4);
            Assert.Equal(10 * run, _subject.LocalPosition.X);
        }

        Assert.Equal(["started", "completed", "started", "completed"], _recorded);
    }

    [Fact]
    public void AStoppedMoveStaysHalfWayAndACompletedOneArrives()
    {
        var move = Make<MoveTransitionAsset>(move =>
            (move._target, move._easeType, move._duration) = (new Vector3(10, 0, 0), Ease.Linear, 0.4f)
        );
        move.StartTransition();
        Frames(2);
        move.StopTransition();
        Frames(3);
        Assert.Equal(5, _subject.LocalPosition.X, 3);

        move.StartTransition();
        move.CompleteTransition();
        Assert.Equal(10, _subject.LocalPosition.X);
        Assert.Equal(["started", "stopped", "started", "completed"], _recorded);
    }

    [Theory]
    [InlineData(3, false, "started completed stopped")]
    [InlineData(-1, false, "started stopped")]
    [InlineData(3, true, "started completed")]
    [InlineData(-1, true, "started completed")]
    public void APulseThatIsEndedLeavesTheSizeThatItFound(int count, bool completes, string recorded)
    {
        var pulse = Make<PulseTransitionAsset>(pulse =>
            (pulse._target, pulse._pulseCount, pulse._duration) = (new Vector3(2), count, 0.2f)
        );
        pulse.StartTransition();
        Frame();
        Assert.Equal(1.75f, _subject.LocalScale.X, 3);
        if (completes)
        {
            pulse.CompleteTransition();
        }
        else
        {
            pulse.StopTransition();
        }

        Frames(2);
        Assert.Equal(Vector3.One, _subject.LocalScale);
        Assert.Equal(recorded, string.Join(' ', _recorded));
    }

    [Fact]
    public void StoppingAPulseThatNeverRanChangesNothing()
    {
        _subject.LocalScale = new Vector3(3);
        Make<PulseTransitionAsset>(static _ => { }).StopTransition();
        Assert.Equal(new Vector3(3), _subject.LocalScale);
    }

    [Fact]
    public void APulseSwellsAsOftenAsItShould()
    {
        var pulse = Make<PulseTransitionAsset>(pulse =>
        {
            (pulse._target, pulse._pulseCount) = (new Vector3(2), 2);
            (pulse._duration, pulse._pulseInterval) = (0.1f, 0.1f);
        });
        pulse.StartTransition();
        var sizes = new List<float>();
        for (var i = 0; i < 8; i++)
        {
            Frame();
            sizes.Add(MathF.Round(_subject.LocalScale.X, 2));
        }

        Assert.Equal(2, sizes.Count(static size => size == 2));
        Assert.Equal(1, sizes[^1]);
        Assert.Equal(["started", "completed"], _recorded);
    }

    [Fact]
    public void AnElementReportsItsArrivalButNotWhenItWasStopped()
    {
        var grow = DataAsset.Create<ScaleTransitionAsset>(grow =>
            (grow._target, grow._duration) = (new Vector3(2), 0.2f)
        );
        var shrink = DataAsset.Create<ScaleTransitionAsset>(shrink =>
            (shrink._target, shrink._duration) = (Vector3.Zero, 0.2f)
        );
        var holder = new SceneObject("Element");
        holder.SetActive(false);
        var element = holder.AddComponent<UIElementBehaviour>(element =>
            (element._showTransition, element._hideTransition) = (grow, shrink)
        );
        element.Shown += _ => _recorded.Add("shown");
        element.Hidden += _ => _recorded.Add("hidden");
        element.Show();
        element.Hide();
        holder.SetActive(true);
        Frames(4);
        Assert.Equal(["shown"], _recorded);
        Assert.Equal(new Vector3(2), holder.Transform.LocalScale);

        element.Hide();
        Frame();
        element.Show();
        Frames(4);
        Assert.Equal(["shown", "shown"], _recorded);
        Assert.Null(grow.Subject);
    }

    [Fact]
    public void TheRegistryFindsElementsInAnyCaseAndHidesEachOnce()
    {
        var service = new UIService();
        var (map, cards) = (Element("Map"), Element("Cards"));
        service.Add(map);
        service.Add(map);
        service.Add(cards);
        Assert.Same(map, service.Get("mAP"));
        Assert.Null(service.Get("Shop"));

        service.HideAllExcept([cards]);
        Assert.Equal(["Map"], _recorded);
        service.Remove(map);
        Assert.Equal([map, cards], service.GetAllRegisteredElements());

        UIElementBehaviour Element(string id)
        {
            var element = new SceneObject(id).AddComponent<UIElementBehaviour>(element =>
            {
                element._id = id;
                element._hideTransition = DataAsset.Create<ScaleTransitionAsset>();
            });
            element.HideTransitionStarted += () => _recorded.Add(id);
            return element;
        }
    }

    private T Make<T>(Action<T> author)
        where T : TransitionAsset, new()
    {
        var transition = DataAsset.Create(author);
        transition.Subject = _subject;
        transition.Started += _ => _recorded.Add("started");
        transition.Stopped += _ => _recorded.Add("stopped");
        transition.Completed += _ => _recorded.Add("completed");
        return transition;
    }
}
