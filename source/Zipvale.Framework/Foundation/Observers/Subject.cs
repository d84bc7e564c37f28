/*
 * Forwards registration and notification to a BaseSubject, created on first use, that names this
 * component as the source.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A component that others can observe.</summary>
public class Subject : Component, ISubject
{
    private BaseSubject? _baseSubject;

    public BaseSubject BaseSubject => _baseSubject ??= new BaseSubject(this);

    public virtual void RegisterObserver(IObserver observer) => BaseSubject.RegisterObserver(observer);

    public virtual void NotifyObservers(object? args) => BaseSubject.NotifyObservers(args);

    public virtual void UnregisterObserver(IObserver observer) => BaseSubject.UnregisterObserver(observer);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Lets go of all observers; a later registration would start with a new, empty
        // BaseSubject.
        _baseSubject = null;
    }
}
