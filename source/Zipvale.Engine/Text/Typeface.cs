using System.Numerics;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Zipvale.Engine;

/// <summary>One font file: its glyphs, and their spacing and ligatures.</summary>
internal sealed class Typeface
{
    /// <summary>Size at which glyphs are rendered and measured, in pixels.</summary>
    public const float Em = 64;

    /// <summary>The shaper's units per pixel.</summary>
    private const int Precision = 64;

    private static readonly Dictionary<string, Typeface> s_known = [];
    private static int s_count;

    private readonly SKTypeface _typeface;
    private readonly HarfBuzzSharp.Font _shaper;
    private readonly Buffer _buffer = new();

    public Typeface(SKTypeface typeface)
    {
        Font = new SKFont(typeface, Em) { Subpixel = true, Hinting = SKFontHinting.None };
        _typeface = typeface;
        _shaper = new HarfBuzzSharp.Font(new Face(ReadTable));
        _shaper.SetScale((int)Em * Precision, (int)Em * Precision);
        Number = s_count++;
    }

    /// <summary>Identifies the typeface in dictionaries.</summary>
    public int Number { get; }

    public SKFont Font { get; }

    /// <summary>Returns the typeface at a resource path, or null if the file is missing or damaged.</summary>
    public static Typeface? Find(string path)
    {
        lock (s_known)
        {
            if (s_known.TryGetValue(path, out var known))
            {
                return known;
            }

            if (Resources.FindFile(path, [".ttf", ".otf"]) is not { } file)
            {
                return null;
            }

            if (SKTypeface.FromFile(file) is { } typeface)
            {
                return s_known[path] = new Typeface(typeface);
            }

            Log.Error($"The font {path} cannot be read.");
            return null;
        }
    }

    public static Typeface Of(SKTypeface typeface)
    {
        lock (s_known)
        {
            var key = $"{typeface.FamilyName} {typeface.FontWeight}";
            return s_known.TryGetValue(key, out var known) ? known : s_known[key] = new Typeface(typeface);
        }
    }

    public bool Has(int character) => Font.GetGlyph(character) != 0;

    /// <summary>
    /// Shapes a text: adds its glyphs to `letters`, each with the index of its character, its offset and its advance.
    /// </summary>
    public void Shape(string text, List<(uint Glyph, int Character, Vector2 Offset, float Advance)> letters)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text);
        _buffer.GuessSegmentProperties();
        _shaper.Shape(_buffer);
        var infos = _buffer.GetGlyphInfoSpan();
        var positions = _buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            var offset = new Vector2(positions[i].XOffset, positions[i].YOffset) / Precision;
            letters.Add((infos[i].Codepoint, (int)infos[i].Cluster, offset, (float)positions[i].XAdvance / Precision));
        }
    }

    /// <summary>Returns a raw table of the font, whatever container the file has.</summary>
    private Blob ReadTable(Face face, Tag tag)
    {
        var size = _typeface.GetTableSize(tag);
        if (size <= 0)
        {
            return Blob.Empty;
        }

        var memory = Marshal.AllocHGlobal(size);
        return _typeface.TryGetTableData(tag, 0, size, memory)
            ? new Blob(memory, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory))
            : Blob.Empty;
    }
}
