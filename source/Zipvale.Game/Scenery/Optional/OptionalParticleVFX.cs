using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Emitters that play all through the race on devices that can afford them.</summary>
public class OptionalParticleVFX : OptionalVFX
{
    internal List<ParticleEmitter> _optionalParticleSystems = [];

    public override void Activate() => _optionalParticleSystems.ForEach(static emitter => emitter.Play());

    public override void Deactivate() => _optionalParticleSystems.ForEach(static emitter => emitter.StopEmitting());
}
