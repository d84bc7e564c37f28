/*
 * Checks that work repeated in each frame stays off the managed heap once it has warmed up. A test
 * prepares its objects first and passes one step to AssertAllocatesNothing, which runs it 100
 * times unmeasured and 100 times measured. A single byte allocated on the test's own thread fails
 * it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

/// <summary>Code that runs every frame must not allocate memory.</summary>
public class AllocationTests : WorldTest
{
    private class Ear : SubjectObserver;

    private static void AssertAllocatesNothing(Action step)
    {
        // Lets one-time setup happen and collections reach their lasting size before the counting
        // starts.
        for (var i = 0; i < 100; i++)
        {
            step();
        }

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            step();
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void AStateMachineThatChangesItsStateEachFrame()
    {
        var machine = new SceneObject("machine");
        // The state names itself as its successor, so a single state is enough for a change in
        // each step.
        var state = machine.AddComponent<State>(state => state.StateId = state.NextStateID = "A");
        machine.AddComponent<Context>(context => context.States = [state]).SetCurrentState("A");
        AssertAllocatesNothing(() =>
        {
            state.IsDone = true;
            Frame();
        });
    }

    [Fact]
    public void TimersAndDelayedCalls()
    {
        var timer = new Timer(0.15f);
        using var auto = new AutoTimer(0.15f);
        auto.Completed += static timer => timer.Start();
        auto.Start();
        // Created once outside the step, so the delegate itself does not count.
        Action callback = static () => { };
        // Stays pending throughout, beside the short calls that come and go.
        DelayCall.BySeconds(1000, callback);
        AssertAllocatesNothing(() =>
        {
            Frame();
            timer.Update();
            timer.Resume();
            DelayCall.BySeconds(0.15f, callback, "tag");
            DelayCall.ByOneFrame(callback);
        });
    }

    [Fact]
    public void Notifications()
    {
        var subject = new SceneObject("subject").AddComponent<Ear>();
        subject.RegisterObserver(new SceneObject("observer").AddComponent<Ear>());
        AssertAllocatesNothing(() => subject.NotifyObservers("args"));
    }

    [Fact]
    public void PooledObjects()
    {
        var pool = new SceneObject("pool").AddComponent<SceneObjectPool>();
        pool.Template = new SceneObject("wheel", typeof(Ear));
        AssertAllocatesNothing(() =>
        {
            var wheel = pool.Get();
            Frame();
            pool.Release(wheel);
        });
    }
}
