using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Fits sparks at the sides of the screen to its width.</summary>
internal static class SideSparks
{
    /// <summary>The screen width for which the effects are authored.</summary>
    public const float AuthoredWidth = 1024;

    /// <param name="fittedWidth">
    /// The width that the sparks fit now. Their owner stores it, because the sparks in its copy are fitted already.
    /// </param>
    public static void FitToScreen(this List<ParticleEmitter> allSparks, ref float fittedWidth)
    {
        var factor = ScreenUtility.ScreenWidth / fittedWidth;
        fittedWidth = ScreenUtility.ScreenWidth;
        foreach (var sparks in allSparks)
        {
            sparks.Speed = (sparks.Speed.Min * factor, sparks.Speed.Max * factor);
            sparks.MinSize *= factor;
            sparks.MaxSize *= factor;
            sparks.Rate *= factor;
        }
    }
}
