using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A routine that can be stopped from outside and, when pausable, waits during the global pause. A nested routine that
/// it has yielded runs on in both cases.
/// </summary>
public sealed class StoppableRoutine : IEnumerator
{
    private readonly IEnumerator _enumerator;
    private readonly bool _isPausable;
    private bool _stop;

    /// <summary>Starts the routine on the component at once.</summary>
    public StoppableRoutine(Component component, IEnumerator enumerator, bool isPausable = true)
    {
        _enumerator = enumerator;
        _isPausable = isPausable;
        component.StartRoutine(this);
    }

    /// <summary>
    /// What the routine yielded last. During the pause this is yielded again in every step, so a timed wait starts
    /// over.
    /// </summary>
    public object? Current => _enumerator.Current;

    /// <summary>Stops the routine. A nested routine that it has yielded still runs to its end.</summary>
    public void Stop() => _stop = true;

    public bool MoveNext() => !_stop && (_isPausable && PauseManager.Instance.IsPaused || _enumerator.MoveNext());

    public void Reset() => _enumerator.Reset();
}
