namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>The reverb of a small wooden room. Nearly all effects share it, so that they belong together.</summary>
public static class Room
{
    private static readonly int[] Echoes = [1116, 1188, 1277, 1356, 1422, 1491];
    private static readonly int[] Diffusers = [556, 441, 341];

    // The two ears hear walls at slightly different distances.
    private const int EarDistance = 23;

    public static float[] Around(float[] dry, double amount, double size, int side, bool loops)
    {
        var wet = new double[dry.Length];
        foreach (var echo in Echoes)
            Echo(dry, wet, (int)(echo * size) + side * EarDistance, 0.74, loops);
        foreach (var diffuser in Diffusers)
            Diffuse(wet, diffuser + side * EarDistance, loops);
        return [.. dry.Select((sample, i) => (float)(sample + wet[i] * amount / Echoes.Length))];
    }

    // A loop is sent through twice: the second time round, the room still holds what rang at the end.
    private static void Echo(float[] dry, double[] wet, int delay, double feedback, bool loops)
    {
        var line = new double[delay];
        double dull = 0;
        for (var pass = loops ? 0 : 1; pass < 2; pass++)
        {
            for (var i = 0; i < dry.Length; i++)
            {
                var place = (pass * dry.Length + i) % delay;
                var heard = line[place];
                dull = heard * 0.65 + dull * 0.35;
                line[place] = dry[i] + dull * feedback;
                if (pass == 1)
                    wet[i] += heard;
            }
        }
    }

    private static void Diffuse(double[] wet, int delay, bool loops)
    {
        var line = new double[delay];
        var input = (double[])wet.Clone();
        for (var pass = loops ? 0 : 1; pass < 2; pass++)
        {
            for (var i = 0; i < input.Length; i++)
            {
                var place = (pass * input.Length + i) % delay;
                var heard = line[place];
                line[place] = input[i] + heard * 0.5;
                if (pass == 1)
                    wet[i] = heard - input[i] * 0.5;
            }
        }
    }
}
