/*
 * Checks that a particle emitter takes its mesh from a named atlas sprite and keeps the mesh it
 * has when the name is unknown.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Sprites;

public sealed class SpriteParticlesTests : WorldTest
{
    [Fact]
    public void ParticlesTakeASpritesShapeAndKeepTheirLookWithoutOne()
    {
        AtlasFile.Register();
        var emitter = new SceneObject("Sparks").AddComponent<ParticleEmitter>();
        emitter.ShowSprite("SpriteAtlases/Particles/ParticlesData", "Star");
        var size = emitter.Mesh!.Bounds.Extents;
        // Extents are half sizes, so the longer side of the shape is about 1 unit.
        Assert.Equal(0.5f, MathF.Max(size.X, size.Y), 0.05f);
        Assert.Empty(Logged);

        var look = emitter.Mesh;
        emitter.ShowSprite("SpriteAtlases/Particles/ParticlesData", "Nothing like it");
        // The very same mesh object must remain, with one message logged.
        Assert.Same(look, emitter.Mesh);
        Assert.Single(Logged);
    }
}
