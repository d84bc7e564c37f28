using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Zipvale.Engine;

/// <summary>A glyph of a laid-out text: its position, size, advance and formatting.</summary>
internal readonly record struct PlacedGlyph(Glyph Glyph, Vector2 Position, float Size, float Advance, TextMarks Marks);

/// <summary>
/// Breaks a text into lines. Positions are in the unit of the font size, relative to the start of the first baseline.
/// Finding the glyphs is the costly step; they can then be broken into lines at any size and width without allocating.
/// </summary>
/// <param name="bold">The font for bold letters. If it is null, they look like the others.</param>
internal sealed class TextLayout(Font font, Font? bold = null)
{
    private const char ZeroWidthSpace = '\u200B';

    /// <summary>No line begins with a closing character or ends with an opening one, even between ideographs.</summary>
    private const string Closing = ",.!?:;)，。、！？：；）」』】〉》”’ー…々";
    private const string Opening = "(（「『【〈《“‘";

    private readonly List<Letter> _letters = [];
    private readonly List<Line> _lines = [];
    private readonly List<(uint Glyph, int Character, Vector2 Offset, float Advance)> _shaped = [];
    private float _size;

    /// <param name="Index">The index of the letter's character in the text.</param>
    /// <param name="Offset">In ems, like the advance.</param>
    private readonly record struct Letter(
        char Character,
        int Index,
        Glyph Glyph,
        Vector2 Offset,
        float Advance,
        TextMarks Marks
    );

    /// <summary>The letters from `First` up to but not including `End`; blanks at a break belong to no line.</summary>
    private readonly record struct Line(int First, int End, int Start, float Width);

    /// <summary>The visible glyphs, and the blanks within links.</summary>
    public List<PlacedGlyph> Glyphs { get; } = [];

    public float Width { get; private set; }

    public float Ascent { get; private set; }

    public float Descent { get; private set; }

    public float LineHeight { get; private set; }

    public float Height => Ascent + Descent + (_lines.Count - 1) * LineHeight;

    public int LineCount => _lines.Count;

    /// <summary>True when a word was wider than a line.</summary>
    public bool HasSplitWord { get; private set; }

    /// <summary>The index in the text of a line's first character.</summary>
    public int StartOf(int line) => _lines[line].Start;

    public GlyphAtlas AtlasOf(in TextMarks marks) => FontOf(marks).Atlas;

    /// <summary>Runs the three steps below for a text that does not wrap.</summary>
    public void Set(string text, float size, float lineSpacing, float alignment, bool isRich)
    {
        Shape(text, isRich);
        Break(size, lineSpacing, float.PositiveInfinity);
        Place(alignment, LineCount);
    }

    /// <summary>First step: finds the glyphs.</summary>
    public void Shape(string text, bool isRich, FontStyle style = FontStyle.Normal)
    {
        _letters.Clear();
        var tags = new TextTags(style);
        var start = 0;
        foreach (var line in text.Split('\n'))
        {
            if (start > 0)
            {
                _letters.Add(new Letter('\n', start - 1, default, default, 0, default));
            }

            ShapeLine(line.TrimEnd('\r'), start, isRich, tags);
            start += line.Length + 1;
        }
    }

    /// <summary>Second step: breaks the glyphs into lines, after which all sizes are known.</summary>
    public void Break(float size, float lineSpacing, float maxWidth)
    {
        _lines.Clear();
        (_size, Width, HasSplitWord) = (size, 0, false);
        var metrics = font.First.Font.Metrics;
        Ascent = -metrics.Ascent / Typeface.Em * size;
        Descent = metrics.Descent / Typeface.Em * size;
        LineHeight = (Ascent + Descent) * lineSpacing;

        var letters = CollectionsMarshal.AsSpan(_letters);
        var (first, lastBreak, pen) = (0, 0, 0f);
        for (var i = 0; i < letters.Length; i++)
        {
            var character = letters[i].Character;
            if (character == '\n')
            {
                AddLine(first, i);
                (first, pen) = (i + 1, 0);
                continue;
            }

            if (i > first && MayBreak(letters[i - 1].Character, character))
            {
                lastBreak = i;
            }

            pen += letters[i].Advance * size;
            // The tolerance keeps a text on one line if the rectangle is exactly as wide as the text.
            if (pen > maxWidth + 0.01f && i > first && !IsBlank(character))
            {
                HasSplitWord |= lastBreak <= first;
                var next = lastBreak > first ? lastBreak : i;
                var end = next;
                while (end > first && IsBlank(letters[end - 1].Character))
                {
                    end--;
                }

                AddLine(first, end);
                (first, i, pen) = (next, next - 1, 0);
            }
        }

        AddLine(first, letters.Length);
    }

