/*
 * Checks the immediate-mode interface, where one call such as Gui.Button both draws a control and
 * reports what happened to it. Panel runs a test's drawing code whenever the engine asks for it,
 * and the captured variables carry results out and changes in. Tests post input events, run frames
 * so that the panel meets them, and then compare. Gui areas count from the upper left but input
 * positions from the lower left, hence the subtractions from the screen height.
 */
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
        // Set after the component exists, which is why Panel accepts a missing Draw.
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
        // The area counts from the upper left, the picture's rows from the lower left.
        AssertNear(new Color32(128, 0, 128), At(-4, 4));
        AssertNear(new Color32(0, 0, 255), At(-4, -4));
        AssertNear(new Color32(0, 0, 255), At(4, 4));
        // Blue and half-transparent red hold no green, so a bright green value can come from the
        // letters alone. An empty text must give none.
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
        // The button spans x from 10 to 50. The expected number is a running total: the second and
        // third presses each have one end at 90, outside, and add nothing.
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

    [Theory]
    [InlineData(InputKind.MouseDown, InputKind.ReleaseAll)]
    [InlineData(InputKind.FingerDown, InputKind.FingerCancel)]
    internal void AButtonIsNotPressedWhenTheSystemTakesTheMouseOrTheFinger(InputKind press, InputKind end)
    {
        var clicks = 0;
        MakePanel(() => clicks += Gui.Button(new Rect(10, 10, 40, 20), "Go") ? 1 : 0);
        foreach (var kind in new[] { press, end })
        {
            Input.Post(new InputEvent(kind, 0, new Vector2(20, Height - 20)));
            Frame();
        }

        // The mouse does count as released, so the button has to tell this end from a real
        // release.
        Assert.Equal((true, 0), (Input.MouseWentUp(), clicks));
    }

    [Fact]
    public void WindowsReportWhatIsPressedInThemAndCanBeDragged()
    {
        Screen.Resize(400, 300);
        // Passed by reference, so dragging the window writes its new place back here.
        var area = new Rect(20, 30, 200, 150);
        var (pressed, lines) = (new List<string>(), 40);
        MakePanel(() =>
        {
            using (Gui.Window("Tracks", ref area))
            {
                using (Gui.Scroll("List", new Vector2(0, 60), staysAtEnd: true))
                {
                    for (var i = 0; i < lines; i++)
                    {
                        Gui.Label($"Line {i}");
                    }
                }

                // Two buttons share a name, so they must be told apart by something other than
                // their text.
                foreach (var name in new[] { "Load", "Load", "Off" })
                {
                    using (Gui.Enabled(name != "Off"))
                    {
                        if (Gui.Button(name))
                        {
                            pressed.Add($"{name} {pressed.Count}");
                        }

                        Gui.Beside();
                    }
                }
            }
        });
        Frames(3);
        Assert.Equal(new Rect(20, 30, 200, 150), area);
        // Single also demands that the last line is listed exactly once. Its height within the
        // window shows that the list has scrolled to its end.
        var last = Gui.Items.Single(item => item.Text == $"Line {lines - 1}").Area;
        Assert.InRange(last.Y, 60, 120);

        // Copied first, because each press runs frames that draw the panel again.
        foreach (var item in Gui.Items.Where(static item => item.Text is "Load" or "Off").ToArray())
        {
            Press(item.Area.X + 4, item.Area.Y + 4, 0, 0);
        }

        Assert.Equal(["Load 0", "Load 1"], pressed);

        // Grabs the window 6 below its upper edge, above its contents, and moves it by (30, 50).
        Press(60, 36, 30, 50);
        Assert.Equal(new Rect(50, 80, 200, 150), area);
        // A height set by the caller must stay, even though the contents need more.
        area = area with { Height = 60 };
        Frames(2);
        Assert.Equal(new Rect(50, 80, 200, 60), area);
    }

    /// <summary>Presses the mouse at a point measured from the upper left, and moves it before the release.</summary>
    private static void Press(float x, float y, float moveX, float moveY)
    {
        var from = new Vector2(x, Screen.Height - y);
        // A positive moveY means down, which is a smaller y for the input.
        var to = from + new Vector2(moveX, -moveY);
        Input.Post(new InputEvent(InputKind.MouseMove, 0, from));
        // The frames after each event let the panel be drawn with the pointer there before the
        // next event arrives.
        Frames(2);
        Input.Post(new InputEvent(InputKind.MouseDown, 0, from));
        Frames(2);
        Input.Post(new InputEvent(InputKind.MouseMove, 0, to));
        Frames(2);
        Input.Post(new InputEvent(InputKind.MouseUp, 0, to));
        Frames(2);
    }
}
