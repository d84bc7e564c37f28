using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Notified by the activity when the system cancels a touch, as it does for a resting palm.</summary>
public sealed class ActivityTouchEventProxy : JavaProxy
{
    private static readonly ActivityTouchEventProxy s_instance = new();

    static ActivityTouchEventProxy()
    {
        using var activity = JavaObject.CurrentActivity;
        activity?.Set("mTouchEventProxy", s_instance);
    }

    private ActivityTouchEventProxy()
        : base("com.tavro.platforms.android.ActivityTouchEventProxy") { }

    public static event Action? TouchCancelled;

    public static bool IsPalmRejectionEnabled { get; set; } = true;

    /// <summary>Whether the program handled the event.</summary>
    public bool OnTouchCancelled()
    {
        if (!IsPalmRejectionEnabled)
        {
            return false;
        }

        TouchCancelled?.Invoke();
        return true;
    }
}
