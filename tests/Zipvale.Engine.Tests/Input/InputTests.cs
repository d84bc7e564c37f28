/*
 * Posts raw finger, mouse and key events and checks what Input reports in the frames that follow.
 * Events wait until Frame takes them in, and a press and its release are shown in separate frames,
 * so that code which looks once per frame sees both. Touches condenses the current fingers into a
 * line of text to compare. The later tests cover second taps that are ignored and TouchScript,
 * which feeds events from lines of text.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests;

public class InputTests : WorldTest
{
    /// <summary>
    /// Gives number, phase and x for each finger, such as "0Began@10 1Moved@25", in the order Input
    /// lists them. No fingers give an empty string.
    /// </summary>
    private static string Touches() =>
        string.Join(" ", Input.Touches.ToArray().Select(touch => $"{touch.Id}{touch.Phase}@{touch.Position.X:0}"));

    [Fact]
    public void ATapWithinOneFrameIsSpreadOverTwo()
    {
        FingerDown(10, 0);
        FingerMove(20, 0);
        FingerUp(20, 0);
        FingerDown(500, 0);
        Frame();
        Assert.Equal("0Began@10", Touches());
        Assert.True(Input.MouseWentDown());
        Frame();
        // The move and the release share a frame, so the finger ends at 20 and no Moved phase is
        // seen. The next press waits for another frame, as the finger cannot end and begin in one.
        Assert.Equal("0Ended@20", Touches());
        Assert.True(Input.MouseWentUp());
        Frame();
        Assert.Equal("0Began@500", Touches());
        Frame();
        Assert.Equal("0Stationary@500", Touches());
        Assert.True(Input.IsMouseHeld());
    }

    [Fact]
    public void FingersKeepTheirNumbersWhileOthersLeave()
    {
        FingerDown(10, 0, finger: 70);
        FingerDown(20, 0, finger: 80);
        Frame();
        FingerUp(10, 0, finger: 70);
        FingerMove(25, 0, finger: 80);
        Frame();
        Assert.Equal("0Ended@10 1Moved@25", Touches());
        Assert.Equal(new Vector2(5, 0), Input.GetTouch(1).Delta);
        FingerDown(30, 0, finger: 90);
        Frame();
        // Finger 90 takes the number 0 that finger 70 left free, but is listed after the finger
        // that stayed.
        Assert.Equal("1Stationary@25 0Began@30", Touches());
        // The mouse followed the first finger. Neither the one that remains nor the new one takes
        // over its role.
        Assert.False(Input.IsMouseHeld());
    }

    [Fact]
    public void WithoutMultiTouchOnlyTheFirstFingerCounts()
    {
        Input.IsMultiTouchEnabled = false;
        FingerDown(10, 0, finger: 1);
        FingerDown(20, 0, finger: 2);
        Frame();
        FingerMove(30, 0, finger: 2);
        Frame();
        Assert.Equal("0Stationary@10", Touches());
    }

    [Fact]
    public void QuickTapsInOnePlaceAreCounted()
    {
        var counts = new List<int>();
        foreach (var x in new[] { 10, 15, 900 })
        {
            FingerDown(x, 0);
            Frame(0.05f);
            counts.Add(Input.GetTouch(0).TapCount);
            FingerUp(x, 0);
            Frame(0.05f);
        }

        // The second tap is 5 away from the first and raises the count. The third is far off and
        // starts again at 1.
        Assert.Equal([1, 2, 1], counts);
    }

    [Fact]
    public void LosingTheFocusLetsGoOfEverything()
    {
        FingerDown(10, 0);
        KeyDown(Key.Escape);
        Input.Post(new InputEvent(InputKind.ReleaseAll));
        Frame();
        // The press and the release of everything came in the same frame. The press is still
        // reported first, and the cancelling follows a frame later.
        Assert.Equal("0Began@10", Touches());
        Assert.True(Input.KeyWentDown(Key.Escape));
        Frame();
        Assert.Equal("0Canceled@10", Touches());
        Assert.True(Input.KeyWentUp(Key.Escape));
        Assert.True(Input.MouseWentUp());
        Frame();
        Assert.Equal("", Touches());
        Assert.False(Input.IsMouseHeld() || Input.IsKeyHeld(Key.Escape) || Input.KeyWentUp(Key.Escape));
    }

    [Fact]
    public void LettingGoOfEverythingWaitsForWhatCameBeforeAndHoldsUpTheRest()
    {
        // The first round leaves the finger down and sends a release of A without a press. The
        // second lifts the finger and leaves A down, so A is what ReleaseAll finds held at the end
        // of the queue.
        foreach (var press in (Action[])[() => FingerDown(10, 0), () => KeyDown(Key.A)])
        {
            press();
            FingerUp(10, 0);
            KeyUp(Key.A);
            press();
        }

        Input.Post(new InputEvent(InputKind.ReleaseAll));
        FingerDown(20, 0, finger: 1);
        KeyDown(Key.B);
        Frames(6);
        // Finger 1 and B were pressed after the release, so they must survive it, while A must
        // not.
        Assert.Equal("1Stationary@20", Touches());
        Assert.Equal((false, true), (Input.IsKeyHeld(Key.A), Input.IsKeyHeld(Key.B)));
    }

    [Fact]
    public void AClickThatBringsTheWindowBackInTheSameFrameIsAPressOfItsOwn()
    {
        Input.Post(new InputEvent(InputKind.MouseDown));
        Frame();
        Input.Post(new InputEvent(InputKind.ReleaseAll));
        Input.Post(new InputEvent(InputKind.MouseDown));
        Frame();
        // The cancelled press ends in this frame. The new press, though already posted, has to
        // wait for the next one, or the two would run together.
        Assert.True(Input.Mouse.IsCancelled && Input.MouseWentUp());
        Frame();
        Assert.True(Input.Mouse.WentDown && Input.MouseWentDown());
    }

    [Fact]
    public void AMouseClickHappensWhereTheMouseWas()
    {
        Input.Post(new InputEvent(InputKind.MouseDown, 0, new Vector2(10, 0)));
        Input.Post(new InputEvent(InputKind.MouseUp, 0, new Vector2(10, 0)));
        Input.Post(new InputEvent(InputKind.MouseMove, 0, new Vector2(99, 0)));
        Frame();
        Assert.True(Input.MouseWentDown() && !Input.MouseWentUp());
        Frame();
        Assert.True(Input.MouseWentUp() && !Input.MouseWentDown());
        // The move to 99 was posted after the release, so it is held back until the click has been
        // shown at 10.
        Assert.Equal(10, Input.MousePosition.X);
        Frame();
        Assert.Equal(99, Input.MousePosition.X);
        // A real mouse makes no touches, although a finger does act as the mouse.
        Assert.Equal(0, Input.TouchCount);
    }

    [Fact]
    public void ManyQuickTapsDoNotHoldUpTheNextButton()
    {
        // No frame passes in this loop. At one press or release per frame, the 20 taps would block
        // the mouse for 40 frames, yet the last press must arrive within five.
        for (var i = 0; i < 20; i++)
        {
            PressMouse(10, 0);
            ReleaseMouse(10, 0);
            FingerDown(10, 0);
            FingerUp(10, 0);
            KeyDown(Key.A);
            KeyUp(Key.A);
        }

        PressMouse(900, 0);
        FingerDown(10, 0);
        KeyDown(Key.A);
        Frames(5);
        Assert.Equal((900, true), (Input.Mouse.Position.X, Input.Mouse.WentDown));
        // A press that lasts counts, however many came before it.
        Assert.Equal("1Stationary@10", Touches());
        Assert.True(Input.IsKeyHeld(Key.A));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASecondTapIsIgnoredUnlessItTurnsIntoASwipe(bool isMouse)
    {
        // The same steps run with the mouse or with a finger, since both end up in the mouse state
        // checked below.
        Action<float> press = isMouse ? static x => PressMouse(x, 0) : static x => FingerDown(x, 0);
        Action<float> move = isMouse ? static x => MoveMouse(x, 0) : static x => FingerMove(x, 0);
        Action<float> release = isMouse ? static x => ReleaseMouse(x, 0) : static x => FingerUp(x, 0);
        // A movement of 38 is still a tap and 39 is a swipe, so the limit lies between them.
        foreach (var (movement, isSwipe) in new[] { (38, false), (39, true) })
        {
            press(100);
            release(100);
            Frames(2);
            Input.IgnoreSecondTap();
            press(110);
            move(110 + movement);
            Frame();
            // A swipe is reported late but from its beginning: first the press at 110, and a frame
            // later the movement to 149.
            Assert.Equal(isSwipe, Input.MouseWentDown() && Input.MousePosition.X == 110);
            Frame();
            Assert.Equal(isSwipe, Input.IsMouseHeld() && Input.MousePosition.X == 149);
            release(110 + movement);
            // Movement after the release must not turn the ignored tap into a swipe.
            move(500);
            Frames(10);
            Assert.False(Input.IsMouseHeld());
        }
    }

    /// <summary>
    /// A distance of 70 lies within a reach of 0.15 and outside one of 0.04, so the reach decides
    /// and not a fixed distance.
    /// </summary>
    [Theory]
    [InlineData(0.15f, 70, true)]
    [InlineData(0.15f, 140, false)]
    [InlineData(0.04f, 20, true)]
    [InlineData(0.04f, 70, false)]
    public void OnlyASecondTapNearbyIsIgnored(float reach, int distance, bool isIgnored)
    {
        FingerDown(100, 100);
        FingerUp(100, 100);
        Frames(2);
        Input.IgnoreSecondTap(reach);
        FingerDown(100, 100 + distance);
        Frame();
        Assert.Equal(isIgnored, Input.TouchCount == 0);
    }

    [Fact]
    public void AScriptPlaysItsTouchesFrameByFrame()
    {
        // The first number of a line is its frame. Lines may be out of order and may be empty.
        // Positions are shares of the screen: 0.5 becomes 640 and 0.25 becomes 320, so the screen
        // is 1280 wide.
        var script = new TouchScript(["1 0 down 0.5 0.5", "", "3 0 up 0.5 0.5", "2 0 move 0.25 0.5"]);
        var seen = new List<string>();
        for (var frame = 1; frame <= 4; frame++)
        {
            script.Play(frame);
            Frame();
            seen.Add(Touches());
        }

        Assert.Equal(["0Began@640", "0Moved@320", "0Ended@640", ""], seen);
    }

    [Theory]
    [InlineData("A", Key.A)]
    [InlineData("Escape", Key.Escape)]
    [InlineData("0", Key.Digit0)]
    public void AScriptPressesKeys(string name, Key key)
    {
        // Playing frame 1 sends the press and leaves the release in line two alone.
        new TouchScript([$"1 key {name} down", $"2 key {name} up"]).Play(1);
        Frame();
        Assert.True(Input.KeyWentDown(key));
    }

    /// <summary>
    /// Refused are a number in place of a key name, an unknown key or action, a position above 1, a
    /// decimal comma, NaN, a negative frame and a missing finger.
    /// </summary>
    [Theory]
    [InlineData("1 key 44 down")]
    [InlineData("1 key Whistle down")]
    [InlineData("1 0 press 0.5 0.5")]
    [InlineData("1 0 down 1.5 0.5")]
    [InlineData("1 0 down 0,5 0.5")]
    [InlineData("1 0 down NaN 0.5")]
    [InlineData("-1 0 down 0.5 0.5")]
    [InlineData("1 down 0.5 0.5")]
    public void AScriptThatMakesNoSenseIsRefusedWithItsLine(string line)
    {
        // The first line is valid, with 0 as the lowest position, so the message has to name the
        // second.
        var failure = Assert.Throws<StartFailure>(() => new TouchScript(["1 0 down 0 0", line]));
        Assert.StartsWith("Line 2 ", failure.Message);
    }
}
