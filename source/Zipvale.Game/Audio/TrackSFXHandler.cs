using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Starts and ends the loops that a track plays during the whole race.</summary>
public class TrackSFXHandler : Component
{
    internal List<MultiLoopingSFXController> _sfx = [];

    public void Initialize() => _sfx.ForEach(static loop => loop.Init());

    public void CleanUp() => _sfx.ForEach(static loop => loop.End());
}
