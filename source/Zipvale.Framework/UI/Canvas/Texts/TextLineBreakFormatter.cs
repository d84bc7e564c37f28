using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Moves the line breaks of a text without spaces so that no line begins with punctuation.</summary>
public static class TextLineBreakFormatter
{
    private const string AvoidAtStartOfLine = "，,。！？：;」』］｝＞》〉－⋯）（、";

    public static void FormatText(CanvasText? textToReformat)
    {
        if (textToReformat == null)
        {
            Zazoriv.LogWarning("Cannot find text to reformat.");
            return;
        }

        Canvas.UpdateAllNow();
        var generator = new TextGenerator();
        // Limit the passes to one for each character: a text of nothing but punctuation would never succeed.
        for (var passesLeft = textToReformat.Text.Length; passesLeft > 0; passesLeft--)
        {
            generator.Generate(
                textToReformat.Text,
                CopyFrom(textToReformat.SettingsFor(textToReformat.RectTransform.Size))
            );
            if (GenerateText(generator.LineStarts, textToReformat.Text, textToReformat))
            {
                return;
            }
        }
    }

    /// <summary>
    /// Does one pass, in which a line that begins with punctuation also gets the character before it. Returns whether
    /// no line had to be changed.
    /// </summary>
    /// <param name="lineInfo">The index of each line's first character.</param>
    public static bool GenerateText(IReadOnlyList<int> lineInfo, string fullContent, CanvasText textToReformat)
    {
        var text = fullContent;
        foreach (var start in lineInfo)
        {
            if (start == 0 || start >= fullContent.Length || !AvoidAtStartOfLine.Contains(fullContent[start]))
            {
                continue;
            }

            var index = FindNextMostValidIndex(text.Length - fullContent.Length + start - 1, text);
            // Insert no break next to an existing one, and none into a tag.
            if (index > 0 && text[index] is not ('\n' or '>') && text[index - 1] != '\n')
            {
                text = text.Insert(index, "\n");
            }
        }

        textToReformat.Text = text;
        return text.Length == fullContent.Length;
    }

    /// <summary>
    /// Returns the last index up to <paramref name="indexToSearchFrom"/> whose character may begin a line, or that
    /// index itself if there is none.
    /// </summary>
    public static int FindNextMostValidIndex(int indexToSearchFrom, string fullContent) =>
        fullContent.AsSpan(0, indexToSearchFrom + 1).LastIndexOfAnyExcept(AvoidAtStartOfLine) is >= 0 and var index
            ? index
            : indexToSearchFrom;

    public static TextGenerationSettings CopyFrom(TextGenerationSettings o) => o with { };

    public static void PrintTextGenerator(TextGenerator g) =>
        Print(
            "<color=yellow>===PRINTING TEXT GENERATOR INFO===</color>",
            $"Character Count: {g.CharacterCount}",
            $"Character count visible: {g.VisibleCharacterCount}",
            $"Characters: A list with the count of {g.CharacterCount}",
            $"Font size used for best fit: {g.FontSize}",
            $"Line count: {g.LineStarts.Count}",
            $"Lines: A list with the count of {g.LineStarts.Count}",
            $"Rect extents: {g.Area}",
            $"Vertex count: {g.VisibleCharacterCount * 4}",
            $"Verts: four for each of {g.VisibleCharacterCount} letters"
        );

    public static void PrintTextGenerationSettings(TextGenerationSettings s) =>
        Print(
            "<color=yellow>===PRINTING TEXT GENERATOR SETTINGS INFO===</color>",
            $"Font: {s.FontData.Font}",
            $"Color: {s.Color}",
            $"Font size: {s.FontData.Size}",
            $"Line spacing: {s.FontData.LineSpacing}",
            $"Rich text: {s.FontData.IsRichText}",
            $"Scale factor: {Screen.Scale}",
            $"Font style: {s.FontData.Style}",
            $"Text anchor: {s.FontData.Alignment}",
            $"Align by geometry: {s.FontData.AlignsByGeometry}",
            $"Resize for best fit: {s.FontData.IsBestFit}",
            $"Resize min size: {s.FontData.MinSize}",
            $"Resize max size: {s.FontData.MaxSize}",
            "Update bounds: True",
            $"Vertical overflow: {!s.FontData.Truncates}",
            $"Horizontal overflow: {!s.FontData.Wraps}",
            $"Generation extents: {s.Extents}",
            $"Pivot: {s.Pivot}",
            $"Generate out of bounds: {!s.FontData.Truncates}"
        );

    private static void Print(params ReadOnlySpan<string> lines)
    {
        foreach (var line in lines)
        {
            Zazoriv.Log(line);
        }
    }
}
