using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The optional decoration of a track, and its lens flares.</summary>
public class TrackVFXHandler : Component
{
    internal List<OptionalVFX> _optionalVFX = [];
    internal LensFlareController? _lensFlareController;

    /// <summary>Called before every race.</summary>
    public void Initialize()
    {
        _optionalVFX.ForEach(static effect => effect.Initialize());
        _lensFlareController.OrNull()?.Init();
    }

    public void CleanUp() => _optionalVFX.ForEach(static effect => effect.CleanUp());
}
