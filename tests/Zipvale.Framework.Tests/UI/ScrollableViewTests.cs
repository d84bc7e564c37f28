using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.UI;

public sealed class ScrollableViewTests : TouchTest
{
    private readonly ScrollableView _view;
    private readonly Transform _content;
    private readonly TextMesh _words;

    /// <summary>The window reaches from 50 to 150. The content is 1000 high, and its centre starts at -350.</summary>
    public ScrollableViewTests()
    {
        var content = Box("Content", 0, z: 1);
        content.GetComponent<BoxCollider>()!.Size = new Vector3(100, 1000, 0);
        (_content, _words) = (content.Transform, content.AddComponent<TextMesh>());
        _view = Box("Window", 100).AddComponent<ScrollableView>(view => view.ScrollingObject = content);
        Frames(2);
    }

    [Fact]
    public void ADragBeginsAfterTenPixelsAndStopsAtTheEnds()
    {
        Down(100, 60);
        Move(100, 68);
        Move(100, 72);
        Assert.Equal(new Vector3(100, -350, 1), _content.Position);

        Move(100, 102);
        Assert.Equal(-320, _content.Position.Y);
        Move(100, 55);
        Assert.Equal(-350, _content.Position.Y);
        _view.MoveWithDelta(5000);
        Assert.Equal(550, _content.Position.Y);
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(20, 40)]
    public void OnlyAFastFingerFlings(float lastStep, float glide)
    {
        Down(100, 60);
        Move(100, 80);
        Move(100, 80 + lastStep);
        Up(100, 80 + lastStep);
        Frames(10);

        Assert.Equal(-350 + lastStep + glide, _content.Position.Y, 10.1f);
    }

    [Fact]
    public void TheClipFollowsTheWindow()
    {
        _view.Transform.Position += new Vector3(0, 30, 0);
        Frame();

        var material = _words.SharedMaterial!;
        Assert.Equal(
            (ClipShaders.TextHeight, 180, 80),
            (material.Shader.Name, material.GetFloat("_PositionTop"), material.GetFloat("_PositionBottom"))
        );

        // Another language can bring another font.
        _words.Font = Resources.Require<Font>("Fonts/Running");
        _words.Text = "word";
        Assert.NotEqual(default, _words.LocalBounds);
        Assert.Same(material, _words.SharedMaterial);
        Assert.Same(_words.Font.Material.MainTexture, material.MainTexture);
    }

    [Fact]
    public void ASpriteThatGetsItsMaterialLaterIsClippedToo()
    {
        var sprite = Box("Sprite", 0).AddComponent<MeshRenderer>();
        sprite.Transform.SetParent(_content);
        _view.Refresh();
        sprite.SharedMaterial = new Material("Sprites/Default");
        Frame();
        Assert.Equal(
            (ClipShaders.Height, 150),
            (sprite.Material.Shader.Name, sprite.Material.GetFloat("_PositionTop"))
        );
    }

    [Fact]
    public void AGroupOfSpriteTogglesKeepsTheChosenOneOn()
    {
        List<UIToggleButton?> toggles =
        [
            .. new[] { 1, 2 }.Select(static id =>
                Box("Toggle", 200 + id * 200).AddComponent<UIToggleButton>(toggle => toggle.UIButtonID = id)
            ),
        ];
        new SceneObject("Group").AddComponent<ToggleButtonGroup>(group => group.ToggleButtons = toggles);
        Frames(2);
        for (var i = 0; i < 2; i++)
        {
            Down(600);
            Up(600);
            Assert.Equal([false, true], toggles.Select(static toggle => toggle!.ButtonOn));
        }
    }
}
