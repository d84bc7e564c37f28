using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>What sounds on top while a loop fades in and out; their lengths are those of the fades.</summary>
public sealed record LoopEnds(Func<Mix> Opening, Func<Mix> Closing)
{
    // A loop may be left at any moment; its end must not add a click of its own.
    private const int Softening = Wave.Rate * 3 / 1000;

    public LoopEnds(double fadeIn, double fadeOut)
        : this(() => new Mix(fadeIn), () => new Mix(fadeOut)) { }

    /// <summary>
    /// The start fades the loop's last moments in, so that the loop follows it without a seam; the end fades its first
    /// moments out.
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
