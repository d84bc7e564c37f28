namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>Layers put together in stereo. In a loop, whatever rings past the end is mixed into the start.</summary>
public sealed class Mix(float[][] channels, bool loops = false)
{
    public Mix(double seconds, bool loops = false)
        : this([new float[(int)(seconds * Wave.Rate)], new float[(int)(seconds * Wave.Rate)]], loops) { }

    public float[][] Channels { get; private set; } = channels;

    public double Seconds => (double)Length / Wave.Rate;

    public int Length => Channels[0].Length;

    /// <summary>`side` runs from -1, left, to 1, right, and may move while the layer sounds.</summary>
    public Mix Add(Wave layer, double at = 0, double gain = 1, Curve? side = null)
    {
        side ??= 0;
        var start = (int)(at * Wave.Rate);
        for (var i = 0; i < layer.Samples.Length; i++)
        {
            var place = start + i;
            if (place >= Length && !loops)
                break;
            var angle = (side[(double)i / Wave.Rate] + 1) * Math.PI / 4;
            Channels[0][place % Length] += (float)(layer.Samples[i] * gain * Math.Cos(angle) * Math.Sqrt(2));
            Channels[1][place % Length] += (float)(layer.Samples[i] * gain * Math.Sin(angle) * Math.Sqrt(2));
        }
        return this;
    }

    /// <summary>Adds a steady layer to a loop. The layer's end overlaps and cross-fades with its start.</summary>
    public Mix AddBed(Func<double, Wave> layer, double gain = 1, double side = 0)
    {
        const double overlap = 0.4;
        var seconds = Seconds;
        var wave = layer(seconds + overlap);
        // The two ends of noise are uncorrelated, so they cross-fade with equal power.
        var crossing = new Curve(t =>
            t < overlap ? Math.Sin(Math.PI / 2 * t / overlap)
            : t > seconds ? Math.Cos(Math.PI / 2 * (t - seconds) / overlap)
            : 1
        );
        return Add(wave.Times(crossing), 0, gain, side);
    }

    public Mix InRoom(double amount, double size = 1)
    {
        Channels = [.. Channels.Select((channel, side) => Room.Around(channel, amount, size, side, loops))];
        return this;
    }

    /// <summary>Mixes both channels into one, for positional sounds.</summary>
    public void Join() =>
        Channels = [
            [.. Channels[0].Zip(Channels[1], (left, right) => (left + right) / 2)],
        ];

    public void Scale(double gain)
    {
        foreach (var channel in Channels)
        {
            for (var i = 0; i < channel.Length; i++)
                channel[i] = (float)(channel[i] * gain);
        }
    }

    /// <summary>Removes the end that is too faint to hear, and fades out what is left.</summary>
    public void Trim()
    {
        if (loops)
            return;
        var loudest = Channels.Max(channel => channel.Max(Math.Abs));
        var last = Channels.Max(channel => Array.FindLastIndex(channel, sample => Math.Abs(sample) > loudest / 1500));
        var length = Math.Min(Length, last + Wave.Rate / 50);
        var fade = Math.Min(length / 5, Wave.Rate * 2 / 5);
        foreach (var channel in Channels)
        {
            for (var i = 0; i < fade; i++)
                channel[length - 1 - i] *= (float)i / fade;
        }
        Channels = [.. Channels.Select(channel => channel[..length])];
    }
}
