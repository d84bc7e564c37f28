using System.Numerics;

namespace Zipvale.Engine;

/// <summary>One living particle. Positions are in the emitter's space: the world, or the emitter's own.</summary>
public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>Size at the start, along the particle's own axes.</summary>
    public Vector3 StartSize;
    public Color StartColor;
    public float StartLifetime;
    public float RemainingLifetime;

    /// <summary>
    /// Rotation in degrees, and spin in degrees per second, about the particle's own forward axis. Meshes that do not
    /// face the camera tumble about all axes.
    /// </summary>
    public float Rotation;
    public float Spin;

    /// <summary>Normalised age: 0 at its start, 1 at its end.</summary>
    public readonly float Age => StartLifetime > 0 ? 1 - RemainingLifetime / StartLifetime : 1;
}

/// <summary>The shape from which particles are emitted.</summary>
public enum EmitterShape
{
    /// <summary>From a disc of <see cref="ParticleEmitter.Radius"/>, forwards within the angle.</summary>
    Cone,

    /// <summary>From a ball, outwards.</summary>
    Sphere,

    /// <summary>From a box, forwards.</summary>
    Box,

    /// <summary>From a circle in the emitter's x and z, outwards. The emitter's scale makes it an ellipse.</summary>
    Rim,
}

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct Between(float Min, float Max)
{
    public float Pick() => Dice.Range(Min, Max);

    public static implicit operator Between(float value) => new(value, value);

    public static implicit operator Between((float Min, float Max) range) => new(range.Min, range.Max);
}
