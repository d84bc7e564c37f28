using SkiaSharp;

namespace Zipvale.Workshop.Packer;

/// <summary>
/// Packs a folder's pictures into atlases, at several densities. A text file lists the position of each picture. In
/// it, `resolution SCALE` begins a density, and `page PATH` a texture. Every other line describes a picture: its name,
/// the corners of its shape around the pivot, and the corners of its area in the texture, all separated by tabs.
/// </summary>
internal sealed class AtlasJob(string folder, string name, string target, string[] files)
    : Job(folder, name, target, files)
{
    private const int MaxPageSize = 4096;

    /// <summary>Empty space around each picture, since mipmaps blend neighbouring pixels.</summary>
    private const int Margin = 4;

    /// <summary>Units beyond the canvas that are still drawn.</summary>
    private const int Overhang = 12;

    /// <summary>
    /// Pixels per unit, each with the lowest screen scale that needs it. The finest comes first.
    /// </summary>
    private static readonly (float Density, float Scale)[] s_resolutions = [(2, 1.55f), (1.5f, 1.1f), (1, 0.5f)];

    private static readonly int[] s_pageWidths = [256, 384, 512, 768, 1024, 1536, 2048, 3072, MaxPageSize];

    private sealed record Frame(string Name, SKBitmap Bitmap, SKRectI Area)
    {
        public SKSizeI Room { get; } = new(RoundUp(Area.Width + 2 * Margin), RoundUp(Area.Height + 2 * Margin));

        /// <summary>
        /// Rounds up to a multiple of 4, so that edges stay on whole pixels in the mipmaps of half and quarter size.
        /// </summary>
        private static int RoundUp(int size) => (size + 3) / 4 * 4;
    }

    private sealed record Page(int Width, int Height, List<(Frame Frame, SKPointI Place)> Frames);

    public override string[] Run()
    {
        var pictures = Array.ConvertAll(Files, Picture.Read);
        var shortName = Name[(Name.LastIndexOf('/') + 1)..];
        var path = $"SpriteAtlases/{Name}/{shortName}";
        var outputs = new List<string>();
        using var list = new StringWriter();
        foreach (var (density, scale) in s_resolutions)
        {
            list.WriteLine($"resolution\t{scale}");
            var frames = new Frame[pictures.Length];
            Parallel.For(0, frames.Length, i => frames[i] = Draw(pictures[i], density));
            var pages = Arrange(frames);
            for (var i = 0; i < pages.Count; i++)
            {
                var page = $"{path}@{density}x" + (i == 0 ? "" : $"-{i + 1}");
                list.WriteLine($"page\t{page}");
                Describe(pages[i], density, list);
                var file = Path.Combine(Target, page + ".png");
                Save(pages[i], file);
                outputs.Add(file);
            }

            Array.ForEach(frames, static frame => frame.Bitmap.Dispose());
        }

        Array.ForEach(pictures, static picture => picture.Dispose());
        var description = Path.Combine(Target, path + "Data.atlas");
        SafeOutput.Write(description, stream => stream.Write(System.Text.Encoding.UTF8.GetBytes(list.ToString())));
        return [.. outputs, description];
    }

    private static Frame Draw(Picture picture, float density)
    {
        // Outlines and flags may reach a little over the edge.
        var bitmap = picture.Draw(density, (int)(Overhang * density));
        return new Frame(picture.Name, bitmap, Pixels.UsedArea(bitmap));
    }

    /// <summary>Arranges all frames on the smallest page that holds them, or else on several pages.</summary>
    private static List<Page> Arrange(Frame[] frames)
    {
        var rest = frames.OrderByDescending(static frame => frame.Room.Height).ToList();
        var widest = rest.Max(static frame => frame.Room.Width);
        Page? best = null;
        foreach (var width in s_pageWidths.Append(widest).Where(width => width >= widest && width <= MaxPageSize))
        {
            var page = Fill(width, rest);
            if (page.Frames.Count == rest.Count && !(page.Width * page.Height >= best?.Width * best?.Height))
            {
                best = page;
            }
        }

        if (best is not null)
        {
            return [best];
        }

        var pages = new List<Page>();
        while (rest.Count > 0)
        {
            var page = Fill(MaxPageSize, rest);
            if (page.Frames.Count == 0)
            {
                throw new InvalidDataException($"{rest[0].Name} is too large for an atlas.");
            }

            pages.Add(page);
            rest.RemoveAll(frame => page.Frames.Exists(placed => placed.Frame == frame));
        }

        return pages;
    }

    private static Page Fill(int width, List<Frame> frames)
    {
        var skyline = new Skyline(width, MaxPageSize);
        var placed = new List<(Frame, SKPointI)>();
        foreach (var frame in frames)
        {
            if (skyline.Place(frame.Room) is { } place)
            {
                placed.Add((frame, new SKPointI(place.X + Margin, place.Y + Margin)));
            }
        }

        return new Page(width, skyline.Height, placed);
    }

    private static void Save(Page page, string file)
    {
        using var bitmap = new SKBitmap(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        bitmap.Erase(SKColors.Transparent);
        foreach (var (frame, place) in page.Frames)
        {
            Pixels.Copy(frame.Bitmap, frame.Area, bitmap, place);
        }

        Pixels.Save(bitmap, file);
    }

    /// <summary>Lists the pictures of a page. The y axis points down in pictures and up in the game.</summary>
    private static void Describe(Page page, float density, TextWriter list)
    {
        foreach (var (frame, place) in page.Frames)
        {
            var (middleX, middleY) = (frame.Bitmap.Width / 2f, frame.Bitmap.Height / 2f);
            list.WriteLine(
                string.Join(
                    '\t',
                    frame.Name,
                    (frame.Area.Left - middleX) / density,
                    (middleY - frame.Area.Bottom) / density,
                    (frame.Area.Right - middleX) / density,
                    (middleY - frame.Area.Top) / density,
                    (float)place.X / page.Width,
                    1 - (float)(place.Y + frame.Area.Height) / page.Height,
                    (float)(place.X + frame.Area.Width) / page.Width,
                    1 - (float)place.Y / page.Height
                )
            );
        }
    }
}
