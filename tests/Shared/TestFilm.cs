using Zipvale.Engine;

namespace Zipvale.Tests;

/// <summary>
/// One second that ffmpeg made from formulas: ten pictures of 32 x 16, red above, and below a grey of 25 times their index.
/// Track "eng" is silent for half a second and then a tone of 0.5; track "fre" is a tone of 0.25 throughout.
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
