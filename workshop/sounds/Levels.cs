using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds;

/// <summary>The numbers to judge a sound by when nobody can listen.</summary>
public static class Levels
{
    public static void Print(string[] files)
    {
        Console.WriteLine(
            "name                                      seconds ch  peak  loudest  average   seam  usual step"
        );
        foreach (var file in files)
        {
            var channels = WaveFile.Read(file);
            var steps = channels.Select(channel => channel.Zip(channel.Skip(1), (a, b) => Math.Abs(b - a)).Max()).Max();
            var seam = channels.Max(channel => Math.Abs(channel[0] - channel[^1]));
            Console.WriteLine(
                $"{Path.GetFileNameWithoutExtension(file), -40} {(double)channels[0].Length / Wave.Rate, 8:0.00} {channels.Length, 2} "
                    + $"{Loudness.Peak(channels), 5:0.0} {Loudness.Loudest(channels), 8:0.0} {Loudness.Average(channels), 8:0.0} "
                    + $"{seam, 6:0.0000} {steps, 11:0.0000}"
            );
        }
    }
}
