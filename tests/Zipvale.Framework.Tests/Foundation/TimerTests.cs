/*
 * Compares three timers that differ in who moves them on: one is updated by its caller, one steps
 * itself with each frame, and one waits for its owner's call. Events are written to a shared list,
 * so a single comparison checks their order, values and number. Frames are given in seconds, and a
 * frame without a value lasts 0.1. The last test puts timers and pools into a component and checks
 * that copies do not share them.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class TimerTests : WorldTest
{
    private readonly List<string> _recorded = [];

    /// <summary>
    /// The three handlers leave different texts: the time left, "done" with the overrun, and the
    /// values seen by the final event.
    /// </summary>
    private Timer Make(float time, bool useUnscaledTime = false)
    {
        var timer = new Timer(time, useUnscaledTime);
        timer.OnUpdate += () => _recorded.Add($"{timer.TimeLeft:0.##}");
        timer.OnDone += () => _recorded.Add($"done {timer.DoneTimeOver:0.##}");
        timer.OnTimerDone += done => _recorded.Add($"{done.TimeLeft} {done.Ratio} {done.TimeSpent}");
        return timer;
    }

    /// <summary>
    /// The frame comes first because it sets the time step that Update then reads.
    /// </summary>
    private static void Step(Timer timer, params float[] frames)
    {
        foreach (var seconds in frames)
        {
            Frame(seconds);
            timer.Update();
        }
    }

    [Fact]
    public void CountsDownAndReportsByHowMuchItWentTooFar()
    {
        var timer = Make(0.2f);
        // The timer has not been started, so this step must leave no entry.
        Step(timer, 0.1f);
        timer.Start();
        Assert.Equal(0, timer.Ratio);
        Step(timer, 0.05f, 0.05f, 0.05f, 0.07f, 0.1f);
        // After three steps 0.05 is left, and the step of 0.07 goes 0.02 too far. The final step
        // reports no update, the time left is held at 0, and the extra frame adds nothing.
        Assert.Equal(["0.15", "0.1", "0.05", "done 0.02", "0 1 0.2"], _recorded);
        Assert.True(timer is { IsDone: true, IsStarted: false });

        // Resuming a finished timer starts it again with its full time.
        timer.Resume();
        Assert.True(timer is { IsDone: false, IsStarted: true, TimeLeft: 0.2f, DoneTimeOver: 0 });
    }

    [Fact]
    public void StandsStillForItsOwnPauseForTheGamesPauseAndForStoppedTime()
    {
        var timer = Make(1);
        timer.IsHandlingPauseManager = true;
        timer.Start();
        timer.Pause();
        Step(timer, 0.1f);
        timer.Resume();
        PauseManager.Instance.Pause();
        Step(timer, 0.1f);
        PauseManager.Instance.Resume();
        Time.Scale = 0;
        Step(timer, 0.1f);
        // The two pauses suppress the update event altogether. With stopped time the event still
        // comes, with a step of zero, and leaves the single entry.
        Assert.Equal(["1"], _recorded);

        var unscaled = Make(1, useUnscaledTime: true);
        unscaled.Start();
        Step(unscaled, 0.5f);
        Assert.Equal("0.5", _recorded[^1]);
    }

    [Fact]
    public void StoppingKeepsThePauseAndResettingDoesNot()
    {
        var timer = Make(0);
        // The time passed to Start replaces the one from the constructor.
        timer.Start(1);
        timer.Pause();
        timer.Stop();
        Assert.True(timer is { IsPaused: true, IsStarted: false });
        timer.Reset();
        Assert.False(timer.IsPaused);
        timer.Start(0);
        // A timer without any duration counts as complete, which avoids a division of zero by
        // zero.
        Assert.Equal(1, timer.Ratio);
        Step(timer, 0.1f);
        Assert.Equal(["done 0.1", "0 1 0"], _recorded);
    }

    private AutoTimer MakeAuto(float time)
    {
        var timer = new AutoTimer(time);
        timer.Started += _ => _recorded.Add("started");
        timer.Stopped += _ => _recorded.Add("stopped");
        timer.Paused += _ => _recorded.Add("paused");
        timer.Resumed += _ => _recorded.Add("resumed");
        timer.Updated += ticked => _recorded.Add($"{ticked.TimeRemaining:0.##}");
        timer.Completed += done => _recorded.Add($"completed {done.TimeRemaining:0.##}");
        return timer;
    }

    private static void Frames(params float[] frames) => Array.ForEach(frames, Frame);

    [Fact]
    public void AnAutoTimerStepsItselfBeforeTheComponents()
    {
        using var timer = MakeAuto(0.1f);
        Frame();
        timer.Start();
        Frames(0.04f, 0.04f, 0.04f, 0.04f);
        timer.Resume();
        // Unlike the manual timer, this one reports the remaining time below zero: 0.1 - 3 * 0.04
        // = -0.02. The fourth frame adds nothing, and resuming after completion starts it anew.
        Assert.Equal(["started", "0.06", "0.02", "completed -0.02", "resumed", "started"], _recorded);
        Assert.True(timer is { IsStarted: true, IsCompleted: false, TimeRemaining: 0.1f });

        _recorded.Clear();
        timer.Stop();
        timer.Dispose();
        // Disposing again is allowed, and a later start has no effect, so "stopped" stays the last
        // entry.
        timer.Dispose();
        timer.Start();
        Frame();
        Assert.Equal(["stopped"], _recorded);
        Assert.Equal(0.1f, timer.TimeRemaining);
    }

    [Fact]
    public void AFollowingTimerStartsAnewWhenTheGameGoesOn()
    {
        using var timer = MakeAuto(0.1f);
        timer.IsHandlingPauseManager = true;
        // Setting the flag twice must not subscribe twice, or each pause would be recorded two
        // times.
        timer.IsHandlingPauseManager = true;
        timer.Start();
        PauseManager.Instance.Pause();
        Frames(0.1f, 0.1f);
        PauseManager.Instance.Resume();
        // This frame lasts 0.1 and uses up the whole duration, so the next resume finds a
        // completed timer and restarts it.
        Frame();
        PauseManager.Instance.Pause();
        PauseManager.Instance.Resume();
        Assert.Equal(["started", "paused", "resumed", "completed 0", "paused", "resumed", "started"], _recorded);
    }

    [Fact]
    public void ATimingTimerWaitsForItsOwner()
    {
        using var timer = new TimingTimer(1);
        timer.Start();
        Frame();
        Assert.Equal(0, timer.TimeElapsed);
        // The owner's call adds the step of the current frame, which the frame alone did not do.
        timer.ManagedUpdate();
        Assert.Equal(0.1f, timer.TimeElapsed, 3);
    }

    /// <summary>Lays an egg whenever its timer ends.</summary>
    private class Hen : Component
    {
        public Timer Hunger = new(1);
        public TimingTimer Sleep = new(1);
        public CommandInvoker Commands = new();
        public Pool<string> Eggs = new(static () => "egg");

        protected override void OnCreate()
        {
            base.OnCreate();
            // The handler is attached on creation, so each copy connects its own timer to its own
            // pool. Restarting inside the handler keeps the cycle going.
            Hunger.OnDone += () =>
            {
                Eggs.Create();
                Hunger.Start();
            };
            Hunger.Start();
        }

        protected override void Update()
        {
            base.Update();
            Hunger.Update();
        }
    }

    [Fact]
    public void CopiesHaveTheirOwnTimersAndPools()
    {
        // The shorter time is set before OnCreate starts the timer, so it applies from the first
        // cycle.
        var first = new SceneObject("Hen").AddComponent<Hen>(static hen => hen.Hunger.StartTime = 0.5f);
        List<Hen> hens = [first, SceneObject.Copy(first), SceneObject.Copy(first)];
        // The class name is needed: without it the call would go to the helper above, which would
        // read 40 and 0.0625 as the lengths of two frames.
        WorldTest.Frames(40, 0.0625f);
        // 40 frames of 0.0625 make 2.5 seconds, or five cycles of 0.5. The step is exact in
        // binary, so no rounding shifts a cycle, and a pool shared by the three hens would hold
        // more than five.
        Assert.All(hens, static hen => Assert.Equal(5, hen.Eggs.CountAll));
        Assert.Equal(3, hens.DistinctBy(static hen => hen.Sleep).Count());
        Assert.Equal(3, hens.DistinctBy(static hen => hen.Commands).Count());
    }
}
