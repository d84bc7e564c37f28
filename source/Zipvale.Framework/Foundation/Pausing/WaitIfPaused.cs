using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A routine that yields this continues as soon as the game is not paused. One instance can be yielded repeatedly.
/// </summary>
public sealed class WaitIfPaused(bool waitForEndOfFrame) : IEnumerator
{
    public object? Current { get; } = waitForEndOfFrame ? WaitForEndOfFrame.Instance : null;

    /// <summary>Whether the game is paused. Does not create the pause manager.</summary>
    public bool ShouldKeepWaiting() => !PauseManager.IsInstanceNull && PauseManager.Instance.IsPaused;

    public bool MoveNext() => ShouldKeepWaiting();

    public void Reset() { }
}
