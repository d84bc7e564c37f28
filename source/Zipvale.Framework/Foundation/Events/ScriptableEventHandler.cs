using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Invokes its responses whenever an event asset is raised, while active.</summary>
public abstract class ScriptableEventHandler<T> : Component
{
    internal ScriptableEvent<T>? _event;
    internal List<Action<T>> _response = [];

    public ScriptableEvent<T>? Event
    {
        get => _event;
        set => SetEvent(value);
    }

    /// <summary>
    /// Listens to another event at once, also while inactive: activating then adds a second subscription.
    /// </summary>
    public void SetEvent(ScriptableEvent<T>? scriptableEvent)
    {
        Unsubscribe();
        _event = scriptableEvent;
        Subscribe();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Subscribe();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Unsubscribe();
    }

    protected void OnEventInvoked(T arguments)
    {
        if (IsDestroyed)
        {
            // Its event was set while it was inactive, so nothing has unsubscribed it.
            Unsubscribe();
            return;
        }

        // A copy, because a response may remove itself or add others.
        using var responses = TemporaryList<Action<T>>.Of(_response);
        foreach (var response in responses.Items)
        {
            response(arguments);
        }
    }

    private void Subscribe()
    {
        if (_event != null)
        {
            _event.Invoked += OnEventInvoked;
        }
    }

    private void Unsubscribe()
    {
        if (_event != null)
        {
            // Twice, if the event was set while the handler was inactive.
            _event.Invoked -= OnEventInvoked;
            _event.Invoked -= OnEventInvoked;
        }
    }
}
