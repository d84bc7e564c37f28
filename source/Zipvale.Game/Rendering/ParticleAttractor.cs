using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Pulls living particles towards itself, the harder the older they are.</summary>
public sealed class ParticleAttractor : Component
{
    internal ParticleEmitter _particleSystem = null!;

    /// <summary>Strength of the pull. At 1, a particle arrives at the end of its life at the latest.</summary>
    internal float _speed = 1;

    public bool Enabled { get; set; } = true;

    protected override void Update()
    {
        base.Update();
        if (!Enabled || !_particleSystem.IsPlaying)
        {
            return;
        }

        var target = _particleSystem.IsInWorld
            ? Transform.Position
            : _particleSystem.Transform.PointToLocal(Transform.Position);
        foreach (ref var particle in _particleSystem.Particles)
        {
            particle.Position = Vector3.Lerp(particle.Position, target, Math.Clamp(particle.Age * _speed, 0, 1));
        }
    }
}
