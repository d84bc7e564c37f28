using System.Numerics;

namespace Zipvale.Engine;

/// <summary>An ambient light that belongs to no scene, and so can be carried from one into the next.</summary>
/// <param name="Sky">The light from above; in the flat mode, the light from everywhere.</param>
public readonly record struct Ambience(AmbientMode Mode, Color Sky, Color Equator, Color Ground)
{
    /// <summary>While set, it replaces the <see cref="Atmosphere"/>'s own light.</summary>
    public static Ambience? Current { get; set; }

    internal (Vector4 Sky, Vector4 Equator, Vector4 Ground) Light =>
        Mode == AmbientMode.Flat
            ? (Sky.ToLinear(), Sky.ToLinear(), Sky.ToLinear())
            : (Sky.ToLinear(), Equator.ToLinear(), Ground.ToLinear());
}