    /// <summary>Last step: fills <see cref="Glyphs"/> with the first `lineCount` lines.</summary>
    /// <param name="alignment">0 = left, 0.5 = middle, 1 = right.</param>
    public void Place(float alignment, int lineCount)
    {
        Glyphs.Clear();
        for (var row = 0; row < lineCount; row++)
        {
            var line = _lines[row];
            var pen = new Vector2((Width - line.Width) * alignment, -row * LineHeight);
            foreach (ref readonly var letter in CollectionsMarshal.AsSpan(_letters)[line.First..line.End])
            {
                var advance = letter.Advance * _size;
                if (!letter.Glyph.IsEmpty || letter.Marks.Link is not null)
                {
                    Glyphs.Add(
                        new PlacedGlyph(
                            letter.Glyph,
                            pen + letter.Offset * _size,
                            _size * letter.Marks.Size,
                            advance,
                            letter.Marks
                        )
                    );
                }

                pen.X += advance;
            }
        }
    }

    private static bool IsBlank(char character) => character is ' ' or ZeroWidthSpace;

    private static bool MayBreak(char before, char after)
    {
        // In French, a space precedes some closing marks; a line must not break there either.
        if (IsBlank(after) || Closing.Contains(after) || Opening.Contains(before))
        {
            return false;
        }

        if (IsBlank(before) || before is '-' or '–' or '。' or '、')
        {
            return true;
        }

        // Hiragana continues the word before it, and so does katakana after katakana: no line breaks there.
        var continuesWord = IsHiragana(after) || IsKatakana(before) && IsKatakana(after);
        return !continuesWord && (before >= Font.FirstIdeograph || after >= Font.FirstIdeograph);
    }

    private static bool IsHiragana(char character) => character is >= '\u3041' and <= '\u309F';

    private static bool IsKatakana(char character) => character is >= '\u30A1' and <= '\u30FF';

    private Font FontOf(in TextMarks marks) => marks.IsBold && bold != null ? bold : font;

    private void AddLine(int first, int end)
    {
        var width = 0f;
        foreach (ref readonly var letter in CollectionsMarshal.AsSpan(_letters)[first..end])
        {
            width += letter.Advance * _size;
        }

        var start =
            first < _letters.Count ? _letters[first].Index
            : first > 0 ? _letters[^1].Index + 1
            : 0;
        _lines.Add(new Line(first, end, start, width));
        Width = MathF.Max(Width, width);
    }

    private void ShapeLine(string line, int lineStart, bool isRich, TextTags tags)
    {
        var marks = tags.Marks;
        var ideographs = FontOf(marks).FaceForIdeographs(line);
        Typeface? face = null;
        var runStart = 0;
        for (var i = 0; i < line.Length; )
        {
            if (isRich && tags.Take(line, i) is > 0 and var length)
            {
                // The characters collected so far have the formatting from before the tag.
                Flush(i);
                runStart = i += length;
                marks = tags.Marks;
                ideographs = FontOf(marks).FaceForIdeographs(line);
                continue;
            }

            if (line[i] == ZeroWidthSpace)
            {
                Flush(i);
                _letters.Add(new Letter(ZeroWidthSpace, lineStart + i, default, default, 0, marks));
                runStart = ++i;
                continue;
            }

            Rune.DecodeFromUtf16(line.AsSpan(i), out var rune, out _);
            var wanted =
                rune.Value >= Font.FirstIdeograph && ideographs?.Has(rune.Value) == true
                    ? ideographs
                    : FontOf(marks).FaceFor(rune.Value);
            if (wanted != face)
            {
                Flush(i);
                (face, runStart) = (wanted, i);
            }

            i += StringInfo.GetNextTextElementLength(line, i);
        }

        Flush(line.Length);

        void Flush(int end)
        {
            if (end == runStart || face is null)
            {
                return;
            }

            var scale = marks.Size / Typeface.Em;
            _shaped.Clear();
            face.Shape(line[runStart..end], _shaped);
            foreach (var (number, character, offset, advance) in _shaped)
            {
                var (index, glyph) = (runStart + character, AtlasOf(marks).Find(face, number));
                _letters.Add(new Letter(line[index], lineStart + index, glyph, offset * scale, advance * scale, marks));
            }
        }
    }
}
