using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds;

/// <summary>Prints the levels of the sounds, to check them without listening.</summary>
public static class Levels
{
    public static void Print(string[] files)
    {
        Console.WriteLine($"{"", -48}seconds ch   peak loudest average   seam nearby");
        foreach (var file in files)
        {
            var channels = WaveFile.Read(file);
            var seconds = (double)channels[0].Length / Wave.Rate;
            var levels =
                $"{Loudness.Peak(channels), 6:0.0} {Loudness.Loudest(channels), 7:0.0} {Loudness.Average(channels), 7:0.0}";
            var name = Path.ChangeExtension(file, null);
            Console.WriteLine($"{name, -48}{seconds, 7:0.00} {channels.Length, 2} {levels} {Seam(file, channels)}");
        }
    }

    /// <summary>
    /// Returns the step from the last sample to the one that follows, and for comparison the largest other step within
    /// 20 ms. A start is followed by its loop, any other sound by itself.
    /// </summary>
    private static string Seam(string file, float[][] channels)
    {
        var loop = file.Replace("_START.", "_LOOP.");
        var next = loop != file && File.Exists(loop) ? WaveFile.Read(loop) : channels;
        const int near = Wave.Rate / 50;
        var (seam, usual) = (0f, 0f);
        for (var side = 0; side < channels.Length; side++)
        {
            var around = channels[side]
                [^Math.Min(near, channels[side].Length)..]
                .Concat(next[side].Take(near))
                .ToArray();
            var middle = Math.Min(near, channels[side].Length);
            for (var i = 1; i < around.Length; i++)
            {
                var step = Math.Abs(around[i] - around[i - 1]);
                if (i == middle)
                    seam = Math.Max(seam, step);
                else
                    usual = Math.Max(usual, step);
            }
        }
        return $"{seam, 6:0.0000} {usual, 6:0.0000}";
    }
}
