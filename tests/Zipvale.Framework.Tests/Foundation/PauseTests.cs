/*
 * Checks pausing and what hangs on it: behaviours, registered listeners, animations, tweens and
 * routines. PauseManager.Instance is the shared switch. The callbacks record its IsPaused value as
 * they run, which reveals whether they come before or after the state changes. Handlers attached
 * to its static events are removed again within the test. The routine tests use Steps, which
 * records its progress between waits, and compare that record before and after resuming.
 */
using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class PauseTests : WorldTest
{
    private readonly List<string> _recorded = [];

    private class Sleeper : PausableBehaviour
    {
        /// <summary>
        /// May be null, as it is assigned after the component has been added; callbacks arriving
        /// before that record nothing.
        /// </summary>
        public List<string>? Recorded;

        protected override void OnPaused() => Recorded?.Add("pause " + PauseManager.Instance.IsPaused);

        protected override void OnResumed() => Recorded?.Add("resume " + PauseManager.Instance.IsPaused);
    }

    private sealed class Listener(List<string> recorded) : IPausable
    {
        public void OnPause() => recorded.Add("listener pauses " + PauseManager.Instance.IsPaused);

        public void OnResume() => recorded.Add("listener resumes " + PauseManager.Instance.IsPaused);
    }

    private sealed class Leaver(Action<Leaver> leave) : IPausable
    {
        /// <summary>
        /// Set after construction, because the component wraps this object and so cannot exist
        /// before it.
        /// </summary>
        public PausableComponent? Component;

        public void OnPause() => leave(this);

        public void OnResume() { }
    }

    [Fact]
    public void ThePauseIsReportedOnceBeforeItCountsAndItsEndAfterwards()
    {
        var sleeper = new SceneObject("sleeper").AddComponent<Sleeper>();
        sleeper.Recorded = _recorded;
        var listener = new PausableComponent(new Listener(_recorded));
        PauseManager.Instance.Register(listener);
        // Not paused yet, so this has no effect. The second Pause below is ignored likewise.
        PauseManager.Instance.Resume();
        PauseManager.Instance.Pause();
        PauseManager.Instance.Pause();
        Assert.True(Context.IsPaused);
        PauseManager.Instance.Resume();
        // Behaviours hear of a pause before the state is set, listeners after. Resuming mirrors
        // this: listeners are told while the state is still set, behaviours once it is cleared.
        Assert.Equal(["pause False", "listener pauses True", "listener resumes True", "resume False"], _recorded);

        PauseManager.Instance.Unregister(listener);
        PauseManager.Instance.Pause();
        // The unregistered listener is silent, so the pause adds one entry, from the sleeper.
        // Disabled now, the sleeper misses the resume, which makes 4 + 1 = 5.
        sleeper.IsEnabled = false;
        PauseManager.Instance.Resume();
        Assert.Equal(5, _recorded.Count);
    }

    [Fact]
    public void AHandlerMayPauseAgainOrUnregister()
    {
        var listener = new PausableComponent(new Listener(_recorded));
        var leaving = new PausableComponent(
            new Leaver(static leaver => PauseManager.Instance.Unregister(leaver.Component!))
        );
        ((Leaver)leaving.PausableObj).Component = leaving;
        // Registered ahead of the listener, so its removal in the middle of the round would show
        // if it made the next one be skipped.
        PauseManager.Instance.Register(leaving);
        PauseManager.Instance.Register(listener);
        // A second registration of the same component must not lead to double notification.
        PauseManager.Instance.Register(listener);
        PauseManager.Paused += PauseManager.Instance.Pause;
        // Pausing from within Paused changes nothing, but from within Resumed it starts a new
        // pause before the resume has been passed on to everyone. The sleeper therefore records a
        // second pause and no resume.
        PauseManager.Resumed += PauseManager.Instance.Pause;
        var sleeper = new SceneObject("sleeper").AddComponent<Sleeper>();
        sleeper.Recorded = _recorded;

        PauseManager.Instance.Pause();
        PauseManager.Instance.Resume();

        // These events are static, so handlers left on them would act in later tests.
        PauseManager.Paused -= PauseManager.Instance.Pause;
        PauseManager.Resumed -= PauseManager.Instance.Pause;
        PauseManager.Instance.Unregister(listener);
        Assert.True(PauseManager.Instance.IsPaused);
        Assert.Equal(
            ["pause False", "listener pauses True", "listener resumes True", "pause False", "listener pauses True"],
            _recorded
        );
    }

    [Fact]
    public void AHandlerThatFailsKeepsNothingFromPausingAndResuming()
    {
        var broken = new PausableComponent(new Leaver(static _ => throw new InvalidOperationException("listener")));
        var listener = new PausableComponent(new Listener(_recorded));
        // The failing listener comes before the working one, and Fail is attached before the
        // sleeper exists, so a failure that stopped the round would cost entries. The expected
        // record equals that of a pause without failures.
        PauseManager.Instance.Register(broken);
        PauseManager.Instance.Register(listener);
        PauseManager.Paused += Fail;
        PauseManager.Resumed += Fail;
        var sleeper = new SceneObject("sleeper").AddComponent<Sleeper>();
        sleeper.Recorded = _recorded;

        PauseManager.Instance.Pause();
        PauseManager.Instance.Resume();

        PauseManager.Paused -= Fail;
        PauseManager.Resumed -= Fail;
        PauseManager.Instance.Unregister(broken);
        PauseManager.Instance.Unregister(listener);
        Assert.Equal(["pause False", "listener pauses True", "listener resumes True", "resume False"], _recorded);

        static void Fail() => throw new InvalidOperationException("handler");
    }

    [Fact]
    public void PlayingAnimationsAndTweensStandStill()
    {
        AnimationPauseHandler.Initialize();
        TweenPauseHandler.Initialize();
        var clip = new AnimationClip("spin", 10);
        ClipPlayer MakePlayer() => new SceneObject("player").AddComponent<ClipPlayer>(player => player.Clips.Add(clip));
        // Three cases: one playing throughout, one disabled before the pause, and one destroyed
        // during it.
        var (playing, idle, gone) = (MakePlayer(), MakePlayer(), MakePlayer());
        playing.Play();
        gone.Play();
        idle.IsEnabled = false;
        var value = 0f;
        Tweens.Float(() => value, to => value = to, 1, 1);
        Frame();
        PauseManager.Instance.Pause();
        // Destroyed while held by the pause, so resuming must cope with a player that is gone.
        EngineObject.DestroyNow(gone);
        var before = value;
        Frame();
        // A copy made during the pause must not stay paused after the resume.
        var copy = SceneObject.Copy(playing);
        Assert.Equal((true, before), (playing.IsPaused, value));
        PauseManager.Instance.Resume();
        Frame();
        // Resuming releases the playing one and the copy, but must not enable the player that was
        // already disabled.
        Assert.Equal((false, false, false), (playing.IsPaused, copy.IsPaused, idle.IsEnabled));
        Assert.True(value > before);
        Assert.Empty(Logged);
    }

    private IEnumerator Steps(params object?[] waits)
    {
        for (var i = 0; i < waits.Length; i++)
        {
            // Runs before the wait is handed over, so a routine held at its first wait has
            // recorded "0" and one without waits records just "end".
            _recorded.Add($"{i}");
            yield return waits[i];
        }

        _recorded.Add("end");
    }

    [Fact]
    public void ARoutineWaitsOutThePause()
    {
        // One instance serves two waits in a row, so it must be reusable.
        var wait = new WaitIfPaused(waitForEndOfFrame: true);
        var owner = new SceneObject("owner").AddComponent<Sleeper>();
        PauseManager.Instance.Pause();
        // A plain routine runs up to its first wait even though the pause is on. The wait itself
        // is what holds it there.
        owner.StartRoutine(Steps(wait, wait));
        Frame();
        Assert.Equal(["0"], _recorded);
        PauseManager.Instance.Resume();
        Frame();
        Frame();
        Assert.Equal(["0", "1", "end"], _recorded);
    }

    private static IEnumerator OneFrame()
    {
        yield return null;
    }

    [Fact]
    public void APausableRoutineStandsStillWhateverItWaitsFor()
    {
        var owner = new SceneObject("owner").AddComponent<Sleeper>();
        // Factories, not ready values, since an operation or a nested routine must begin in its
        // own round. The bare OneFrame hands over an enumerator that has not been started.
        Func<object?>[] waits =
        [
            () => null,
            () => new AsyncOperation(),
            () => owner.StartRoutine(OneFrame()),
            OneFrame,
            () => new WaitForSeconds(0.05f),
        ];
        foreach (var make in waits)
        {
            _recorded.Clear();
            var wait = make();
            owner.StartStoppableRoutine(Steps(wait));
            PauseManager.Instance.Pause();
            (wait as AsyncOperation)?.Complete();
            Frame();
            Frame();
            Assert.Equal(["0"], _recorded);
            PauseManager.Instance.Resume();
            // After the resume the routine must still get to its end, so a wait that ran out
            // during the pause may not be lost.
            Frame();
            Frame();
            Assert.Equal(["0", "end"], _recorded);
        }
    }

    [Fact]
    public void AStoppableRoutineEndsAlsoDuringThePause()
    {
        var owner = new SceneObject("owner").AddComponent<Sleeper>();
        PauseManager.Instance.Pause();
        // Started during the pause and stopped at once. It has no waits, so had it gone on it
        // would have added an "end" of its own to the record.
        owner.StartStoppableRoutine(Steps([])).Stop();
        // The brackets matter: a bare null would be taken as the array itself, and Steps would
        // fail on its length.
        owner.StartStoppableRoutine(Steps([null]), isPausable: false);
        Frame();
        PauseManager.Instance.Resume();
        Frame();
        Assert.Equal(["0", "end"], _recorded);
    }
}
