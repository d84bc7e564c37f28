namespace Zipvale.Engine;

/// <summary>
/// Raises events so that an exception in a listener is logged, and stops neither the other listeners nor the caller.
/// </summary>
public static class Listeners
{
    public static void Notify(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    public static void Notify<T>(Action<T>? listeners, T argument)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(argument);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    /// <summary>
    /// Notifies the listeners of a value that has changed. If one of them changes it again, all have been notified of
    /// the latest value by then, and the others are not notified of this one any more.
    /// </summary>
    /// <param name="current">Reads the value from its owner.</param>
    public static void NotifyOfChange<TOwner, T>(Action<T>? listeners, T value, TOwner owner, Func<TOwner, T> current)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (!EqualityComparer<T>.Default.Equals(current(owner), value))
            {
                return;
            }

            Notify(listener, value);
        }
    }

    public static void Notify<T1, T2>(Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(first, second);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }
}
