using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class TextAreaTests : WorldTest
{
    [Theory]
    [InlineData("one / two", "Line0 one, Line-1 two")]
    [InlineData("one two\nthree four", "Line0 one, Line0 two, Line-1 three, Line-1 four")]
    [InlineData("anextremelylongwordthatstays ^@whole", "Line0 anextremelylongwordthatstays, Line-1 whole")]
    [InlineData("a #7 # b", "Line0 a, Line0 b")]
    public void WordsGoOnTheirLines(string text, string expected)
    {
        var area = Make("an earlier / text / of three lines");
        area.SetText(text);

        Assert.Equal(
            expected,
            string.Join(
                ", ",
                area.TextMeshes.Select(static word =>
                    $"{word.Transform.Parent!.Name} {word.GetComponent<TextMesh>()!.Text}"
                )
            )
        );
        Assert.Equal(area.LineCount, area.Transform.ChildCount);
        Assert.Equal(50 * (area.LineCount + 1), area.GetFlowTextHeight());
    }

    [Fact]
    public void ACopyShowsTheSameWordsOnce()
    {
        var area = Make("first");
        area.SetText("one / two");
        var copy = SceneObject.Copy(area);
        Assert.Equal(
            ["one", "two"],
            copy.SceneObject.GetComponentsInChildren<TextMesh>().Select(static word => word.Text)
        );
        copy.SetText("three");
        Assert.Equal((1, 2), (copy.Transform.ChildCount, area.Transform.ChildCount));
    }

    [Fact]
    public void AnIndentedBoldWordIsMovedByBoth()
    {
        var area = Make("^@hi", static area => area.BoldTextOffset = new Vector3(1, 2, 0));

        Assert.Equal(new Vector3(4 * area.WordSpacing + 1, 2, 0), area.TextMeshes[0].Transform.LocalPosition);
    }

    [Fact]
    public void CentredLinesShareTheMiddleOfTheArea()
    {
        var area = Make("a / longer", static area => area.ShouldAlignCenter = true);

        Assert.All(
            area.TextMeshes,
            static word => Assert.Equal(0, word.GetComponent<TextMesh>()!.Bounds.Center.X, 0.01f)
        );
    }

    private static TextArea Make(string text, Action<TextArea>? author = null)
    {
        var word = new SceneObject("Word").AddComponent<TextMesh>(static mesh =>
            (mesh.CharacterSize, mesh.Anchor) = (40, TextAnchor.MiddleLeft)
        );
        var bounds = new SceneObject("Area").AddComponent<BoxCollider>(static box => box.Size = new Vector3(240, 1, 0));
        return bounds.AddComponent<TextArea>(area =>
        {
            (area.DefaultText, area.TextBounds) = (text, bounds);
            area.NormalTextTemplate = area.BoldTextTemplate = word.SceneObject;
            author?.Invoke(area);
        });
    }
}
