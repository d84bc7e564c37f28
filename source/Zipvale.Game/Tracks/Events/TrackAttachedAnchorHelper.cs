using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A tool for placing anchors, bound to one key. Pressing the key finds a place, which is kept until the key is
/// released. Kept for other games.
/// </summary>
public sealed class TrackAttachedAnchorHelper(
    Key shortcutKeyCode,
    Func<TrackAttachedAnchorHelper.KeyEvent, TrackAttachedAnchor.TrackAttachedAnchorPosition?>? eventFunction,
    Action<TrackAttachedAnchor, TrackAttachedAnchor.TrackAttachedAnchorPosition?, bool>? appliedFunction,
    string functionName = ""
)
{
    public string FunctionName => functionName;

    public Key ShortcutKeyCode => shortcutKeyCode;

    public bool IsBeingUsed { get; private set; }

    public TrackAttachedAnchor.TrackAttachedAnchorPosition? Output { get; private set; }

    public void ProcessHelperFunction(KeyEvent currentEvent)
    {
        if (currentEvent.IsDown && currentEvent.Key == shortcutKeyCode)
        {
            (Output, IsBeingUsed) = (eventFunction?.Invoke(currentEvent), eventFunction is not null);
        }
    }

    public void CheckFunctionRelease(KeyEvent currentEvent)
    {
        if (!currentEvent.IsDown && currentEvent.Key == shortcutKeyCode)
        {
            (Output, IsBeingUsed) = (null, false);
        }
    }

    public void ApplyFunction(TrackAttachedAnchor? anchor)
    {
        if (anchor != null)
        {
            appliedFunction?.Invoke(anchor, Output, IsBeingUsed);
        }
    }

    /// <summary>A key that went down or up, and where the pointer was.</summary>
    public readonly record struct KeyEvent(Key Key, bool IsDown, Vector2 MousePosition);
}
