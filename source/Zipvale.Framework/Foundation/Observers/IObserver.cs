namespace Zipvale.Framework;

/// <summary>Is told what happens to the subjects with which it is registered.</summary>
public interface IObserver
{
    void OnNotify(ISubject subject, object? args);
}
