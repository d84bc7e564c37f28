using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public class UIPanelTests : WorldTest
{
    private static readonly Vector3 s_below = new(0, -500, 0);

    private readonly List<bool> _completed = [];

    private UIPanel MakePanel(Action<UIPanel> author)
    {
        var panel = new SceneObject("Panel").AddComponent<UIPanel>(panel =>
        {
            panel.HiddenPositionDiff = s_below;
            author(panel);
        });
        panel.PanelAnimationComplete = _completed.Add;
        return panel;
    }

    [Fact]
    public void APanelSlidesInAndOut()
    {
        var panel = MakePanel(static panel => panel.ShouldHideOnStart = true);
        Frame();
        Assert.Equal((s_below, true), (panel.Position, panel.IsHidden));
        panel.Toggle(display: true);
        Frames(2);
        Assert.InRange(panel.Position.Y, -499, -1);
        Frames(4);
        Assert.Equal((Vector3.Zero, false), (panel.Position, panel.IsHidden));
        Assert.Equal([false], _completed);
    }

    [Fact]
    public void ACopyOfAHiddenPanelIsShownWhereItsOriginalIs()
    {
        var panel = MakePanel(static panel => panel.ShouldHideOnStart = true);
        Frame();
        var copy = SceneObject.Copy(panel);
        Frame();
        Assert.Equal((s_below, true), (copy.Position, copy.IsHidden));
        copy.Toggle(display: true);
        Frames(6);
        Assert.Equal(Vector3.Zero, copy.Position);
    }

    [Fact]
    public void ACopyOfAShownPanelIsHiddenAtTheStartLikeItsOriginal()
    {
        var panel = MakePanel(static panel => panel.ShouldHideOnStart = true);
        panel.Toggle(display: true);
        Frames(6);
        var copy = SceneObject.Copy(panel);
        Frame();
        Assert.Equal((s_below, true), (copy.Position, copy.IsHidden));
    }

    [Theory]
    [InlineData(true, false, 0)]
    [InlineData(true, false, 100)]
    [InlineData(true, true, 100)]
    [InlineData(false, false, 0)]
    [InlineData(false, true, 100)]
    public void ACopyEndsTheMotionOfItsOriginalWhereverItIsPlaced(bool display, bool isHiddenAtStart, float x)
    {
        var panel = MakePanel(panel => panel.IsHiddenAtStart = isHiddenAtStart);
        panel.Position = isHiddenAtStart ? s_below : Vector3.Zero;
        panel.Toggle(!display);
        Frames(8);
        panel.Toggle(display);
        Frames(2);
        var copy = SceneObject.Copy(panel);
        if (x != 0)
        {
            copy.Position = new Vector3(x, 0, 0);
        }

        Frame();
        Assert.Equal((new Vector3(x, display ? 0 : -500, 0), !display), (copy.Position, copy.IsHidden));
        copy.Toggle(display: true);
        Frames(8);
        Assert.Equal(new Vector3(x, 0, 0), copy.Position);
    }

    [Fact]
    public void HidingAPanelOnItsWayInEndsThatWayFirst()
    {
        var panel = MakePanel(static panel => panel.IsHiddenAtStart = true);
        panel.Position = s_below;
        panel.Toggle(display: true);
        Frames(2);
        panel.Toggle(display: false);
        Assert.Equal([true], _completed);
        Frames(8);
        Assert.Equal(s_below, panel.Position);
        Assert.Equal([true, true], _completed);
    }

    [Fact]
    public void APanelThatIsSwitchedOffIsAtOnceWhereItWasSent()
    {
        var panel = MakePanel(static _ => { });
        panel.Toggle(display: false);
        Frames(2);
        panel.SceneObject.SetActive(false);
        Assert.Equal(s_below, panel.Position);
        Assert.Equal([true], _completed);

        panel.Toggle(display: true);
        Assert.Equal(Vector3.Zero, panel.Position);
    }

    [Fact]
    public void AListenerThatSendsThePanelElsewhereHasTheLastWord()
    {
        var panel = MakePanel(static _ => { });
        panel.Toggle(display: true);
        panel.PanelAnimationComplete = isHidden =>
        {
            if (isHidden)
            {
                panel.Toggle(display: true);
            }
        };
        panel.Toggle(display: false);
        Frames(8);
        Assert.Equal((Vector3.Zero, false), (panel.Position, panel.IsHidden));
    }
}
