using System.Numerics;
using SkiaSharp;

namespace Zipvale.Engine.Java;

/// <summary>
/// A photo is a picture file that the user chooses, turned upright and scaled down to the quality asked for.
/// </summary>
[JavaClass("com.tavro.hardware.AndroidPhotoLibrary")]
internal static class AndroidPhotoLibrary
{
    /// <summary>
    /// The largest picture that is read: even a small file can declare a size that exceeds the memory.
    /// </summary>
    private const long MostPixels = 128_000_000;

    private static JavaProxy? s_listener;
    private static int s_longestSide = 4096;

    public static void initializeCallbacks(JavaProxy listener) => s_listener = listener;

    public static void setMaxImageQuality(string quality) =>
        s_longestSide = quality switch
        {
            "OneK" => 1024,
            "TwoK" => 2048,
            "ThreeK" => 3072,
            _ => 4096,
        };

    public static void openDeviceLibrary() =>
        FilePicker.PickPicture(static path =>
            MainThread.PostAfter(Task.Run(() => Read(path, s_longestSide)), reading => Deliver(path, reading))
        );

    private static void Deliver(string path, Task<string> reading)
    {
        if (reading.Exception is { } failure)
        {
            Log.Warning($"The photo {path} cannot be read: {failure.GetBaseException().Message}");
        }
        else
        {
            s_listener?.CallBack("OnPhotoSelected", reading.Result);
        }
    }

    /// <summary>Returns the photo as a picture file in Base64.</summary>
    private static string Read(string path, int longestSide)
    {
        using var file = System.IO.File.OpenRead(path);
        using var codec = SKCodec.Create(file) ?? throw new InvalidDataException("it is no picture.");
        if ((long)codec.Info.Width * codec.Info.Height > MostPixels)
        {
            throw new InvalidDataException("it is too large.");
        }

        using var stored = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height));
        if (codec.GetPixels(stored.Info, stored.GetPixels()) != SKCodecResult.Success)
        {
            throw new InvalidDataException("it is damaged.");
        }

        var scale = MathF.Min(1, (float)longestSide / Math.Max(stored.Width, stored.Height));
        var size = Vector2.Max(Vector2.One, Vector2.Round(new Vector2(stored.Width, stored.Height) * scale));
        var upright = codec.EncodedOrigin >= SKEncodedOrigin.LeftTop ? new Vector2(size.Y, size.X) : size;
        using var surface = SKSurface.Create(new SKImageInfo((int)upright.X, (int)upright.Y));
        surface.Canvas.Translate(upright.X / 2, upright.Y / 2);
        TurnUpright(surface.Canvas, codec.EncodedOrigin);
        using var source = SKImage.FromBitmap(stored);
        surface.Canvas.DrawImage(
            source,
            SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        using var picture = surface.Snapshot();
        // A detailed photo in PNG would be larger than the largest file of a texture.
        using var encoded = picture.Encode(
            codec.Info.IsOpaque ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png,
            95
        );
        return Convert.ToBase64String(encoded.AsSpan());
    }

    /// <summary>Applies a photo's EXIF orientation, because cameras store the picture unrotated.</summary>
    private static void TurnUpright(SKCanvas canvas, SKEncodedOrigin origin)
    {
        var (degrees, isMirrored) = origin switch
        {
            SKEncodedOrigin.TopRight => (0, true),
            SKEncodedOrigin.BottomRight => (180, false),
            SKEncodedOrigin.BottomLeft => (180, true),
            SKEncodedOrigin.LeftTop => (90, true),
            SKEncodedOrigin.RightTop => (90, false),
            SKEncodedOrigin.RightBottom => (270, true),
            SKEncodedOrigin.LeftBottom => (270, false),
            _ => (0, false),
        };
        canvas.Scale(isMirrored ? -1 : 1, 1);
        canvas.RotateDegrees(degrees);
    }
}
