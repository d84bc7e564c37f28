using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The game's music, and the ears with which a scene is heard.</summary>
public sealed class AudioService : ZVLService
{
    internal AudioListener _audioListener = null!;

    public AudioListener AudioListener => _audioListener;
}
