using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The burst of stars in which the trains of the versus screen meet.</summary>
public class ZVLLoadingExplosionParticlesVFX : Component
{
    internal ParticleEmitter _explosionStarParticle = null!;

    public void Play() => _explosionStarParticle.Play();

    public void CleanUp() => _explosionStarParticle.Clear();
}
