using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Touch;

public class TouchManagerTests : TouchTest
{
    [Theory]
    [InlineData(TouchPriority.Interface6, 0, TouchPriority.Lowest, -50, "a began 0")]
    [InlineData(TouchPriority.Lowest, 0, TouchPriority.Lowest, -50, "b began 0")]
    [InlineData(TouchPriority.Lowest, 0, TouchPriority.Lowest, 50, "a began 0")]
    public void TheFirstByPriorityAndThenByDistanceSwallowsTheTouch(
        TouchPriority first,
        float firstZ,
        TouchPriority second,
        float secondZ,
        string expected
    )
    {
        Handler(Box("a", 100, z: firstZ), first, swallows: true);
        Handler(Box("b", 100, z: secondZ), second, swallows: true);
        Down(100);
        Assert.Equal(expected, TakeRecorded());
    }

    [Fact]
    public void SeveralCanHoldAFingerAndTheLastToClaimIsNotifiedFirst()
    {
        Handler(Box("a", 100), TouchPriority.High, swallows: false).AddComponent<BoxCollider>();
        Handler(Box("b", 100), TouchPriority.Low, swallows: false);
        Down(100);
        Move(300);
        Up(300);
        Assert.Equal("a began 0, b began 0, b moved 0, a moved 0, b ended 0, a ended 0", TakeRecorded());
    }

    [Fact]
    public void WhoTakesOneFingerRefusesWhileAnotherIsDown()
    {
        Handler(Box("one", 100), TouchPriority.High, swallows: true, multiple: false);
        Handler(Box("many", 300), TouchPriority.High, swallows: true);
        Down(600, finger: 5);
        Down(100, finger: 6);
        Assert.Empty(Recorded);
        Down(300, finger: 7);
        Assert.Equal("many began 2", TakeRecorded());
        Up(300, finger: 7);
        Up(100, finger: 6);
        Frame();
        TakeRecorded();

        // A new finger is accepted in the frame in which the other one is lifted.
        FingerUp(600, 100, 5);
        Down(100, finger: 8);
        Assert.Equal("one began 1", TakeRecorded());
    }

    [Fact]
    public void TheMouseStandsForAFinger()
    {
        Handler(Box("a", 100), TouchPriority.High, swallows: true);
        Input.Post(new InputEvent(InputKind.MouseDown, 0, new(100, 100)));
        Frame();
        Input.Post(new InputEvent(InputKind.MouseMove, 0, new(110, 100)));
        Frame();
        Input.Post(new InputEvent(InputKind.MouseUp, 0, new(110, 100)));
        Frames(3);
        Assert.Equal("a began 0, a moved 0, a ended 0", TakeRecorded());
    }

    [Fact]
    public void AnotherWindowOrDialogCancelsWhatTheMouseHolds()
    {
        Handler(Box("a", 100), TouchPriority.High, swallows: true);
        Input.Post(new InputEvent(InputKind.MouseDown, 0, new(100, 100)));
        Frame();
        Input.Post(new InputEvent(InputKind.ReleaseAll));
        Frame();
        Assert.Equal("a began 0, a cancelled 0", TakeRecorded());
    }

    [Fact]
    public void InASplitScreenATouchHitsOnlyWhatIsShownThere()
    {
        Camera.Viewport = new Rect(0, 0, 0.5f, 1);
        Handler(Box("left", 640), TouchPriority.High, swallows: true);
        Handler(Box("beyond", 1280), TouchPriority.High, swallows: true);
        TouchManager.Instance.AddCamera(
            new SceneObject("Right").AddComponent<Camera>(static camera =>
                (camera.Viewport, camera.LayerMask) = (new Rect(0.5f, 0, 0.5f, 1), 0)
            )
        );
        Down(320);
        Down(960, finger: 1);
        Assert.Equal("left began 0", TakeRecorded());
    }

    [Theory]
    [InlineData(0.51f)]
    [InlineData(0.55f)]
    [InlineData(0.59f)]
    public void AFingerBesideThePictureStillHoldsWhatLiesAtItsEdge(float width)
    {
        Camera.Viewport = new Rect((1 - width) / 2, 0, width, 1);
        Camera.Aspect = 1280 / 720f;
        var box = Box("a", 1240);
        Handler(box, TouchPriority.High, swallows: true);
        Down(Camera.ScreenRect.XMax - 10);
        Move(1279);
        Assert.True(TouchManager.Instance.IsFingerOver(0, box));
    }

