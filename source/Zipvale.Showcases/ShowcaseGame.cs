using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>Gives showcases what the game's start would have brought, on a fast device.</summary>
public static class ShowcaseGame
{
    public static void Start()
    {
        if (ApplicationServices.IsInstanceNull)
        {
            (BenchmarkStatistics.LoadScore, BenchmarkStatistics.RenderScore) = (100, 60);
            SceneObject.Copy(Resources.Require<ApplicationServices>(GameServices.Path)).Init();
        }
    }
}
