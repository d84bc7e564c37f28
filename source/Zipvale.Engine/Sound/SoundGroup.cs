namespace Zipvale.Engine;

/// <summary>
/// Sounds that pause together. While anybody pauses the group, its sounds stand still, and new ones wait.
/// </summary>
public sealed class SoundGroup
{
    private readonly HashSet<object> _pausedBy = [];

    public bool IsPaused => _pausedBy.Count > 0;

    /// <summary>Pauses the group on somebody's behalf, or ends that pause; the pauses of others remain.</summary>
    public void SetPaused(bool isPaused, object by)
    {
        lock (Mixer.Gate)
        {
            _ = isPaused ? _pausedBy.Add(by) : _pausedBy.Remove(by);
        }
    }
}
