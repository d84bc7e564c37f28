namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>Perceived loudness of a sound: energy weighted like the ear hears it (ITU-R BS.1770), in LUFS.</summary>
public static class Loudness
{
    private const double Floor = 1e-9;

    /// <summary>The loudest 200 ms, about as long as the ear takes to judge a single sound.</summary>
    public static double Loudest(float[][] channels)
    {
        var energy = Energy(channels);
        var window = Wave.Rate / 5;
        double sum = 0,
            most = Floor;
        for (var i = 0; i < energy.Length; i++)
        {
            sum += energy[i] - (i >= window ? energy[i - window] : 0);
            most = Math.Max(most, sum / window);
        }
        return InDecibels(most);
    }

    public static double Average(float[][] channels) => InDecibels(Math.Max(Floor, Energy(channels).Average()));

    public static double Peak(float[][] channels) =>
        20 * Math.Log10(Math.Max(Floor, channels.Max(channel => channel.Max(Math.Abs))));

    private static double InDecibels(double energy) => -0.691 + 10 * Math.Log10(energy);

    private static double[] Energy(float[][] channels)
    {
        var energy = new double[channels[0].Length];
        foreach (var channel in channels)
        {
            // Both coefficient sets are those of the standard, for 48 kHz; at 44.1 kHz they are right within 0.2 dB.
            var shelf = new Biquad(
                1.53512485958697,
                -2.69169618940638,
                1.19839281085285,
                -1.69065929318241,
                0.73248077421585
            );
            var rumble = new Biquad(1, -2, 1, -1.99004745483398, 0.99007225036621);
            // One channel is played by both speakers.
            var speakers = channels.Length == 1 ? 2 : 1;
            for (var i = 0; i < channel.Length; i++)
            {
                var heard = rumble.Next(shelf.Next(channel[i]));
                energy[i] += heard * heard * speakers;
            }
        }
        return energy;
    }

    private sealed class Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double _first;
        private double _second;

        public double Next(double sample)
        {
            var result = b0 * sample + _first;
            _first = b1 * sample - a1 * result + _second;
            _second = b2 * sample - a2 * result;
            return result;
        }
    }
}
