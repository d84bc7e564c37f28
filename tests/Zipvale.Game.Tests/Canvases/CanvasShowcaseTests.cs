using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Canvases;

public sealed class CanvasShowcaseTests : PlayTest
{
    private static readonly Key[] s_keys = [Key.Up, Key.Down, Key.Down, Key.Left, Key.Right, Key.Enter, Key.Space];

    public CanvasShowcaseTests()
    {
        StartShowcase("Canvas");
        Play(0.1f);
    }

    [Fact]
    public void ADropdownIsChosenFromByFingerAndByKeys()
    {
        var years = Find("Years")!.GetComponent<TUIDropdown>()!;
        Tap(years.SceneObject);
        Play(0.6f);
        Tap(Find("1982")!);
        Assert.Equal(("1982", false), (years.CurrentSelection(), years.IsOpen));

        foreach (var key in Enumerable.Repeat(Key.Down, 10).Prepend(Key.Enter).Append(Key.Left).Append(Key.Enter))
        {
            Press(key);
        }

        Assert.Equal(("1992", false), (years.CurrentSelection(), years.IsOpen));
        Assert.Same(years.SceneObject, EventSystem.Current!.Selected);
    }

    [Fact]
    public void ALongListScrollsWithoutLayoutOrAllocation()
    {
        var rows = Find("Rows")!.GetComponent<TUIScrollArea>()!;
        rows.OnWheel(new Vector2(0, -100));
        Frames(2, 0.01f);

        var before = (CanvasLayout.PassCount, GC.GetAllocatedBytesForCurrentThread());
        Frames(200, 0.01f);
        Assert.Equal(before, (CanvasLayout.PassCount, GC.GetAllocatedBytesForCurrentThread()));
        Assert.Equal(9000, rows.Offset, 1f);
    }

    [Fact]
    public void TenThousandRandomInputsLeaveNothingStuckAndNeverLoseTheRing()
    {
        var random = new Random(21);
        for (var i = 0; i < 10_000; i++)
        {
            var (x, y, finger) = (random.Next(Screen.Width), random.Next(Screen.Height), random.Next(3));
            var key = s_keys[random.Next(s_keys.Length)];
            Action[] inputs =
            [
                () => FingerDown(x, y, finger),
                () => FingerMove(x, y, finger),
                () => FingerUp(x, y, finger),
                () => Tap(new Vector2(x, y), finger: 3),
                () => MoveMouse(x, y),
                () => PressMouse(x, y),
                () => ReleaseMouse(x, y),
                () => TurnWheel(finger * 2 - 2),
                () => KeyDown(key),
                () => KeyUp(key),
                () => Press(key),
                () => Press(key),
            ];
            inputs[random.Next(inputs.Length)]();
            Play();
            AssertRingIsSeen();
        }

        // Events that came too fast for their frame are still queued.
        Play(1);
        Input.Post(new InputEvent(InputKind.ReleaseAll));
        Play(4);
        var passes = CanvasLayout.PassCount;
        Play(1);
        Assert.Equal(passes, CanvasLayout.PassCount);
        Assert.DoesNotContain(Selectable.Active, static control => control.State == ControlState.Pressed);
        Assert.Empty(Errors);

        Find("Years")!.GetComponent<TUIDropdown>()!.Close();
        Tap(Vector2.One);
        Find("Rows")!.GetComponent<TUIScrollArea>()!.Offset = 0;
        Tap(Find("Row2")!);
        Assert.Equal("Row 2", Find("News")!.GetComponent<TUIText>()!.Value);
    }

    private static void AssertRingIsSeen()
    {
        if (!EventSystem.IsUsingKeys)
        {
            return;
        }

        var control = EventSystem.Current!.Selected!.GetComponent<Selectable>()!;
        Assert.True(control.FocusMark!.IsActive, control.Name);
        var (box, window) = (
            control.RectTransform.RectIn(null),
            control.SceneObject.GetComponentInParent<ScrollArea>()!.RectTransform.RectIn(null)
        );
        Assert.True(box.Y >= window.Y && box.YMax <= window.YMax, $"{control.Name} at {box} has left {window}");
    }
}
