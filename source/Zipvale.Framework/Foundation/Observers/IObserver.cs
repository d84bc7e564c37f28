namespace Zipvale.Framework;

/// <summary>Notified by the subjects with which it is registered.</summary>
public interface IObserver
{
    void OnNotify(ISubject subject, object? args);
}
