using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A state machine. It runs its current state each frame and, once that state is done, changes to the next state that
/// it names.
/// </summary>
public class Context : SubjectObserver
{
    private static int s_nextContextId;

    internal List<State> States = [];

    /// <summary>Whether editing tools show the current state; the game does not read this.</summary>
    internal bool ShowStateInEditor;

    private bool _isEnding;

    /// <summary>The state that was requested while the current one was ending.</summary>
    private string? _requestedStateId;

    /// <summary>Whether all state machines are paused. The global pause sets it.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>This machine's number in order of creation.</summary>
    public int ContextID { get; private set; }

    /// <summary>Setting it neither ends nor begins a state; <see cref="SetCurrentState"/> does.</summary>
    [field: NotStored]
    public State? CurrentState { get; set; }

    [field: NotStored]
    public string? PreviousStateId { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        AssignContextToAllStates();
        ContextID = s_nextContextId++;
    }

    protected override void Update()
    {
        base.Update();
        if (IsPaused || CurrentState == null)
        {
            return;
        }

        if (CurrentState.IsDone)
        {
            SetCurrentState(CurrentState.GetNextStateId());
        }

        if (CurrentState != null)
        {
            CurrentState.UpdateState();
        }
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        if (!IsPaused && CurrentState != null)
        {
            CurrentState.AfterFrameUpdateState();
        }
    }

    /// <summary>
    /// Sets this machine as the context of all its states, and removes null and destroyed entries from the list.
    /// </summary>
    public virtual void AssignContextToAllStates()
    {
        States.RemoveAll(static state => state == null);
        foreach (var state in States)
        {
            state.AssignContext(this);
        }
    }

    public virtual State? GetState(string? stateId)
    {
        foreach (var state in States)
        {
            if (state != null && state.StateId == stateId)
            {
                return state;
            }
        }

        return null;
    }

    /// <summary>
    /// Ends the current state and begins the one with the given id, which may be the same. If no state has that id,
    /// none is current afterwards. A state that is requested while the current one ends comes instead.
    /// </summary>
    public virtual void SetCurrentState(string? stateId)
    {
        if (_isEnding)
        {
            _requestedStateId = stateId;
            return;
        }

        var ended = CurrentState;
        if (ended != null)
        {
            End(ended);
            PreviousStateId = ended.StateId;
        }

        if (_requestedStateId is { } requested)
        {
            _requestedStateId = null;
            stateId = GetState(requested) == null ? stateId : requested;
        }

        CurrentState = GetState(stateId);
        if (CurrentState != null)
        {
            CurrentState.OnBegin();
        }
    }

    private void End(State state)
    {
        (_isEnding, _requestedStateId) = (true, null);
        try
        {
            state.OnEnd();
        }
        finally
        {
            _isEnding = false;
        }
    }
}
