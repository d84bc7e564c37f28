using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps observers, each once, and notifies them in the order in which they registered.</summary>
public class BaseSubject : ISubject
{
    public BaseSubject() => Subject = this;

    /// <summary>Creates a subject whose notifications name another subject as their source.</summary>
    public BaseSubject(ISubject subject) => Subject = subject;

    public ISubject Subject { get; }

    public List<IObserver> ObserverList { get; } = [];

    public virtual void RegisterObserver(IObserver observer)
    {
        if (!ObserverList.Contains(observer))
        {
            ObserverList.Add(observer);
        }
    }

    public virtual void UnregisterObserver(IObserver observer) => ObserverList.Remove(observer);

    /// <summary>
    /// Notifies the observers, including those that are registered meanwhile. If one unregisters itself meanwhile, the
    /// one after it is skipped.
    /// </summary>
    public virtual void NotifyObservers(object? args)
    {
        for (var i = 0; i < ObserverList.Count; i++)
        {
            var observer = ObserverList[i];
            if (observer is EngineObject { IsDestroyed: true })
            {
                ObserverList.RemoveAt(i--);
                continue;
            }

            observer.OnNotify(Subject, args);
        }
    }
}
