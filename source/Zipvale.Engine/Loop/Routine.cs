using System.Collections;

namespace Zipvale.Engine;

/// <summary>
/// A coroutine: steps that run over several frames. A step can yield what the next one waits for: a wait, an
/// <see cref="AsyncOperation"/>, another routine, or steps to run first. After null, the next step runs when routines
/// run again: usually in the next frame, but still in this one if an `Update` has just started the routine.
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private object? _wait;
    private float _wakeTime;

    internal Routine(Component? owner, IEnumerator steps, string? name)
    {
        Owner = owner;
        Name = name;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended the routine, or null. It is already logged.</summary>
    public Exception? Error { get; private set; }

    internal Component? Owner { get; }

    internal string? Name { get; }

    internal bool WaitsForEndOfFrame => _wait is WaitForEndOfFrame;

    public void Stop() => IsDone = true;

    /// <summary>Runs the next step if it is due.</summary>
    internal void Advance()
    {
        try
        {
            if (IsDone || MustWait())
            {
                return;
            }
        }
        catch (Exception exception)
        {
            Fail(exception);
            return;
        }

        Step();
    }

    internal void Step()
    {
        object? over = null;
        while (!IsDone)
        {
            var steps = _steps.Peek();
            bool goesOn;
            try
            {
                goesOn = steps.MoveNext();
            }
            catch (Exception exception)
            {
                Fail(exception);
                return;
            }

            if (!goesOn)
            {
                over = _steps.Pop();
                IsDone |= _steps.Count == 0;
                continue;
            }

            // Steps that yield the same finished operation again continue in the next frame, or the loop might not end.
            var next = ReferenceEquals(steps.Current, over) ? null : steps.Current;
            if (next is IEnumerator inner)
            {
                _steps.Push(inner);
                continue;
            }

            Await(next);
            // Waiting for a completed operation costs no frame.
            if (next is not (AsyncOperation { IsDone: true } or Routine { IsDone: true }))
            {
                return;
            }

            over = next;
        }
    }

    private void Fail(Exception exception)
    {
        (IsDone, Error) = (true, exception);
        Log.Exception(exception, Owner);
        Routines.ReportFailure(Owner);
    }

    private void Await(object? wait)
    {
        _wait = wait;
        _wakeTime = wait switch
        {
            WaitForSeconds scaled => Time.Now + scaled.Seconds,
            WaitForUnscaledSeconds unscaled => Time.UnscaledNow + unscaled.Seconds,
            _ => 0,
        };
    }

    private bool MustWait() =>
        _wait switch
        {
            WaitForSeconds => Time.Now < _wakeTime,
            WaitForUnscaledSeconds => Time.UnscaledNow < _wakeTime,
            AsyncOperation operation => !operation.IsDone,
            Routine routine => !routine.IsDone,
            IWait wait => wait.KeepWaiting,
            _ => false,
        };
}
