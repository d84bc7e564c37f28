namespace Zipvale.Engine.Tests.Text;

public class TextMeshTests : WorldTest
{
    private readonly TextMesh _mesh;

    public TextMeshTests()
    {
        _mesh = new SceneObject("words").AddComponent<TextMesh>();
        _mesh.CharacterSize = 10;
    }

    private float Width(string text)
    {
        _mesh.Text = text;
        return _mesh.Bounds.Size.X;
    }

    [Fact]
    public void TheBoxFollowsEveryChangeAtOnce()
    {
        Assert.Equal(0, Width(""));
        var single = Width("a");
        Assert.InRange(single, 3, 9);
        Assert.InRange(Width("a a") - 2 * single, 1, 5);
        Assert.Equal(single, Width("<color=#FF0000>a</color>"), 3);
        Assert.True(Width("<3") > single);
        _mesh.IsRichText = false;
        Assert.True(Width("<b>a</b>") > 5 * single);

        Width("a");
        _mesh.CharacterSize = 20;
        Assert.Equal(2 * single, _mesh.Bounds.Size.X, 2);
        var height = _mesh.Bounds.Size.Y;
        Assert.Equal(2 * single, Width("a\na"), 2);
        Assert.Equal(2 * height, _mesh.Bounds.Size.Y, 2);
        _mesh.Transform.EulerAngles = new(0, 0, 90);
        Assert.Equal(2 * height, _mesh.Bounds.Size.X, 2);
    }

    [Theory]
    [InlineData(TextAnchor.UpperLeft, 1, -1)]
    [InlineData(TextAnchor.MiddleCenter, 0, 0)]
    [InlineData(TextAnchor.LowerRight, -1, 1)]
    public void TheAnchorLiesOnTheObject(TextAnchor anchor, int x, int y)
    {
        _mesh.Anchor = anchor;
        _mesh.Text = "Voren\nwins";
        var box = _mesh.Bounds;
        Assert.Equal(box.Extents.X * x, box.Center.X, 3);
        Assert.Equal(box.Extents.Y * y, box.Center.Y, 3);
    }

    [Fact]
    public void TextsThatStayAllocateNothing()
    {
        Width("Ready?");
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            _mesh.Text = "Ready?";
            _ = _mesh.Bounds;
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
