/*
 * Starts 32 looping voices once, then measures only the mixing of one second of sound into a
 * buffer that is reused.
 */
using BenchmarkDotNet.Attributes;
using Zipvale.Engine;

namespace Zipvale.Benchmarks;

/// <summary>Mixes a second of 32 voices, each with a pitch and a filter. The limit is 20 ms, 2 % of a core.</summary>
public class ManyVoices
{
    private readonly float[] _second = new float[Mixer.Frequency * 2];

    [GlobalSetup]
    public void Begin()
    {
        var samples = new float[44100];
        for (var i = 0; i < samples.Length; i++)
        {
            // Exactly 200 waves fit into the clip, so it loops without a click.
            samples[i] = MathF.Sin(MathF.Tau * 200 * i / samples.Length);
        }

        var clip = new AudioClip("Tone", samples, 1, samples.Length);
        for (var i = 0; i < 32; i++)
        {
            // Pitches run from 1 to 1.31. At a volume of 0.02 each, 32 voices add up to 0.64 at
            // most before filtering.
            var source = new SceneObject("Voice").AddComponent<AudioSource>();
            source.AddComponent<AudioLowPassFilter>(filter => filter.CutoffFrequency = 3000);
            (source.Clip, source.IsLooping, source.Pitch, source.Volume) = (clip, true, 1 + i / 100f, 0.02f);
            source.Play();
        }

        Application.RunFrame(0);
    }

    [Benchmark]
    public void Second() => Mixer.Render(_second);
}
