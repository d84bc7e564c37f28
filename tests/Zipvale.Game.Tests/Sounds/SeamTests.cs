using NVorbis;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Sounds;

/// <summary>Detects clicks where the game's sounds begin, end, loop or follow each other.</summary>
public sealed class SeamTests
{
    /// <summary>Number of samples on either side with which a seam is compared: a tenth of a second.</summary>
    private const int Near = 4800;

    /// <summary>A step too small to be heard: 54 dB below full loudness.</summary>
    private const float Inaudible = 0.002f;

    /// <summary>Factor by which a seam may exceed the largest step near it, as wind and water are random.</summary>
    private const float Chance = 1.25f;

    public static TheoryData<string> Groups => ["Music", "SFX", "VO"];

    [Theory]
    [MemberData(nameof(Groups))]
    public void NoSoundClicks(string group)
    {
        var folder = Path.Combine(ProgramFolders.Assets[0], "Audio", group);
        var files = Directory.GetFiles(folder, "*.ogg", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        var clicks = files.AsParallel().SelectMany(ClicksOf).Order().ToList();
        Assert.True(clicks.Count == 0, string.Join('\n', clicks));
    }

    private static IEnumerable<string> ClicksOf(string file)
    {
        var (head, tail) = EndsOf(file);
        var name = Path.GetFileNameWithoutExtension(file);
        var isMusic = file.Contains("/Music/");
        if (name.EndsWith("_START") || name.EndsWith("_LOOP"))
        {
            // The loop follows both the start and itself.
            var next = EndsOf(file.Replace("_START.", "_LOOP.")).Head;
            return Check(name + " to its loop", tail, next);
        }

        return isMusic ? Check(name + " round its loop", tail, head)
            : name.EndsWith("_END") ? Check(name + " at its end", tail, Silence)
            : Check(name + " at its start", Silence, head).Concat(Check(name + " at its end", tail, Silence));
    }

    private static float[] Silence { get; } = new float[Near * 2];

    private static IEnumerable<string> Check(string what, float[] before, float[] after)
    {
        for (var side = 0; side < 2; side++)
        {
            var usual = MathF.Max(LargestStep(before, side), LargestStep(after, side));
            var seam = MathF.Abs(after[side] - before[before.Length - 2 + side]);
            if (seam > MathF.Max(usual * Chance, Inaudible))
            {
                yield return $"{what}: {seam:0.0000}, elsewhere {usual:0.0000}";
            }
        }
    }

    private static float LargestStep(float[] samples, int side)
    {
        var largest = 0f;
        for (var i = side + 2; i < samples.Length; i += 2)
        {
            largest = MathF.Max(largest, MathF.Abs(samples[i] - samples[i - 2]));
        }

        return largest;
    }

    /// <summary>Returns the beginning and the end of a sound, with two interleaved channels.</summary>
    private static (float[] Head, float[] Tail) EndsOf(string file)
    {
        using var reader = new VorbisReader(file);
        // Reads blocks of `Near` samples, so that the last two contain the end.
        var (head, before, last) = (Read(reader), Array.Empty<float>(), Array.Empty<float>());
        for (var next = head; next.Length > 0; next = Read(reader))
        {
            (before, last) = (last, next);
        }

        return (head, [.. before, .. last]);
    }

    private static float[] Read(VorbisReader reader)
    {
        var buffer = new float[Near * reader.Channels];
        var count = 0;
        while (count < buffer.Length && reader.ReadSamples(buffer, count, buffer.Length - count) is > 0 and var read)
        {
            count += read;
        }

        return reader.Channels == 2
            ? buffer[..count]
            : [.. buffer.Take(count).SelectMany(static sample => new[] { sample, sample })];
    }
}
