using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Resamples a texture with Catmull-Rom weights, taken through four bilinear samples. The result is averaged with the
/// nearest source pixel, which keeps the edges of icons crisp.
/// </summary>
public class BicubicTextureProcessor : ITextureProcessor
{
    /// <summary>Width and height of the result, in pixels.</summary>
    public Vector2 Size { get; set; }

    public Texture2D Process(Texture2D texture) => SampleBicubic(texture, Size);

    public static Texture2D SampleBicubic(Texture2D texture, Vector2 size)
    {
        ArgumentNullException.ThrowIfNull(texture);
        ArgumentOutOfRangeException.ThrowIfLessThan(MathF.Min(size.X, size.Y), 1, nameof(size));
        var (width, height) = ((int)size.X, (int)size.Y);
        var source = texture.Pixels;
        var pixels = new Color32[width * height];
        for (var row = 0; row < height; row++)
        {
            var (lower, upper) = Taps((float)row / height, size.Y);
            var sourceRow = row * texture.Height / height;
            for (var column = 0; column < width; column++)
            {
                var (left, right) = Taps((float)column / width, size.X);
                var filtered = Sample(left, lower) + Sample(right, lower) + Sample(left, upper) + Sample(right, upper);
                Vector4 nearest = (Color)source[column * texture.Width / width + sourceRow * texture.Width];
                var bytes = Vector4.Round(Vector4.Clamp((nearest + filtered) / 2, Vector4.Zero, Vector4.One) * 255);
                pixels[column + row * width] = new Color32((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
            }
        }

        var result = new Texture2D(width, height);
        result.SetPixels(pixels);
        return result;

        Vector4 Sample(Tap x, Tap y) => (Vector4)texture.Sample(x.Place, y.Place) * (x.Weight * y.Weight);
    }

    /// <summary>
    /// Returns the two bilinear samples along one axis. Each of them combines two of the four weights.
    /// </summary>
    private static (Tap Before, Tap After) Taps(float share, float length)
    {
        var position = length * share;
        var centre = MathF.Floor(position - 0.5f) + 0.5f;
        var f = position - centre;
        var (square, cube) = (f * f, f * f * f);
        var w0 = -0.5f * cube + square - 0.5f * f;
        var w1 = 1.5f * cube - 2.5f * square + 1;
        var w3 = 0.5f * cube - 0.5f * square;
        var (before, after) = (w0 + w1, 1 - w0 - w1);

        // Exactly at a pixel's centre, the second sample has no weight, and its position would be 0 / 0.
        var beyond = after == 0 ? 0 : w3 / after;
        return (new Tap((centre - 1 + w1 / before) / length, before), new Tap((centre + 1 + beyond) / length, after));
    }

    private readonly record struct Tap(float Place, float Weight);
}
