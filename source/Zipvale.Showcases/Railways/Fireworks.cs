/*
 * Keeps one particle emitter for each colour and fires them in turn. A touch, which arrives in
 * Answer, and a countdown in Update both lead to Burst, which turns a screen pixel into a place in
 * the world and plays the bang. The component needs a Camera on its own object. No emitter is
 * created after OnCreate.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Lets stars burst in the sky: where a finger touches, and now and then by themselves.</summary>
internal sealed class Fireworks : PlayfulCamera
{
    private const float Distance = 260;

    private static readonly string[] s_colors = ["FF5A6E", "FFD93F", "5BE08A", "4DB8FF", "FF8AD0", "FFFFFF"];

    private readonly List<ParticleEmitter> _bursts = [];
    private AudioSource _source = null!;
    private AudioClip? _bang;
    private int _next;
    /// <summary>
    /// The first burst comes by itself after one second, the later ones after 0.5 to 1.6 seconds.
    /// </summary>
    private float _untilNext = 1;

    protected override void OnCreate()
    {
        _source = AddComponent<AudioSource>();
        _bang = Resources.Load<AudioClip>("Audio/SFX/DaringDocks_ConfettiCannon");
        foreach (var color in s_colors)
        {
            _bursts.Add(AddBurst(color));
        }
    }

    protected override void Update()
    {
        // Without this call the Update of PlayfulCamera would not run.
        base.Update();
        _untilNext -= Time.DeltaTime;
        if (_untilNext <= 0)
        {
            _untilNext = Dice.Range(0.5f, 1.6f);
            // Stays in the upper part of the picture: on a screen 1000 pixels high, between 660
            // and 930. The bang has 0.12 of the loudness of a touched one.
            Burst(
                new Vector2(Dice.Range(0.08f, 0.92f) * Screen.Width, Dice.Range(0.66f, 0.93f) * Screen.Height),
                0.12f
            );
        }
    }

    protected override void Answer(Vector2 pixel) => Burst(pixel, 1);

    private void Burst(Vector2 pixel, float loudness)
    {
        // With six colours, the seventh burst uses the first emitter again. Its older stars fly
        // on, as particles are added and not restarted.
        var burst = _bursts[_next++ % _bursts.Count];
        // The third component is the depth in front of the camera, so each burst starts 260 units
        // away wherever the pixel is.
        burst.Transform.Position = GetComponent<Camera>()!.ScreenToWorld(new Vector3(pixel, Distance));
        // An emitter holds up to 300 particles, enough for four bursts of 70 alive at once.
        burst.Emit(70);
        _source.PlayOneShot(_bang, loudness);
    }

    /// <summary>
    /// A rate of 0 and no play on activation leave Emit as the one source of particles.
    /// </summary>
    private static ParticleEmitter AddBurst(string color) =>
        new SceneObject("Burst").AddComponent<ParticleEmitter>(burst =>
        {
            burst.ShowSprite("SpriteAtlases/Particles/ParticlesData", "Star", light: 0.35f);
            burst.Colors = new Gradient(Color.FromHex(color), Color.Lerp(Color.FromHex(color), Color.White, 0.6f));
            (burst.Rate, burst.PlaysOnActivation, burst.MaxParticles) = (0, false, 300);
            (burst.Shape, burst.Radius) = (EmitterShape.Sphere, 2);
            (burst.Speed, burst.Drag, burst.Gravity) = ((60, 100), 1.6f, new Vector3(0, -16, 0));
            (burst.Lifetime, burst.Spin, burst.Rotation) = ((1, 1.9f), (-240, 240), (0, 360));
            (burst.MinSize, burst.MaxSize) = (new Vector3(7), new Vector3(14));
            // Pairs of age and size: a star swells from 0.3 to full size in the first 12 % of its
            // life and shrinks to nothing at the end.
            burst.SizeOverLife = new Curve((0, 0.3f), (0.12f, 1), (0.7f, 0.8f), (1, 0));
        });
}
