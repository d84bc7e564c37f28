using System.Numerics;
using BenchmarkDotNet.Attributes;
using Zipvale.Engine;

namespace Zipvale.Benchmarks;

/// <summary>
/// Runs a frame with a thousand tweens and two thousand particles. Together they may take up to a millisecond, and
/// must not allocate.
/// </summary>
public class MovingThings
{
    private const float FrameSeconds = 1 / 60f;

    [Params(0, 1000)]
    public int Tweens { get; set; }

    [Params(0, 2000)]
    public int Particles { get; set; }

    [GlobalSetup]
    public void Fill()
    {
        for (var i = 0; i < Tweens; i++)
        {
            var part = new SceneObject("Part").Transform;
            part.MoveLocalTo(new Vector3(i), 1).SetEase((Ease)(i % 31)).SetLoops(-1, LoopKind.BackAndForth);
        }

        if (Particles > 0)
        {
            var emitter = new SceneObject("Steam").AddComponent<ParticleEmitter>(emitter =>
            {
                (emitter.MaxParticles, emitter.Lifetime, emitter.Rate) = (Particles, 2, Particles);
                (emitter.Gravity, emitter.Drag) = (Vector3.UnitY, 0.3f);
            });
            emitter.Emit(Particles);
        }

        for (var i = 0; i < 200; i++)
        {
            Frame();
        }
    }

    [GlobalCleanup]
    public void Empty() => Scenes.Load("Nothing");

    [Benchmark]
    public void Frame() => Application.RunFrame(FrameSeconds);
}
