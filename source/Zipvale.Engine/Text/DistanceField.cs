namespace Zipvale.Engine;

/// <summary>
/// Turns the picture of a glyph into a signed distance field, from which it can be drawn sharp at any size, with
/// outlines and shadows.
/// </summary>
internal static class DistanceField
{
    private const float Far = 1e10f;

    /// <summary>
    /// Replaces the coverage of each pixel (0..255) by its distance from the edge: 128 on the edge, 255 if it is
    /// `spread` pixels inside, and almost 0 if it is `spread` pixels outside.
    /// </summary>
    public static void Make(Span<byte> pixels, int width, int height, float spread)
    {
        var outside = new float[width * height];
        var inside = new float[width * height];
        for (var i = 0; i < pixels.Length; i++)
        {
            // The edge runs through partly covered pixels: the coverage gives its distance from the pixel's centre.
            var coverage = pixels[i] / 255f;
            var offset = 0.5f - coverage;
            outside[i] =
                coverage <= 0 ? Far
                : coverage >= 1 ? 0
                : Square(MathF.Max(0, offset));
            inside[i] =
                coverage <= 0 ? 0
                : coverage >= 1 ? Far
                : Square(MathF.Max(0, -offset));
        }

        Transform(outside, width, height);
        Transform(inside, width, height);
        for (var i = 0; i < pixels.Length; i++)
        {
            var distance = MathF.Sqrt(inside[i]) - MathF.Sqrt(outside[i]);
            pixels[i] = (byte)Math.Clamp(128 + distance * 127 / spread, 0, 255);
        }
    }

    private static float Square(float x) => x * x;

    /// <summary>
    /// Replaces each value by the squared distance to the nearest zero: first by columns, then by rows.
    /// </summary>
    private static void Transform(float[] grid, int width, int height)
    {
        var longest = Math.Max(width, height);
        var line = new float[longest];
        var result = new float[longest];
        var parabolas = new int[longest];
        var borders = new float[longest + 1];
        for (var x = 0; x < width; x++)
        {
            Run(x, width, height);
        }

        for (var y = 0; y < height; y++)
        {
            Run(y * width, 1, width);
        }

        void Run(int start, int stride, int length)
        {
            for (var i = 0; i < length; i++)
            {
                line[i] = grid[start + i * stride];
            }

            Envelope(line, result, parabolas, borders, length);
            for (var i = 0; i < length; i++)
            {
                grid[start + i * stride] = result[i];
            }
        }
    }

    /// <summary>Computes the lower envelope of the parabolas that stand on the values of a line.</summary>
    private static void Envelope(float[] line, float[] result, int[] parabolas, float[] borders, int length)
    {
        var last = 0;
        parabolas[0] = 0;
        (borders[0], borders[1]) = (-Far, Far);
        for (var i = 1; i < length; i++)
        {
            float border;
            while (true)
            {
                var other = parabolas[last];
                border = (line[i] - line[other] + i * (float)i - other * (float)other) / (2 * (i - other));
                if (border > borders[last] || last == 0)
                {
                    break;
                }

                last--;
            }

            last = border > borders[last] ? last + 1 : last;
            parabolas[last] = i;
            (borders[last], borders[last + 1]) = (border, Far);
        }

        for (int i = 0, at = 0; i < length; i++)
        {
            while (borders[at + 1] < i)
            {
                at++;
            }

            result[i] = Square(i - parabolas[at]) + line[parabolas[at]];
        }
    }
}
