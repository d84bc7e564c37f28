using SkiaSharp;
using Svg.Skia;

namespace Zipvale.Workshop.Packer;

/// <summary>A source picture, drawn at any density. Its middle is the pivot.</summary>
internal sealed class Picture : IDisposable
{
    /// <summary>Pixels per unit in bitmap pictures.</summary>
    private const float PixelDensity = 2;

    private readonly SKSvg? _drawing;
    private readonly SKImage? _image;

    private Picture(string name, SKSvg drawing, SKSize size)
    {
        Name = name;
        _drawing = drawing;
        Size = size;
    }

    private Picture(string name, SKImage image)
    {
        Name = name;
        _image = image;
        Size = new SKSize(image.Width / PixelDensity, image.Height / PixelDensity);
    }

    public string Name { get; }

    /// <summary>In units of the layout.</summary>
    public SKSize Size { get; }

    public static Picture Read(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        if (Path.GetExtension(file) == ".png")
        {
            return SKImage.FromEncodedData(file) is { } image ? new Picture(name, image) : throw Unreadable(file, null);
        }

        try
        {
            var drawing = new SKSvg();
            return drawing.Load(file) is { CullRect: { IsEmpty: false } area }
                ? new Picture(name, drawing, area.Size)
                : throw Unreadable(file, null);
        }
        catch (System.Xml.XmlException exception)
        {
            throw Unreadable(file, exception);
        }
    }

    /// <summary>Renders the canvas with premultiplied alpha. The density is in pixels per unit.</summary>
    /// <param name="margin">Pixels to add on each side, for what reaches beyond the canvas.</param>
    public SKBitmap Draw(float density, int margin = 0)
    {
        var width = Math.Max(1, (int)MathF.Round(Size.Width * density));
        var height = Math.Max(1, (int)MathF.Round(Size.Height * density));
        var pixels = new SKBitmap(width + 2 * margin, height + 2 * margin, SKColorType.Rgba8888, SKAlphaType.Premul);
        pixels.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(pixels);
        canvas.Translate(margin, margin);
        if (_image is not null)
        {
            canvas.DrawImage(
                _image,
                new SKRect(0, 0, width, height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
            );
        }
        else
        {
            var picture = _drawing!.Picture!;
            canvas.Scale(width / picture.CullRect.Width, height / picture.CullRect.Height);
            canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
            canvas.DrawPicture(picture);
        }

        return pixels;
    }

    public void Dispose()
    {
        _drawing?.Dispose();
        _image?.Dispose();
    }

    private static InvalidDataException Unreadable(string file, Exception? cause) =>
        new($"{Path.GetFileName(file)} cannot be read. {cause?.Message}", cause);
}
