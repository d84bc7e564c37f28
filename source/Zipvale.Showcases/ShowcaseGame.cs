using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// Sets up for showcases what the game's start would provide, with the high quality tier unless another was requested.
/// </summary>
public static class ShowcaseGame
{
    public static void Start()
    {
        if (ApplicationServices.IsInstanceNull)
        {
            Quality.ForcedTier ??= QualityTier.High;
            SceneObject.Copy(Resources.Require<ApplicationServices>(GameServices.Path)).Init();
        }
    }
}
