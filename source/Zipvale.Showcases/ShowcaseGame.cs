using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>Gives showcases what the game's start would have brought, on a fast device unless a tier was asked for.</summary>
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
