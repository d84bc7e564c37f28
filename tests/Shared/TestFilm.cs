using Zipvale.Engine;

namespace Zipvale.Tests;

/// <summary>
/// A film of one second, generated with ffmpeg. Its ten frames of 32 x 16 are red in the upper half, and grey in the
/// lower one, with a value of 25 times the frame's index. The track "eng" is silent for half a second and then a tone
/// of amplitude 0.5; "fre" is a tone of amplitude 0.25 throughout.
/// </summary>
internal static class TestFilm
{
    private static readonly float[] s_sound = new float[Mixer.Frequency / 50 * 2];

    public static string File => Path.Combine(AppContext.BaseDirectory, "TestFilm.mkv");

    public static byte[] Bytes() => System.IO.File.ReadAllBytes(File);

    public static VideoClip Clip(byte[]? bytes = null) => new(MatroskaReader.Read(bytes ?? Bytes())) { Name = "Test" };

    /// <summary>Runs frames of 20 ms with their sound; returns the loudest sample that was heard.</summary>
    public static float Run(double seconds)
    {
        var peak = 0f;
        for (var left = Math.Round(seconds * 50); left > 0; left--)
        {
            Application.RunFrame(0.02f);
            Mixer.Render(s_sound);
            foreach (var sample in s_sound)
            {
                peak = MathF.Max(peak, sample);
            }
        }

        return peak;
    }
}
