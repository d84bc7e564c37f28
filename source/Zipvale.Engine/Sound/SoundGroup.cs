namespace Zipvale.Engine;

/// <summary>
/// Sounds that pause together. While anybody pauses the group, its sounds stand still, and new ones wait.
/// </summary>
public sealed class SoundGroup
{
    private readonly HashSet<object> _pausedBy = [];

    public bool IsPaused => _pausedBy.Count > 0;

    /// <summary>
    /// Pauses the group on somebody's behalf, or ends that pause; the pauses of others remain. Returns whether this has
    /// changed <see cref="IsPaused"/>.
    /// </summary>
    public bool SetPaused(bool isPaused, object by)
    {
        lock (Mixer.Gate)
        {
            var wasPaused = IsPaused;
            _ = isPaused ? _pausedBy.Add(by) : _pausedBy.Remove(by);
            return IsPaused != wasPaused;
        }
    }
}
