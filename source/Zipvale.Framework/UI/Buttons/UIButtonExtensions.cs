namespace Zipvale.Framework;

/// <summary>
/// Checks which notification has come from a button, for observers of several buttons, some of which may be null. Kept
/// for other games.
/// </summary>
public static class UIButtonExtensions
{
    public static bool IsFired(UIButton? self, ISubject subject, object? args) =>
        self != null && self.IsFired(subject, args);

    public static bool IsDown(UIButton? self, ISubject subject, object? args) =>
        self != null && self.IsDown(subject, args);

    public static bool IsUp(UIButton? self, ISubject subject, object? args) => self != null && self.IsUp(subject, args);

    public static bool IsCanceled(UIButton? self, ISubject subject, object? args) =>
        self != null && self.IsCanceled(subject, args);
}
