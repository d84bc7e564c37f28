using System.Diagnostics;
using Zipvale.Workshop.Sounds.Effects;
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Music;

/// <summary>Records a score as the synthesiser plays it, cuts it for looping and sets its loudness.</summary>
public static class Recording
{
    private const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
    private const int Crossing = Wave.Rate * 30 / 1000;

    public static IEnumerable<(string Name, float[][] Channels)> Of(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        var score = Score.Read(path);
        var mix = Play(score);
        if (score.InSpace)
            mix.Join();
        if (score.Once)
            Level.Loudest(mix, score.Loudness);
        else
            Level.Average(mix, score.Loudness);
        if (score.Once || !score.InSpace)
            return [(name, mix.Channels)];
        // Bands that play beside the track start and end like every loop there.
        var (opening, closing) = (new Mix(0.6), new Mix(0.9));
        opening.Join();
        closing.Join();
        return LoopEnds.Split(name, mix, opening, closing);
    }

    private static Mix Play(Score score)
    {
        var folder = Directory.CreateTempSubdirectory("score").FullName;
        var (midi, played) = (Path.Combine(folder, "score.mid"), Path.Combine(folder, "played.wav"));
        try
        {
            var seconds = score.WriteTo(midi);
            string[] options = ["-n", "-i", "-q", "-r", $"{Wave.Rate}", "-g", "0.5", "-R", "1", "-C", "0"];
            string[] room = ["-o", "synth.reverb.room-size=0.5", "-o", "synth.reverb.level=0.7"];
            using (var synthesiser = Process.Start("fluidsynth", [.. options, .. room, "-F", played, SoundFont, midi]))
                synthesiser.WaitForExit();
            var length = (int)(seconds * Wave.Rate);
            var channels = WaveFile.Read(played);
            return score.Once
                ? new Mix([.. channels.Select(channel => channel[..Math.Min(length, channel.Length)])])
                : new Mix([.. channels.Select(channel => Cut(channel, length))], loops: true);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Returns the second of the three passes, which starts with the ring-out of the first.</summary>
    private static float[] Cut(float[] played, int length)
    {
        var pass = played[length..(2 * length)];
        // The end of the pass cross-fades into what was played just before the pass, which leads into its start.
        for (var i = 0; i < Crossing; i++)
        {
            var share = (i + 1f) / Crossing;
            var place = length - Crossing + i;
            pass[place] = pass[place] * (1 - share) + played[place] * share;
        }
        return pass;
    }
}
