using System.Numerics;

namespace Zipvale.Engine.Tests.Sound;

public class SoundTests : WorldTest
{
    private readonly AudioSource _source;

    public SoundTests() => _source = new SceneObject("source").AddComponent<AudioSource>();

    private static AudioClip Tone(float seconds, int frequency = Mixer.Frequency, int channels = 1)
    {
        // Whole waves, so that the clip loops without a seam.
        var samples = new float[(int)(seconds * frequency) * channels];
        for (var i = 0; i < samples.Length; i++)
        {
            samples[i] = 0.5f * MathF.Sin(MathF.Tau * 200 * (i / channels) / frequency);
        }

        return new AudioClip("tone", samples, channels, frequency);
    }

    private static float[] Hear(float seconds)
    {
        Frame(0);
        var heard = new float[(int)(seconds * Mixer.Frequency) * 2];
        Mixer.Render(heard);
        return heard;
    }

    private static float Loudness(float[] heard, int channel = 0)
    {
        var sum = 0f;
        for (var i = channel; i < heard.Length; i += 2)
        {
            sum += heard[i] * heard[i];
        }

        return MathF.Sqrt(sum / heard.Length * 2);
    }

    [Fact]
    public void StoppingRewindsAndPausingKeepsThePlace()
    {
        _source.Clip = Tone(1);
        _source.Play();
        Hear(0.25f);
        _source.Pause();
        Assert.False(_source.IsPlaying);
        Hear(0.5f);
        Assert.Equal(0.25f, _source.Time, 3);
        _source.Play();
        Hear(0.25f);
        Assert.Equal(0.5f, _source.Time, 3);
        _source.Stop();
        Assert.Equal(0, _source.TimeSamples);

        _source.Time = 0.9f;
        _source.Play();
        Hear(0.05f);
        Assert.True(_source.IsPlaying);
        Hear(0.1f);
        Assert.False(_source.IsPlaying);
        Assert.Equal(0, _source.TimeSamples);
    }

    [Fact]
    public void AMinimisedGameIsSilentAndGoesOnWhereItWas()
    {
        _source.Clip = Tone(1);
        _source.Play();
        Hear(0.25f);

        Application.SetPaused(true);
        Assert.Equal(0, Loudness(Hear(0.5f)));
        Application.SetPaused(false);

        Assert.Equal(0.25f, _source.Time, 3);
        Assert.InRange(Loudness(Hear(0.25f)), 0.3f, 0.4f);
    }

    [Fact]
    public void AGroupIsSilentWhileAnybodyPausesItAndItsSoundsCanBePausedAlone()
    {
        _source.Clip = Tone(2);
        _source.Group = new SoundGroup();
        _source.Group.SetPaused(true, by: "menu");
        _source.Group.SetPaused(true, by: "window");
        _source.Play();
        _source.Time = 0.5f;
        _source.Group.SetPaused(false, by: "menu");
        Assert.Equal((0, true), (Loudness(Hear(0.25f)), _source.IsPaused));
        Assert.Null(SceneObject.Copy(_source).Group);

        _source.Group.SetPaused(false, by: "window");
        Assert.InRange(Loudness(Hear(0.25f)), 0.3f, 0.4f);
        Assert.Equal(0.75f, _source.Time, 3);

        _source.Pause();
        _source.Group.SetPaused(true, by: "menu");
        _source.Group.SetPaused(false, by: "menu");
        Assert.True(_source.IsPaused);
    }

