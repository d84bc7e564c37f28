/*
 * Checks when routines run, what they wait for and what stops them. Say builds a routine that logs
 * its word with a number before its first wait and after each one. Steps returns the log and
 * empties it, so each comparison covers what happened since the last. The routines belong to an
 * Owner component, whose object must be active for them to run.
 */
using System.Collections;

namespace Zipvale.Engine.Tests.Loop;

public class RoutineTests : WorldTest
{
    private class Owner : Component;

    private readonly List<string> _steps = [];
    private readonly Owner _owner;

    public RoutineTests() => _owner = new SceneObject("owner").AddComponent<Owner>();

    private IEnumerator Say(string word, params object?[] waits)
    {
        _steps.Add(word + 0);
        for (var i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            _steps.Add(word + (i + 1));
        }
    }

    private string Steps()
    {
        var steps = string.Join(" ", _steps);
        _steps.Clear();
        return steps;
    }

    [Fact]
    public void TheFirstStretchRunsAtOnceAndTheOthersFrameByFrame()
    {
        _owner.StartRoutine(Say("a", null, null));
        // The brackets matter: a bare null would be taken for the whole array of waits and not for
        // one wait.
        _owner.StartRoutine(Say("b", [null]));
        Assert.Equal("a0 b0", Steps());
        Frame();
        Assert.Equal("a1 b1", Steps());
        Frame();
        Assert.Equal("a2", Steps());
        Frame();
        Assert.Equal("", Steps());
    }

    [Fact]
    public void ARoutineWaitsForWhatItYields()
    {
        var operation = new AsyncOperation();
        var inner = _owner.StartRoutine(Say("i", new WaitForSeconds(0.15f)));
        // The waits are another routine, an operation, a nested enumerator and the end of the
        // frame, in that order.
        _owner.StartRoutine(Say("a", inner, operation, Say("n", [null]), WaitForEndOfFrame.Instance));
        Assert.Equal("i0 a0", Steps());
        Frame();
        Assert.Equal("", Steps());
        Frame();
        // The 0.15 seconds are over in the second frame, and the waiting routine goes on in the
        // same frame as the one it waited for.
        Assert.Equal("i1 a1", Steps());
        Frame();
        operation.Complete();
        Frame();
        Assert.Equal("a2 n0", Steps());
        Frame();
        // The end of the frame comes in the frame that reached it, so a4 needs no further one.
        Assert.Equal("n1 a3 a4", Steps());
    }

    [Fact]
    public void AWaiterOnAStoppedRoutineGoesOnLater()
    {
        var inner = _owner.StartRoutine(Say("i", null, null, null));
        _owner.StartRoutine(Say("a", inner));
        Steps();
        inner.Stop();
        // Stop does not run the waiter itself. It goes on in the next frame, or it would hang for
        // good.
        Assert.Equal("", Steps());
        Frame();
        Assert.Equal("a1", Steps());
    }

    [Fact]
    public void RoutinesEndWithTheirObjectsActivity()
    {
        _owner.StartRoutine(Say("a", null, null));
        _owner.SceneObject.SetActive(false);
        Frame();
        _owner.SceneObject.SetActive(true);
        Frame();
        Assert.Equal("a0", Steps());

        _owner.StartRoutine(Say("b", null, null));
        _owner.SceneObject.SetActive(false);
        // Switching off and on without a frame between must end the routine too, so the state at
        // the next frame is not enough to go by.
        _owner.SceneObject.SetActive(true);
        Frame();
        Assert.Equal("b0", Steps());

        _owner.SceneObject.SetActive(false);
        // Starting on an inactive object throws nothing: it logs one message and returns a routine
        // that is already done.
        Assert.True(_owner.StartRoutine(Say("b")).IsDone);
        Assert.Single(Logged);
    }

    [Fact]
    public void InnerStepsMayStopTheirRoutine()
    {
        Routine? routine = null;
        routine = _owner.StartRoutine(Say("a", StopLater()));
        Frame();
        Frame();
        Assert.Equal("a0", Steps());

        IEnumerator StopLater()
        {
            // The first stretch runs inside StartRoutine, before the variable is assigned. This
            // wait puts off its use until it is set.
            yield return null;
            routine!.Stop();
        }
    }

    [Fact]
    public void NamedRoutinesStopTogether()
    {
        _owner.StartRoutine("fade", Say("a", [null]));
        _owner.StartRoutine("fade", Say("b", [null]));
        _owner.StartRoutine("other", Say("c", [null]));
        _owner.StopRoutines("fade");
        Frame();
        Assert.Equal("a0 b0 c0 c1", Steps());
    }
}
