using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A component that can be observed and observes others.</summary>
public class SubjectObserver : Subject, IObserver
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

    protected virtual void RegisterSubjectsList() => Register(this, SubjectsList);

    internal static void Register(IObserver observer, List<Subject> subjects)
    {
        foreach (var subject in subjects)
        {
            if (subject != null)
            {
                subject.RegisterObserver(observer);
            }
        }
    }
}
