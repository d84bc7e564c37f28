/*
 * Checks where canvas rectangles end up, both from anchors and offsets alone and through row,
 * column, grid and aspect components. A plain rectangle answers at once after a change, while the
 * layout components get a frame before their result is read. Heights count upwards from the lower
 * edge.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Canvases;

public sealed class LayoutTests : CanvasTest
{
    [Fact]
    public void ARectangleFollowsItsParentAtOnce()
    {
        var parent = Box(0, 0, 200, 100);
        var child = Box(parent: parent);
        child.SetAnchors(new Vector2(0.5f, 0), Vector2.One);
        child.SetOffsets(new Vector2(10), new Vector2(-10));

        // The child spans the parent's right half less a margin of 10: its left edge is 0.5 * 400
        // + 10 = 210 and its right edge 400 - 10 = 390, so it is 180 wide.
        parent.OffsetMax = new Vector2(400, 200);
        Assert.Equal(new Rect(210, 10, 180, 180), child.RectIn(null));

        child.OffsetMin -= new Vector2(30, 0);
        Assert.Equal(new Rect(180, 10, 210, 180), child.RectIn(null));
        Assert.Equal(child.RectIn(null), SceneObject.Copy(child, parent).RectIn(null));
    }

    [Theory]
    [InlineData(110, 50, 50)]
    [InlineData(210, 75, 125)]
    [InlineData(310, 100, 200)]
    [InlineData(410, 100, 300)]
    public void ARowGivesTheLeastThenThePreferredThenTheRest(float room, float first, float second)
    {
        // The spacing of 10 comes off first. A room of 210 leaves 200: the least widths take 100,
        // and the other 100 covers half of what is wanted beyond them, 25 of 50 and 75 of 150. At
        // 410, the 100 beyond the preferred widths goes to b, the one that is flexible.
        var row = Box(0, 0, room).AddComponent<RowLayout>(static row => row.Spacing = 10);
        var a = Box(parent: row).AddComponent<LayoutElement>(static a => (a.LeastWidth, a.PreferredWidth) = (50, 100));
        var b = Box(parent: row)
            .AddComponent<LayoutElement>(static b => (b.LeastWidth, b.PreferredWidth, b.FlexibleWidth) = (50, 200, 1));
        Frame();

        Assert.Equal((first, second), (a.RectTransform.Size.X, b.RectTransform.Size.X));
        Assert.Equal(first + 10, b.RectTransform.RectIn(null).X);
    }

    [Fact]
    public void AFittedColumnGrowsWithItsTextAndThenRests()
    {
        var column = Box(0, 0, 200).AddComponent<ColumnLayout>();
        column.AddComponent<SizeFitter>();
        var text = Box(parent: column).AddComponent<CanvasText>(static text => text.Text = "one");
        Frame();
        var line = column.RectTransform.Size.Y;

        text.Text = "one line is not enough";
        Frame();
        Assert.Equal(2 * line, column.RectTransform.Size.Y, 0.01f);

        // Equal text and a new colour do not affect sizes, so the counter must stand still.
        var passes = CanvasLayout.PassCount;
        (text.Text, column.Spacing, text.Color) = ("one line is not enough", 0, Color.Black);
        Frames(3);
        Assert.Equal(passes, CanvasLayout.PassCount);

        text.SceneObject.SetActive(false);
        Frame();
        Assert.Equal(0, column.RectTransform.Size.Y);
    }

    [Theory]
    [InlineData(0, 110, 490)]
    [InlineData(2, 0, 380)]
    public void AGridFillsRowByRow(int columns, float x, float y)
    {
        // Without a column count, three cells of 100 with gaps of 10 fit into 350, so the fifth is
        // second in row two, at 700 - 2 * 100 - 10 = 490. With two columns it opens row three.
        var grid = Box(0, 0, 350, 700)
            .AddComponent<GridLayout>(grid => (grid.Spacing, grid.ColumnCount) = (new Vector2(10), columns));
        var cells = Enumerable.Range(0, 5).Select(_ => Box(parent: grid)).ToList();
        Frame();

        Assert.Equal(new Rect(x, y, 100, 100), cells[4].RectIn(null));
    }

    [Theory]
    [InlineData(AspectMode.WidthControlsHeight, 100, 50)]
    [InlineData(AspectMode.HeightControlsWidth, 200, 100)]
    [InlineData(AspectMode.FitInParent, 300, 150)]
    [InlineData(AspectMode.CoverParent, 600, 300)]
    public void AnAspectFitterKeepsTheShape(AspectMode mode, float width, float height)
    {
        // The ratio is width over height, so covering a parent 300 high takes a width of 600.
        var fitter = Box(parent: Box(0, 0, 300, 300))
            .AddComponent<AspectFitter>(fitter => (fitter.Mode, fitter.Ratio) = (mode, 2));
        Frame();

        Assert.Equal(new Vector2(width, height), fitter.RectTransform.Size);
    }
}