    [Fact]
    public void AScheduledSoundBeginsAndEndsToTheSample()
    {
        Hear(0.1f);
        _source.Clip = Tone(1);
        _source.PlayScheduled(Mixer.Time + 0.01);
        _source.SetScheduledEndTime(Mixer.Time + 0.02);
        Assert.True(_source.IsPlaying);
        var heard = Hear(0.1f);
        Assert.Equal(481, Array.FindIndex(heard, sample => sample != 0) / 2);
        Assert.InRange(Array.FindLastIndex(heard, sample => sample != 0) / 2, 955, 960);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void APauseHoldsTheWaitForTheStart()
    {
        _source.Clip = Tone(1);
        _source.PlayDelayed(0.1f);
        Hear(0.05f);
        _source.Pause();
        Hear(0.2f);
        _source.Resume();
        Assert.Equal(0, Loudness(Hear(0.045f)));
        Assert.NotEqual(0, Loudness(Hear(0.01f)));
    }

    [Fact]
    public void MovingInTheClipKeepsTheScheduleAndNoNewStart()
    {
        _source.Clip = Tone(1);
        _source.PlayDelayed(0.1f);
        _source.SetScheduledEndTime(Mixer.Time + 0.3);
        _source.Time = 0.5f;
        Assert.Equal(0, Loudness(Hear(0.1f)));
        Hear(0.1f);
        Assert.Equal(0.6f, _source.Time, 3);
        Hear(0.15f);
        Assert.False(_source.IsPlaying);

        _source.Play();
        Hear(0.1f);
        Assert.Equal(0.1f, _source.Time, 3);
    }

    [Theory]
    [InlineData(true, 0, 0.5f)]
    [InlineData(false, 0.25f, 0.75f)]
    [InlineData(false, 0, 0)]
    public void WhatAccompaniesOtherSoundsDoesNotWaitForItsDecoder(bool isLooping, float start, float position)
    {
        _source.Clip = Tone(2);
        _source.IsLooping = isLooping;
        _source.Time = start;
        var frames = _source.Clip.FrameCount;
        _source.Clip.DecodedFrames = 0;
        Mixer.IsDrivenByHand = false;
        _source.Play();
        Assert.Equal(0, Loudness(Hear(0.5f)));
        Mixer.IsDrivenByHand = true;
        Assert.Equal(position, _source.Time, 3);

        _source.Clip.DecodedFrames = frames;
        Assert.InRange(Loudness(Hear(0.25f)), 0.3f, 0.4f);
    }

    [Fact]
    public void ChangingTheClipSilences()
    {
        _source.Clip = Tone(1);
        _source.Play();
        Hear(0.1f);
        _source.Clip = Tone(0.5f);
        Assert.False(_source.IsPlaying);
        Hear(0.1f);
        Assert.Equal(0, Loudness(Hear(0.1f)));
    }

    [Fact]
    public void SoundsInSpaceComeFromTheirPlace()
    {
        var ears = new SceneObject("ears", typeof(AudioListener)).Transform;
        _source.Clip = Tone(1);
        _source.IsLooping = true;
        (_source.SpatialBlend, _source.MinDistance, _source.MaxDistance) = (1, 10, 100);
        _source.Transform.Position = new Vector3(10, 0, 0);
        _source.Play();
        var near = Hear(0.1f);
        Assert.True(Loudness(near, 1) > 2 * Loudness(near));
        ears.Position = new Vector3(65, 0, 0);
        Hear(0.1f);
        var far = Hear(0.1f);
        Assert.True(Loudness(far) > 2 * Loudness(far, 1));
        Assert.Equal(0.5f, Loudness(far) / Loudness(near, 1), 2);
        ears.Position = new Vector3(200, 0, 0);
        Hear(0.1f);
        Assert.Equal(0, Loudness(Hear(0.1f)));
    }

    [Fact]
    public void TheFilterTakesTheHighNotes()
    {
        _source.Clip = Tone(1);
        _source.IsLooping = true;
        _source.Pitch = 4;
        _source.Play();
        var open = Loudness(Hear(0.2f));
        _source.AddComponent<AudioLowPassFilter>(filter => filter.CutoffFrequency = 100);
        Hear(0.1f);
        Assert.InRange(Loudness(Hear(0.2f)), 0.001f, open / 20);
    }

    /// <summary>Whatever happens to a sound, neighbouring samples differ little more than in its clip.</summary>
    [Fact]
    public void NothingClicks()
    {
        _source.Clip = Tone(0.1f, 44100, 2);
        _source.IsLooping = true;
        _source.Play();
        Action[] doings =
        [
            () => { },
            _source.Pause,
            _source.Resume,
            () => _source.Volume = 0.2f,
            () => _source.Volume = 1,
            () => _source.Time = 0.03f,
            () => _source.IsMuted = true,
            () => _source.IsMuted = false,
            () => Mixer.Volume = 0.3f,
            () => _source.Play(),
            _source.Stop,
            () => { },
        ];
        var heard = new List<float>();
        foreach (var doing in doings)
        {
            doing();
            heard.AddRange(Hear(0.0331f));
        }

        var steps = Enumerable.Range(0, heard.Count - 2).Select(i => MathF.Abs(heard[i + 2] - heard[i])).ToArray();
        var natural = 0.5f * MathF.Tau * 200 / Mixer.Frequency;
        Assert.True(steps.Max() < natural * 1.6f, $"{steps.Max()} at {Array.IndexOf(steps, steps.Max()) / 2}");
    }

    [Fact]
    public void SoundsPlayOnceBesideTheOthers()
    {
        _source.IsLooping = true;
        _source.PlayOneShot(Tone(0.1f));
        Hear(0.05f);
        Assert.True(_source.IsPlaying);
        Hear(0.1f);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void ManyVoicesAllocateNothing()
    {
        var clip = Tone(1, 44100);
        for (var i = 0; i < 32; i++)
        {
            var source = new SceneObject("source").AddComponent<AudioSource>();
            source.AddComponent<AudioLowPassFilter>(filter => filter.CutoffFrequency = 3000);
            (source.Clip, source.IsLooping, source.Pitch, source.Volume) = (clip, true, 1.1f, 0.02f);
            source.Play();
        }

        var output = new float[Mixer.Frequency / 10 * 2];
        Mixer.Render(output);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
        {
            Mixer.Render(output);
        }

        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.Equal(0, allocated);
    }

    [Fact]
    public void WhatIsNoNumberNeverReachesTheMix()
    {
        (_source.Clip, Mixer.Volume) = (Tone(1), float.NaN);
        _source.Play();
        Hear(0.1f);
        (_source.Pitch, _source.Volume) = (float.NaN, float.NaN);
        Assert.InRange(Loudness(Hear(0.1f)), 0.3f, 0.4f);
    }

    [Fact]
    public void AFilterThatThrowsSilencesOnlyItsOwnVoice()
    {
        var other = new SceneObject("other").AddComponent<BrokenFilter>().AddComponent<AudioSource>();
        other.Clip = _source.Clip = Tone(1);
        other.Play();
        _source.Play();
        Assert.InRange(Loudness(Hear(0.1f)), 0.3f, 0.4f);
        Frame();
        Assert.Equal((false, 1), (other.IsPlaying, Logged.Count));
    }

    private sealed class BrokenFilter : Component, IAudioBlockFilter
    {
        public void Process(Span<float> left, Span<float> right) => throw new InvalidOperationException();
    }
}
