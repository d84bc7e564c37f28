using System.Globalization;
using System.Numerics;
using System.Text;

namespace Zipvale.Engine;

/// <summary>A letter of a set text: where it stands, how large, and how it is marked.</summary>
internal readonly record struct PlacedGlyph(Glyph Glyph, Vector2 Position, float Size, Color? Color);

/// <summary>Sets a text into lines, in the units of its size, from the start of the first line's baseline.</summary>
internal sealed class TextLayout(Font font)
{
    private readonly List<(float Width, int End)> _lines = [];
    private readonly StringBuilder _run = new();
    private readonly List<(uint Glyph, float X, float Y)> _letters = [];

    public List<PlacedGlyph> Glyphs { get; } = [];

    public float Width { get; private set; }

    public float Ascent { get; private set; }

    public float Descent { get; private set; }

    public float LineHeight { get; private set; }

    public float Height => Ascent + Descent + (_lines.Count - 1) * LineHeight;

    /// <param name="alignment">0 = left, 0.5 = middle, 1 = right.</param>
    public void Set(string text, float size, float lineSpacing, float alignment, bool isRich)
    {
        Glyphs.Clear();
        _lines.Clear();
        Width = 0;
        var metrics = font.First.Font.Metrics;
        Ascent = -metrics.Ascent / Typeface.Em * size;
        Descent = metrics.Descent / Typeface.Em * size;
        LineHeight = (Ascent + Descent) * lineSpacing;
        var marks = new Marks();
        foreach (var line in text.Split('\n'))
        {
            var width = SetLine(line.TrimEnd('\r'), size, -_lines.Count * LineHeight, isRich, marks);
            _lines.Add((width, Glyphs.Count));
            Width = MathF.Max(Width, width);
        }

        Align(alignment);
    }

    private void Align(float alignment)
    {
        var start = 0;
        foreach (var (width, end) in _lines)
        {
            var shift = new Vector2((Width - width) * alignment, 0);
            for (; start < end && shift.X != 0; start++)
            {
                Glyphs[start] = Glyphs[start] with { Position = Glyphs[start].Position + shift };
            }

            start = end;
        }
    }

    private float SetLine(string line, float size, float baseline, bool isRich, Marks marks)
    {
        var pen = 0f;
        Typeface? face = null;
        var ideographs = font.FaceForIdeographs(line);
        for (var i = 0; i < line.Length; )
        {
            if (isRich && line[i] == '<' && marks.Take(line, i) is > 0 and var length)
            {
                // What was gathered bears the marks of before.
                i += length;
                Flush();
                marks.Apply();
                continue;
            }

            var element = StringInfo.GetNextTextElementLength(line, i);
            Rune.DecodeFromUtf16(line.AsSpan(i), out var rune, out _);
            // A zero-width space only tells where a line may break.
            if (rune.Value != 0x200B)
            {
                var wanted =
                    rune.Value >= Font.FirstIdeograph && ideographs is not null ? ideographs : font.FaceFor(rune.Value);
                if (wanted != face)
                {
                    Flush();
                    face = wanted;
                }

                _run.Append(line, i, element);
            }

            i += element;
        }

        Flush();
        return pen;

        void Flush()
        {
            if (_run.Length == 0 || face is null)
            {
                return;
            }

            var scale = size * marks.Size / Typeface.Em;
            _letters.Clear();
            var width = face.Shape(_run.ToString(), _letters);
            foreach (var (number, x, y) in _letters)
            {
                var glyph = font.Atlas.Find(face, number);
                if (!glyph.IsEmpty)
                {
                    var at = new Vector2(pen + x * scale, baseline + y * scale);
                    Glyphs.Add(new PlacedGlyph(glyph, at, size * marks.Size, marks.Color));
                }
            }

            pen += width * scale;
            _run.Clear();
        }
    }

    /// <summary>The tags that a rich text may hold: color=#RRGGBB and size=1.5, each until its end tag; b and i are read over.</summary>
    private sealed class Marks
    {
        private readonly Stack<Color?> _colors = new();
        private readonly Stack<float> _sizes = new();
        private Action? _change;

        public Color? Color => _colors.TryPeek(out var color) ? color : null;

        public float Size => _sizes.TryPeek(out var size) ? size : 1;

        /// <summary>Length of the tag at a place, or 0 when there is none; it counts after <see cref="Apply"/>.</summary>
        public int Take(string line, int start)
        {
            var end = line.IndexOf('>', start);
            if (end < 0)
            {
                return 0;
            }

            var tag = line[(start + 1)..end];
            _change = tag switch
            {
                "/color" => () => _colors.TryPop(out _),
                "/size" => () => _sizes.TryPop(out _),
                "b" or "/b" or "i" or "/i" => static () => { },
                _ when tag.StartsWith("color=#", StringComparison.Ordinal) && IsHex(tag[7..]) => () =>
                    _colors.Push(Engine.Color.FromHex(tag[7..])),
                _ when tag.StartsWith("size=", StringComparison.Ordinal)
                        && float.TryParse(tag[5..], CultureInfo.InvariantCulture, out var size) => () =>
                    _sizes.Push(size),
                _ => null,
            };
            return _change is null ? 0 : end - start + 1;
        }

        public void Apply() => _change?.Invoke();

        private static bool IsHex(string text) => text.Length is 6 or 8 && text.All(char.IsAsciiHexDigit);
    }
}
