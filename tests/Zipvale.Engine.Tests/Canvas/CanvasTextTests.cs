using System.Numerics;

namespace Zipvale.Engine.Tests.Canvases;

public sealed class CanvasTextTests : CanvasTest
{
    [Theory]
    [InlineData("aaaa bbbb cccc", 160, "aaaa bbbb |cccc", false)]
    [InlineData("aaaa-bbbb", 100, "aaaa-|bbbb", false)]
    [InlineData("aaaa\u200Bbbbb", 100, "aaaa\u200B|bbbb", false)]
    [InlineData("a\n\nb", 100, "a\n|\n|b", false)]
    [InlineData("aa bbbb ?", 120, "aa |bbbb ?", false)]
    [InlineData("一二三四五", 90, "一二三|四五", false)]
    [InlineData("一二三，四", 90, "一二|三，四", false)]
    [InlineData("今 ゲームです", 150, "今 |ゲームです", false)]
    [InlineData("aaaaaaaa", 70, "aaaa|aaaa", true)]
    public void LinesBreakWhereTheirScriptAllows(string words, float width, string expected, bool isCut)
    {
        var generated = Text(words, width, 400).Generated;
        var starts = generated.LineStarts.Append(words.Length).ToList();

        Assert.Equal(expected, string.Join('|', starts.Zip(starts.Skip(1), (from, to) => words[from..to])));
        Assert.Equal(isCut, generated.IsCut);
    }

    [Fact]
    public void BestFitShrinksToItsLimitAndThenOverflowsOrTruncates()
    {
        var text = Text(
            "a rather long label",
            400,
            44,
            new FontData
            {
                IsBestFit = true,
                MinSize = 22,
                MaxSize = 28,
            }
        );
        Assert.Equal((28, 1), Fit(400));
        Assert.InRange(Fit(230).Size, 23, 27);
        Assert.Equal((22, 2), Fit(150));

        text.FontData = text.FontData with { Truncates = true };
        Assert.Equal((22, 1), Fit(150));
        Assert.True(text.Generated.IsCut);

        (int Size, int Lines) Fit(float width)
        {
            text.RectTransform.SetSize(Axis.Horizontal, width);
            return (text.Generated.FontSize, text.Generated.LineStarts.Count);
        }
    }

    [Fact]
    public void ALinkIsFoundUnderItsLettersOnly()
    {
        var text = Text("see\n<link=\"terms\">the terms</link> now", 400, 100);

        Assert.Equal("terms", text.LinkAt(new Vector2(50, 40)));
        Assert.Null(text.LinkAt(new Vector2(20, 80)));
        Assert.Null(text.LinkAt(new Vector2(170, 40)));
    }

    private CanvasText Text(string words, float width, float height, FontData? data = null) =>
        Box(0, 0, width, height)
            .AddComponent<CanvasText>(text => (text.Text, text.FontData) = (words, data ?? FontData.Default));
}
