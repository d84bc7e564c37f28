/*
 * Exercises a state machine by recording what its states do and comparing the steps as text. The
 * constructor builds one machine with two states called A and one called B, and starts it in A.
 * Each test then sets flags or handlers, lets frames pass through the Steps helper and reads what
 * was recorded since the last call. Beginning and ending happen within SetCurrentState itself,
 * whereas a state marked as done is left in the next frame.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class StateTests : WorldTest
{
    private readonly List<string> _steps = [];
    private readonly Context _context;

    private class Step : State
    {
        public List<string>? Steps;

        public override void OnBegin()
        {
            base.OnBegin();
            Steps?.Add(StateId + " begins");
        }

        public override void OnEnd()
        {
            base.OnEnd();
            Steps?.Add(StateId + " ends");
        }

        public override void UpdateState() => Steps?.Add(StateId + " runs");

        public override void AfterFrameUpdateState() => Steps?.Add(StateId + " late");
    }

    public StateTests()
    {
        var machine = new SceneObject("machine");
        // The ids are chosen for edge cases: A leads to B, B leads to an id that does not exist,
        // and the third state repeats the id A. The query is lazy, so the components are added
        // when the list for the context is built.
        var states = new[] { ("A", "B"), ("B", "nowhere"), ("A", "A") }.Select(ids =>
            machine.AddComponent<Step>(step =>
            {
                (step.StateId, step.NextStateID) = ids;
                step.Steps = _steps;
            })
        );
        // The leading null stands for an empty slot, which the context has to drop.
        _context = machine.AddComponent<Context>(context => context.States = [null!, .. states]);
        _context.SetCurrentState("A");
    }

    /// <summary>
    /// Runs the frames, then returns and clears the record, so that steps taken between two calls
    /// belong to the later one.
    /// </summary>
    private string Steps(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            Frame();
        }

        var steps = string.Join(", ", _steps);
        _steps.Clear();
        return steps;
    }

    [Fact]
    public void ADoneStateHandsOverInTheNextFrame()
    {
        // A began in the constructor, and that entry is still waiting in the record.
        Assert.Equal("A begins, A runs, A late", Steps());
        var ends = 0;
        _context.CurrentState!.OnStateDone = () => ends++;
        _context.CurrentState.IsDone = true;
        Assert.Equal("A ends, B begins, B runs, B late", Steps());
        Assert.Equal("A", _context.PreviousStateId);

        _context.CurrentState.IsDone = true;
        // No state is called nowhere, so B ends and the machine stays without a state in the
        // remaining frames.
        Assert.Equal("B ends", Steps(3));
        Assert.Null(_context.CurrentState);

        _context.SetCurrentState("A");
        // Asking for the current state restarts it: it ends and begins again at once, before a
        // frame has passed.
        _context.SetCurrentState("A");
        Assert.Equal("A begins, A ends, A begins, A runs, A late", Steps());
        // A has ended twice by now, but the handler ran just once.
        Assert.Equal(1, ends);
    }

    [Fact]
    public void ThePauseHoldsEveryMachine()
    {
        Steps();
        _context.CurrentState!.IsDone = true;
        PauseManager.Instance.Pause();
        // The hand-over is put off and not lost, as it happens in the first frame after the pause.
        Assert.Equal("", Steps(2));
        PauseManager.Instance.Resume();
        Assert.Equal("A ends, B begins, B runs, B late", Steps());
    }

    [Fact]
    public void WhatEndsAStateMayLeaveNone()
    {
        Steps();
        // If leaving A runs this handler, its unknown id leaves no current state in the middle of
        // the switch. The switch to B has to finish all the same.
        _context.CurrentState!.OnStateDone = () => _context.SetCurrentState("nowhere");
        _context.SetCurrentState("B");
        Assert.Equal(("B", "A"), (_context.CurrentState?.StateId, _context.PreviousStateId));
    }

    [Theory]
    [InlineData("A", "A ends, A begins, A runs, A late")]
    [InlineData("B", "A ends, B begins, B runs, B late")]
    public void WhatEndsAStateMayBeginAnother(string next, string steps)
    {
        Steps();
        // The configured successor does not exist, so a state can only come from the handler. Its
        // choice must not be overwritten by this id afterwards, even if it picks the state that
        // just ended.
        _context.CurrentState!.NextStateID = "nowhere";
        _context.CurrentState.OnStateDone = () => _context.SetCurrentState(next);
        _context.CurrentState.IsDone = true;
        Assert.Equal(steps, Steps());
    }

    [Fact]
    public void AStateMayBeLeftAsSoonAsItBegins()
    {
        var (first, second) = (_context.States[0], _context.States[1]);
        // The flag is set while the state is still beginning and must not be reset when that is
        // finished.
        first.OnStateBegin = state => state.IsDone = true;
        _context.SetCurrentState("A");
        Steps();
        Assert.Same(second, _context.CurrentState);

        // The inner switch to B happens during the outer switch to A. When the outer one
        // continues, it must not mark A as running again.
        first.OnStateBegin = _ => _context.SetCurrentState("B");
        _context.SetCurrentState("A");
        Assert.Same(second, _context.CurrentState);
        Assert.Equal((false, true), (first.IsRunning, second.IsRunning));
    }

    [Fact]
    public void EmptySlotsAreDroppedAndStatesKnowTheirMachine()
    {
        Assert.Equal(3, _context.States.Count);
        Assert.All(_context.States, state => Assert.Same(_context, state.CurrentContext));
        // Of the two states called A the first in the list is found.
        Assert.Same(_context.States[0], _context.GetState("A"));
    }

    [Fact]
    public void ADestroyedStateCountsAsNone()
    {
        Steps();
        EngineObject.DestroyNow(_context.CurrentState);
        // The destroyed state neither runs nor raises an exception. It is also not reported as
        // ended when B begins.
        Assert.Equal("", Steps());
        _context.SetCurrentState("B");
        Assert.Equal("B begins, B runs, B late", Steps());
    }
}
