using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Switches multi-touch off as long as anything needs that, such as a gate or a web page over it, and then restores it.
/// </summary>
internal static class SingleTouch
{
    private static readonly HashSet<object> s_users = [];
    private static bool s_wasMultiTouchEnabled;

    static SingleTouch() => Application.WorldEmptied += s_users.Clear;

    public static void Begin(object user)
    {
        if (s_users.Count == 0)
        {
            s_wasMultiTouchEnabled = Input.IsMultiTouchEnabled;
        }

        s_users.Add(user);
        Input.IsMultiTouchEnabled = false;
    }

    /// <summary>Does nothing if the user has not begun, or has ended already.</summary>
    public static void End(object user)
    {
        if (s_users.Remove(user) && s_users.Count == 0)
        {
            Input.IsMultiTouchEnabled = s_wasMultiTouchEnabled;
        }
    }
}
