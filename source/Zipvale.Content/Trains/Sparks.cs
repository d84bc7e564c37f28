using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Trains;

/// <summary>Particles that show the game's flat pictures.</summary>
internal static class Sparks
{
    private const string Particles = "SpriteAtlases/Particles/ParticlesData";
    private const string Effects = "SpriteAtlases/Effects/EffectsData";

    /// <summary>Adds an emitter on an object of its own. It emits nothing until it is played.</summary>
    public static ParticleEmitter Add(
        Transform parent,
        string name,
        Vector3 at,
        Action<ParticleEmitter> author,
        Vector3 angles = default
    )
    {
        var place = new SceneObject(name, parent) { Layer = parent.SceneObject.Layer };
        (place.Transform.LocalPosition, place.Transform.LocalEulerAngles) = (at, angles);
        return place.AddComponent<ParticleEmitter>(emitter =>
        {
            emitter.PlaysOnActivation = false;
            author(emitter);
        });
    }

    public static void ShowParticle(this ParticleEmitter emitter, string picture, float light = 0) =>
        emitter.ShowSprite(Particles, picture, light);

    public static void ShowEffect(this ParticleEmitter emitter, string picture, float light = 0) =>
        emitter.ShowSprite(Effects, picture, light);

    /// <summary>Shows solid little clouds, which are lit like the trains.</summary>
    public static void ShowPuff(this ParticleEmitter emitter) =>
        (emitter.Mesh, emitter.SharedMaterial, emitter.CastsShadow) = (
            Resources.Load<Mesh>("Models/Scenery/SteamPuff"),
            Material.Lit,
            false
        );

    /// <summary>
    /// Shows a thin line along the direction of flight. The x of a particle's size is the line's width, and y its
    /// length.
    /// </summary>
    public static void ShowSpeedLine(this ParticleEmitter emitter)
    {
        emitter.ShowEffect("SpeedLine");
        if (emitter.Mesh.OrNull() is { } line)
        {
            var corners = line.Vertices.ToArray();
            var height = corners.Max(static corner => MathF.Abs(corner.Y));
            line.Vertices = Array.ConvertAll(corners, corner => new Vector3(corner.Y / height / 2, corner.X, 0));
        }
    }
}
