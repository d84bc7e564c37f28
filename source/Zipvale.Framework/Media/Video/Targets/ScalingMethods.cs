/*
 * Computes the size of a picture on a target from the two sizes alone, without any state.
 * VideoTarget.Resize gets the function for a mode from GetMethod and hands its result to
 * SetScaledSize; for a null function the target keeps its size.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The size that a picture gets on a target.</summary>
public static class ScalingMethods
{
    public delegate Vector2 ScalingMethod(Vector2 sourceSize, Vector2 targetSize);

    public static ScalingMethod? GetMethod(ScalingMode mode) =>
        mode switch
        {
            ScalingMode.NoScaling => NoScaling,
            ScalingMode.FitVertically => FitVertically,
            ScalingMode.FitHorizontally => FitHorizontally,
            ScalingMode.FitInside => FitInside,
            ScalingMode.FitOutside => FitOutside,
            ScalingMode.Stretch => Stretch,
            _ => null,
        };

    /// <summary>Returns 0 when the width or the height is 0.</summary>
    public static float GetAspectRatio(Vector2 size) => size.X == 0 || size.Y == 0 ? 0 : size.X / size.Y;

    public static Vector2 NoScaling(Vector2 source, Vector2 target) => source;

    public static Vector2 FitVertically(Vector2 source, Vector2 target) =>
        new(source.X * target.Y / source.Y, target.Y);

    public static Vector2 FitHorizontally(Vector2 source, Vector2 target) =>
        new(target.X, source.Y * target.X / source.X);

    /// <summary>
    /// A source of 1920 by 1080 on a target of 1000 by 1000 is the wider one (1.78 &gt; 1), so the
    /// width decides: 1000 by 562.5.
    /// </summary>
    public static Vector2 FitInside(Vector2 source, Vector2 target) =>
        source.X / source.Y > target.X / target.Y ? FitHorizontally(source, target) : FitVertically(source, target);

    /// <summary>
    /// Covers the target: 1920 by 1080 on 1000 by 1000 gives about 1778 by 1000, and 1000 by 2000
    /// on 1000 by 500 gives 1000 by 2000.
    /// </summary>
    public static Vector2 FitOutside(Vector2 source, Vector2 target)
    {
        var (own, wanted) = (GetAspectRatio(source), GetAspectRatio(target));
        return wanted < own
            ? new Vector2(target.Y * own, target.Y)
            : new Vector2(target.Y * wanted, target.Y * wanted / own);
    }

    public static Vector2 Stretch(Vector2 source, Vector2 target) => target;
}
