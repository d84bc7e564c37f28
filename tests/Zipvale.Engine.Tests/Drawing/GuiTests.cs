using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

public class GuiTests : DrawingTest
{
    private class Panel : Component
    {
        public Action? Draw;

        protected override void OnImmediateDraw() => Draw?.Invoke();
    }

    private static Panel MakePanel(Action draw)
    {
        var panel = new SceneObject("Panel").AddComponent<Panel>();
        panel.Draw = draw;
        return panel;
    }

    [Fact]
    public void DisplaysLieOverTheGamesPicture()
    {
        FlatCamera(author: camera => camera.BackgroundColor = new Color(0, 0, 1));
        var style = new GuiStyle { Background = new Color(1, 0, 0, 0.5f), FontSize = 30 };
        var text = "";
        MakePanel(() => Gui.Label(new Rect(0, 0, 80, 30), text, style));
        Frame();
        // The area is told from the upper left, the picture read from the lower left.
        AssertNear(new Color32(128, 0, 128), At(-4, 4));
        AssertNear(new Color32(0, 0, 255), At(-4, -4));
        AssertNear(new Color32(0, 0, 255), At(4, 4));
        Assert.DoesNotContain(Graphics.ReadPixels(), pixel => pixel.G > 200);

        text = "HHH";
        Frame();
        Assert.Contains(Graphics.ReadPixels(), pixel => pixel.G > 200);
    }

    [Fact]
    public void AButtonIsPressedWhenThePressBeginsAndEndsOnIt()
    {
        var clicks = 0;
        MakePanel(() => clicks += Gui.Button(new Rect(10, 10, 40, 20), "Go") ? 1 : 0);
        foreach (var (from, to, expected) in new[] { (20, 30, 1), (20, 90, 1), (90, 20, 1), (45, 15, 2) })
        {
            Input.Post(new InputEvent(InputKind.MouseDown, 0, new Vector2(from, Height - 20)));
            Frame();
            Input.Post(new InputEvent(InputKind.MouseMove, 0, new Vector2(to, Height - 20)));
            Input.Post(new InputEvent(InputKind.MouseUp, 0, new Vector2(to, Height - 20)));
            Frame();
            Frame();
            Assert.Equal(expected, clicks);
        }
    }
}