    [Fact]
    public void WhatIsHiddenWhilePressedTakesTheNextTouch()
    {
        var box = Box("a", 100);
        Handler(box, TouchPriority.High, swallows: true);
        Down(100);
        box.SetActive(false);
        Frame();
        box.SetActive(true);
        Up(100);
        Frame();
        TakeRecorded();
        Down(100);
        Assert.Equal("a began 0", TakeRecorded());
    }

    [Fact]
    public void APressThatEndsAllTouchesDoesNotStick()
    {
        var handler = Handler(Box("a", 100), TouchPriority.High, swallows: true);
        handler.TouchStarted += static (_, _) => TouchManager.Instance.IsHandlingTouches = false;
        Down(100);
        Assert.Equal("a began 0, a cancelled 0", TakeRecorded());
        Up(100);
        Frame();
        TouchManager.Instance.IsHandlingTouches = true;
        Down(100);
        Assert.Equal("a began 0, a cancelled 0", TakeRecorded());
    }

    [Fact]
    public void SwitchingOffCancelsEachHeldFingerOnce()
    {
        var handler = Handler(Box("a", 100), TouchPriority.High, swallows: true);
        handler.TouchCancelled += static (_, _) => throw new InvalidOperationException("broken");
        Down(100);
        Down(110, finger: 1);
        TakeRecorded();
        TouchManager.Instance.IsHandlingTouches = false;
        TouchManager.Instance.IsHandlingTouches = false;
        Assert.Equal("a cancelled 0, a cancelled 1", TakeRecorded());
        TouchManager.Instance.IsHandlingTouches = true;
        Up(100);
        Assert.Empty(Recorded);
    }

    [Fact]
    public void AFailingListenerLosesNoFinger()
    {
        TouchManager.Instance.OnTouchBegan += static _ => throw new InvalidOperationException("broken");
        Handler(Box("a", 100), TouchPriority.High, swallows: true);
        var other = Handler(Box("b", 300), TouchPriority.High, swallows: true);
        Down(300, finger: 1);
        Down(100, finger: 2);
        TakeRecorded();
        other.TouchEnded += static (_, _) => throw new InvalidOperationException("broken");
        FingerUp(300, 100, 1);
        Up(100, finger: 2);
        Assert.Equal("b ended 0, a cancelled 1", TakeRecorded());
        Assert.Contains(Logged, static line => line.Contains("broken"));
    }

    [Fact]
    public void WhileSomeAreAllowedTheOthersClaimNothingNew()
    {
        Handler(Box("a", 100), TouchPriority.High, swallows: true);
        var b = Handler(Box("b", 300), TouchPriority.High, swallows: true);
        Down(100);
        TouchManager.Instance.AddToAllowableTouches(b._handler);
        Up(100);
        Down(100);
        Up(100);
        Down(300);
        Assert.Equal("a began 0, a ended 0, b began 0", TakeRecorded());
    }

    [Fact]
    public void WhatAFilterRefusesGoesToWhatLiesBehind()
    {
        Handler(Box("a", 100), TouchPriority.High, swallows: true).Filter = static touch => touch.TapCount > 1;
        Handler(Box("b", 100), TouchPriority.Low, swallows: true);
        Down(100);
        Up(100);
        Down(100);
        Assert.Equal("b began 0, b ended 0, a began 0", TakeRecorded());
    }

    [Fact]
    public void ATouchOutsideEveryCameraClaimsNothing()
    {
        Camera.Viewport = new Rect(0.5f, 0, 0.5f, 1);
        Camera.Aspect = 1280 / 720f;
        Handler(Box("a", 100), TouchPriority.High, swallows: true);
        Down(50);
        Assert.Empty(Recorded);
        Up(50);
        Down(640 + 50);
        Assert.Equal("a began 0", TakeRecorded());
    }

    [Fact]
    public void ADestroyedHandlerHearsNoMore()
    {
        var handler = Handler(Box("a", 100), TouchPriority.High, swallows: true);
        Down(100);
        EngineObject.DestroyNow(handler);
        Move(110);
        Up(110);
        Assert.Equal("a began 0", TakeRecorded());
    }

    [Fact]
    public void TheMouseWorksBesideARestingFinger()
    {
        Handler(Box("a", 100), TouchPriority.High, swallows: true, multiple: false);
        Handler(Box("b", 300), TouchPriority.High, swallows: true);
        Down(300);
        Down(600, finger: 1);
        Input.Post(new InputEvent(InputKind.MouseDown, 0, new(100, 100)));
        Frame();
        Up(300);
        Input.Post(new InputEvent(InputKind.MouseUp, 0, new(100, 100)));
        Frame();
        Assert.Equal("b began 0, a began 2, b ended 0, a ended 2", TakeRecorded());
    }
}
