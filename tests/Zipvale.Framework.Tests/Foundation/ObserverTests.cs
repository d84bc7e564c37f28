/*
 * Checks how subjects notify their observers while the list changes, after an observer is
 * destroyed, and when subjects are listed on the observer. Ear is a component that can play both
 * roles. Make gives it a handler that records its name with the argument and then runs an optional
 * action, which the tests use to register or unregister in the middle of a notification.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class ObserverTests : WorldTest
{
    private readonly List<string> _recorded = [];

    private class Ear : SubjectObserver
    {
        public Action<Ear, object?>? Heard;

        public override void OnNotify(ISubject subject, object? args) => Heard?.Invoke(this, args);
    }

    private Ear Make(string name, Action? then = null)
    {
        var ear = new SceneObject(name).AddComponent<Ear>();
        ear.Heard = (_, args) =>
        {
            // A null argument adds nothing, so the name stands alone in the record.
            _recorded.Add(name + args);
            then?.Invoke();
        };
        return ear;
    }

    [Fact]
    public void ObserversAreNotifiedOnceInOrderAndTheListMayChangeMeanwhile()
    {
        var subject = new BaseSubject();
        var late = Make("d");
        // Declared first because the action passed to Make has to refer to the observer it belongs
        // to.
        Ear b = null!;
        b = Make("b", () => subject.UnregisterObserver(b));
        var a = Make("a", () => subject.RegisterObserver(late));
        // a is registered twice but must be notified once.
        foreach (var ear in (Ear[])[a, a, b, Make("c")])
        {
            subject.RegisterObserver(ear);
        }

        // The list starts as a, b, c. During the first round a appends d, which is still reached,
        // and b removes itself. The second round finds a, c, d, and registering d again changes
        // nothing.
        subject.NotifyObservers(1);
        subject.NotifyObservers(2);
        // The observer after a removed one is skipped in that notification.
        Assert.Equal(["a1", "b1", "d1", "a2", "c2", "d2"], _recorded);
    }

    [Fact]
    public void DestroyedObserversAreForgotten()
    {
        var subject = Make("subject");
        var gone = Make("a");
        subject.RegisterObserver(gone);
        subject.RegisterObserver(Make("b"));
        EngineObject.DestroyNow(gone);
        subject.NotifyObservers(null);
        Assert.Equal(["b"], _recorded);
        // Notifying also drops the destroyed observer from the list, leaving b.
        Assert.Single(subject.BaseSubject.ObserverList);
    }

    [Fact]
    public void ListedSubjectsAreObservedFromTheStart()
    {
        var (gone, subject, observer) = (Make("gone"), Make("subject"), Make("observer"));
        // Filled before the first frame, in which the observer registers with its listed subjects.
        // The destroyed and the null entry must be passed over without a log entry.
        observer.SubjectsList.AddRange([gone, null!, subject]);
        EngineObject.DestroyNow(gone);
        Frame();
        subject.NotifyObservers(null);
        Assert.Equal(["observer"], _recorded);
        Assert.Empty(Logged);
    }
}
