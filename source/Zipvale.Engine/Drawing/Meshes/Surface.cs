namespace Zipvale.Engine;

/// <summary>The material of a vertex, each value from 0 to 255.</summary>
/// <param name="Roughness">0 is a mirror, 255 is chalk.</param>
/// <param name="Metalness">How far reflections take the paint's colour.</param>
/// <param name="Glow">How much light it gives by itself.</param>
public readonly record struct Surface(byte Roughness, byte Metalness = 0, byte Glow = 0, byte Spare = 0)
{
    public static readonly Surface Gloss = new(64);
    public static readonly Surface Metal = new(64, 153);
    public static readonly Surface Matte = new(128);
    public static readonly Surface Chalk = new(255);
}
