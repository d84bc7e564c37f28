using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets particles show the pictures of sprite atlases.</summary>
public static class SpriteParticles
{
    /// <summary>
    /// Makes every particle a sprite that faces the camera; at size 1 its longer side is one unit long. If the sprite
    /// is missing, logs a warning and leaves the emitter unchanged.
    /// </summary>
    /// <param name="atlas">Resource path, such as "SpriteAtlases/Particles/ParticlesData".</param>
    /// <param name="light">0 for alpha blending, 1 for additive blending, or a value between them.</param>
    public static void ShowSprite(this ParticleEmitter emitter, string atlas, string sprite, float light = 0)
    {
        var data = Resources.Load<TavroSpriteAtlasData>(atlas);
        var index = data == null ? -1 : data.Sprites.IndexOf(sprite);
        if (index < 0)
        {
            Log.Warning($"There is no sprite {sprite} in {atlas} for particles.", emitter);
            return;
        }

        var picture = data!.GetCurrentResolutionSpriteDataByIndex(index);
        var size = 0f;
        foreach (var vertex in picture.Vertices)
        {
            size = MathF.Max(size, MathF.Max(MathF.Abs(vertex.X), MathF.Abs(vertex.Y)) * 2);
        }

        emitter.FacesCamera = true;
        emitter.Mesh = new Mesh
        {
            Name = sprite,
            Vertices = Array.ConvertAll(picture.Vertices, vertex => vertex / size),
            Uv = picture.Uvs,
            Triangles = picture.Indices,
        };
        emitter.SharedMaterial = new Material("Zipvale/Glow")
        {
            MainTexture = Resources.Load<Material>(picture.Material).OrNull()?.MainTexture,
        };
        emitter.SharedMaterial.SetFloat("_Light", light);
    }
}
