using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A component that observes the subjects listed on it.</summary>
public class Observer : Component, IObserver
{
    /// <summary>The subjects to observe; filled by the scene, or by code before <see cref="Start"/>.</summary>
    internal List<Subject> SubjectsList = [];

    public virtual void OnNotify(ISubject subject, object? args) { }

    protected override void Start()
    {
        base.Start();
        RegisterSubjectsList();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SubjectsList.Clear();
    }

    protected virtual void RegisterSubjectsList() => SubjectObserver.Register(this, SubjectsList);
}
