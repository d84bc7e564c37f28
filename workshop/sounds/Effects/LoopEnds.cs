using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The sounds that play while a loop fades in and out. Their lengths are the lengths of the fades.</summary>
public sealed record LoopEnds(Func<Mix> Opening, Func<Mix> Closing)
{
    // Samples over which the end fades in. It can follow at any moment of the loop, and would otherwise click.
    private const int Softening = Wave.Rate * 3 / 1000;

    public LoopEnds(double fadeIn, double fadeOut)
        : this(() => new Mix(fadeIn), () => new Mix(fadeOut)) { }

    /// <summary>
    /// Returns a start that fades in the loop's last moments, so that the loop follows without a seam, then the loop,
    /// and an end that fades out the loop's first moments.
    /// </summary>
    public static IEnumerable<(string Name, float[][] Channels)> Split(string name, Mix loop, Mix opening, Mix closing)
    {
        var (start, end) = (opening.Length, closing.Length);
        for (var side = 0; side < loop.Channels.Length; side++)
        {
            var sound = loop.Channels[side];
            for (var i = 0; i < start; i++)
            {
                var heard = Math.Sin(Math.PI / 2 * (i + 1) / start);
                opening.Channels[side][i] += (float)(heard * heard * sound[Wrapped(i - start, sound.Length)]);
            }
            for (var i = 0; i < end; i++)
            {
                var heard = Math.Cos(Math.PI / 2 * i / end);
                closing.Channels[side][i] += (float)(heard * heard * sound[i % sound.Length]);
                if (i < Softening)
                    closing.Channels[side][i] *= (float)i / Softening;
            }
        }
        return
        [
            (name + "_START", opening.Channels),
            (name + "_LOOP", loop.Channels),
            (name + "_END", closing.Channels),
        ];
    }

    private static int Wrapped(int place, int length) => (place % length + length) % length;
}
